#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/casino/config/SlotsConfigVO.h"

// Each controller holds the rows of one table for slot machines.
namespace Com::Velquor::Corvane {

using SlotReelConfigController = BaseGameConfigController<SlotReelVO>;
using SlotReelSetsConfigController = BaseGameConfigController<SlotReelSetVO>;
using SlotsSymbolConfigController = BaseGameConfigController<SlotSymbolVO>;
using SlotsSymbolTagsConfigController = BaseGameConfigController<SlotSymbolTagVO>;
using SlotAudioConfigConfigController = BaseGameConfigController<SlotAudioConfigVO>;
using SlotWinTunesEntriesConfigController = BaseGameConfigController<SlotWinTunesEntryVO>;

using PayEntriesByCount = Dictionary<int, Ptr<SlotsPayTableEntryVO>>;
using PayEntriesBySymbol = Dictionary<Ptr<SlotSymbolVO>, PayEntriesByCount>;
using PayEntriesByTags = Dictionary<std::string, PayEntriesByCount>;

class SlotsConfigConfigController : public BaseGameConfigController<SlotsConfigVO> {
public:
    Ptr<SlotsConfigVO> GetGameConfigVO(CasinoGamesEnum game, SlotsGameModeEnum mode = SlotsGameModeEnum::Standard) const;
    static Ptr<SlotReelSetVO> GetRandomSlotPositionSet(const SlotsConfigVO& slotConfigVO);
};

class SlotReelsPositionsConfigController : public BaseGameConfigController<SlotReelsPositionVO> {
public:
    // Returns the rows of the configuration that make up this reel set, one for each position on the strips. If there are none, logs a
    // warning and returns an empty list.
    List<Ptr<SlotReelsPositionVO>> GetReelSetPositions(std::string_view parentSetId);
    // One strip for each reel, from top to bottom; they may differ in length.
    const List<List<Ptr<SlotSymbolVO>>>& GetPositionReelsSymbols(std::string_view parentSetId);
    void ClearData() override;

private:
    Dictionary<std::string, List<Ptr<SlotReelsPositionVO>>> positionsBySet;
    Dictionary<std::string, Ptr<List<List<Ptr<SlotSymbolVO>>>>> stripsBySet;
};

// Finds the entries of a pay table. For an unknown one, the functions log an error and return nothing. Two entries with the same symbol (or
// tags) and the same MatchCount are a mistake in the table: the one with the higher Order is left out, and a warning is logged.
class SlotsPayTablesConfigController : public BaseGameConfigController<SlotsPayTableVO> {
public:
    List<Ptr<SlotsPayTableEntryVO>> GetSlotPayTableVOs(std::string_view payTableId);
    PayEntriesBySymbol GetPayTableMatchesDic(std::string_view payTableId);
    PayEntriesByTags GetPayTableTagsDic(std::string_view payTableId);
    void ClearData() override;

private:
    Dictionary<std::string, List<Ptr<SlotsPayTableEntryVO>>> cachedPayVosDic;
};

class SlotsPayTableEntriesConfigController : public BaseGameConfigController<SlotsPayTableEntryVO> {
public:
    static PayEntriesByCount GetMatchingSymbolPayEntries(std::string_view slotConfigId, std::string_view symbolId);
    static PayEntriesByCount GetMatchingTagPayEntries(std::string_view slotConfigId, std::string_view tagId);
};

class SlotsLinesConfigController : public BaseGameConfigController<SlotLineVO> {
public:
    // Cuts each line's `Reels` at the first -1, which stands for a reel that the line doesn't reach.
    void OnParentConfigParsed() override;
};

class SlotLinesSetsConfigController : public BaseGameConfigController<SlotLineSetVO> {
public:
    // Returns the lines of the set, in the order of the table. For an unknown set, logs an error and returns none.
    List<Ptr<SlotLineVO>> GetSetLines(std::string_view lineSetId) const;
};

class SlotWinTunesSetsConfigController : public BaseGameConfigController<SlotWinTunesSetVO> {
public:
    // The tunes of the set, in the order of their MinCredit.
    List<Ptr<SlotWinTunesEntryVO>> GetWinTunesSetEntries(std::string_view setId) const;
    // The tune for a win of that size. Jackpots, and wins that no range covers, get the one with the highest MinCredit. Null only if the
    // machine has no tunes.
    Ptr<SlotWinTunesEntryVO> GetWinTune(const SlotsConfigVO& machine, std::int64_t bet, std::int64_t win, std::int64_t minBet,
                                        bool forceJackpot = false) const;
};

// How a win of some size is celebrated. Level 0 means that it isn't.
struct WinMessage {
    Ptr<SlotWinMessageEntryVO> entry;
    int level = 0;
    std::string coinsShowerAsset;
    bool showBigWinPopup = false;
};

class SlotWinMessagesSetsConfigController : public BaseGameConfigController<SlotWinMessagesSetVO> {
public:
    // Returns how a win of this many times the bet is celebrated. Several messages may fit; one of them is drawn at random.
    WinMessage GetWinMessageVO(std::string_view setName, double winMultiplier) const;
    List<Ptr<SlotWinMessagesSetVO>> GetSetVOs(std::string_view setName) const;
    List<Ptr<SlotWinMessageEntryVO>> GetSetEntriesVOs(std::string_view setName, int level) const;
};

class SlotWinMessagesEntriesConfigController : public BaseGameConfigController<SlotWinMessageEntryVO> {
public:
    List<Ptr<SlotWinMessageEntryVO>> GetSetMessagesVOs(std::string_view setId) const;
};

}
