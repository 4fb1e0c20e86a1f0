#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/casino/config/SlotsConfigVO.h"

// The owners of the slot tables.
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
    // Empty, with a warning, for a set without positions.
    List<Ptr<SlotReelsPositionVO>> GetReelSetPositions(std::string_view parentSetId);
    // One strip for each reel, from top to bottom; they may differ in length.
    const List<List<Ptr<SlotSymbolVO>>>& GetPositionReelsSymbols(std::string_view parentSetId);
    void ClearData() override;

private:
    Dictionary<std::string, List<Ptr<SlotReelsPositionVO>>> positionsBySet;
    Dictionary<std::string, Ptr<List<List<Ptr<SlotSymbolVO>>>>> stripsBySet;
};

// An unknown pay table is logged and has no entries. Of two entries for one match, the first in Order counts.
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
    // A line that is written for more reels than it passes ends in -1s.
    void OnParentConfigParsed() override;
};

class SlotLinesSetsConfigController : public BaseGameConfigController<SlotLineSetVO> {
public:
    // The lines in the order of the table. An unknown set is logged and has none.
    List<Ptr<SlotLineVO>> GetSetLines(std::string_view lineSetId) const;
};

class SlotWinTunesSetsConfigController : public BaseGameConfigController<SlotWinTunesSetVO> {
public:
    // The entries by ascending MinCredit.
    List<Ptr<SlotWinTunesEntryVO>> GetWinTunesSetEntries(std::string_view setId) const;
    // The grandest tune serves jackpots and every win that no range holds. Empty only when the machine has no tunes.
    Ptr<SlotWinTunesEntryVO> GetWinTune(const SlotsConfigVO& machine, std::int64_t bet, std::int64_t win, std::int64_t minBet,
                                        bool forceJackpot = false) const;
};

// How a win of some size is celebrated; level 0 for one that isn't.
struct WinMessage {
    Ptr<SlotWinMessageEntryVO> entry;
    int level = 0;
    std::string coinsShowerAsset;
    bool showBigWinPopup = false;
};

class SlotWinMessagesSetsConfigController : public BaseGameConfigController<SlotWinMessagesSetVO> {
public:
    // The entry is one of the level's, drawn at random.
    WinMessage GetWinMessageVO(std::string_view setName, double winMultiplier) const;
    List<Ptr<SlotWinMessagesSetVO>> GetSetVOs(std::string_view setName) const;
    List<Ptr<SlotWinMessageEntryVO>> GetSetEntriesVOs(std::string_view setName, int level) const;
};

class SlotWinMessagesEntriesConfigController : public BaseGameConfigController<SlotWinMessageEntryVO> {
public:
    List<Ptr<SlotWinMessageEntryVO>> GetSetMessagesVOs(std::string_view setId) const;
};

}
