#include "game/casino/config/SlotConfigControllers.h"

#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/ListExtensions.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(SlotsConfig, SlotsConfigVO, SlotsConfigConfigController)
CONFIG_TABLE(SlotReel, SlotReelVO)
CONFIG_TABLE(SlotReelSets, SlotReelSetVO)
LASTING_CONFIG_TABLE(SlotReelsPositions, SlotReelsPositionVO, SlotReelsPositionsConfigController)
LASTING_CONFIG_TABLE(SlotsSymbol, SlotSymbolVO)
CONFIG_TABLE(SlotsSymbolTags, SlotSymbolTagVO)
CONFIG_TABLE(SlotAudioConfig, SlotAudioConfigVO)
CONFIG_TABLE(SlotsPayTables, SlotsPayTableVO, SlotsPayTablesConfigController)
CONFIG_TABLE(SlotsPayTableEntries, SlotsPayTableEntryVO, SlotsPayTableEntriesConfigController)
CONFIG_TABLE(SlotsLines, SlotLineVO, SlotsLinesConfigController)
CONFIG_TABLE(SlotLinesSets, SlotLineSetVO, SlotLinesSetsConfigController)
CONFIG_TABLE(SlotWinTunesSets, SlotWinTunesSetVO, SlotWinTunesSetsConfigController)
LASTING_CONFIG_TABLE(SlotWinTunesEntries, SlotWinTunesEntryVO)
CONFIG_TABLE(SlotWinMessagesSets, SlotWinMessagesSetVO, SlotWinMessagesSetsConfigController)
CONFIG_TABLE(SlotWinMessagesEntries, SlotWinMessageEntryVO, SlotWinMessagesEntriesConfigController)

namespace {

template <class Row> List<Ptr<Row>> RowsWith(std::string Row::*column, std::string_view value) {
    return GameEngine::GetVOList<Row>().Where([&](const Ptr<Row>& row) { return (*row).*column == value; });
}

template <class Row> List<Ptr<Row>> SortedBy(int Row::*column, List<Ptr<Row>> rows) {
    rows.Sort([&](const Ptr<Row>& a, const Ptr<Row>& b) { return (*a).*column < (*b).*column; });
    return rows;
}

void File(PayEntriesByCount& entries, const Ptr<SlotsPayTableEntryVO>& entry) {
    if (entries.Contains(entry->MatchCount)) GameEngine::LogWarning("The pay entry [{0}] repeats another one", entry->Id);
    else entries.Set(entry->MatchCount, entry);
}

Ref<SlotsPayTablesConfigController> PayTables() { return GameEngine::GetConfigController<SlotsPayTablesConfigController>(); }

}

Ptr<SlotsConfigVO> SlotsConfigConfigController::GetGameConfigVO(CasinoGamesEnum game, SlotsGameModeEnum mode) const {
    return GetVOList().Find([&](const Ptr<SlotsConfigVO>& row) { return row->GameModeEnum() == mode && row->CasinoGamesEnum() == game; });
}

Ptr<SlotReelSetVO> SlotsConfigConfigController::GetRandomSlotPositionSet(const SlotsConfigVO& slotConfigVO) {
    return ListExtensions::GetRandomItem(slotConfigVO.ReelSetsVOs());
}

List<Ptr<SlotReelsPositionVO>> SlotReelsPositionsConfigController::GetReelSetPositions(std::string_view parentSetId) {
    if (positionsBySet.IsEmpty())
        for (const Ptr<SlotReelsPositionVO>& position : GetVOList()) positionsBySet.Ensure(position->SetId).Add(position);
    if (!positionsBySet.Contains(parentSetId)) GameEngine::LogWarning("Could not find SlotReelsPositionVO children for [{0}]", parentSetId);
    return positionsBySet.Get(parentSetId);
}

const List<List<Ptr<SlotSymbolVO>>>& SlotReelsPositionsConfigController::GetPositionReelsSymbols(std::string_view parentSetId) {
    if (const auto* known = stripsBySet.Find(parentSetId)) return **known;
    const auto strips = Create<List<List<Ptr<SlotSymbolVO>>>>();
    for (const Ptr<SlotReelsPositionVO>& position : GetReelSetPositions(parentSetId)) {
        const List<Ptr<SlotSymbolVO>> symbols = position->ReelsSymbolsVOsList();
        if (strips->IsEmpty()) strips->Resize(symbols.Count());
        for (int reel = 0; reel < strips->Count(); ++reel)
            if (symbols.At(reel)) (*strips)[reel].Add(symbols[reel]);
    }
    stripsBySet.Set(parentSetId, strips);
    return *strips;
}

void SlotReelsPositionsConfigController::ClearData() {
    positionsBySet.Clear();
    stripsBySet.Clear();
    BaseGameConfigController::ClearData();
}

List<Ptr<SlotsPayTableEntryVO>> SlotsPayTablesConfigController::GetSlotPayTableVOs(std::string_view payTableId) {
    if (!GetVO(payTableId))
        GameEngine::LogError("There was no pay table found for SlotsPayTableVO [{0}] could not find any corresponding entries", payTableId);
    else if (!cachedPayVosDic.Contains(payTableId))
        cachedPayVosDic.Set(payTableId, SortedBy(&SlotsPayTableEntryVO::Order, RowsWith(&SlotsPayTableEntryVO::ParentTable, payTableId)));
    return cachedPayVosDic.Get(payTableId);
}

PayEntriesBySymbol SlotsPayTablesConfigController::GetPayTableMatchesDic(std::string_view payTableId) {
    PayEntriesBySymbol matches;
    for (const Ptr<SlotsPayTableEntryVO>& entry : GetSlotPayTableVOs(payTableId)) {
        if (const Ptr<SlotSymbolVO> symbol = entry->MatchSymbolVO()) File(matches.Ensure(symbol), entry);
        else if (!entry->MatchSymbol.empty()) GameEngine::LogWarning("The pay entry [{0}] names no symbol row", entry->Id);
    }
    return matches;
}

PayEntriesByTags SlotsPayTablesConfigController::GetPayTableTagsDic(std::string_view payTableId) {
    PayEntriesByTags matches;
    for (const Ptr<SlotsPayTableEntryVO>& entry : GetSlotPayTableVOs(payTableId))
        if (!entry->TagsCombination.empty()) File(matches.Ensure(entry->TagsCombination), entry);
    return matches;
}

void SlotsPayTablesConfigController::ClearData() {
    cachedPayVosDic.Clear();
    BaseGameConfigController::ClearData();
}

PayEntriesByCount SlotsPayTableEntriesConfigController::GetMatchingSymbolPayEntries(std::string_view slotConfigId,
                                                                                    std::string_view symbolId) {
    const std::string& payTableId = GameEngine::GetVO<SlotsConfigVO>(slotConfigId)->PayTableId;
    const PayEntriesByCount entries = PayTables()->GetPayTableMatchesDic(payTableId).Get(GameEngine::GetVO<SlotSymbolVO>(symbolId));
    if (entries.IsEmpty())
        GameEngine::LogWarning("Could not find matching pay entries for symbol [{0}] for slot [{1}]", symbolId, slotConfigId);
    return entries;
}

PayEntriesByCount SlotsPayTableEntriesConfigController::GetMatchingTagPayEntries(std::string_view slotConfigId, std::string_view tagId) {
    const PayEntriesByCount entries =
        PayTables()->GetPayTableTagsDic(GameEngine::GetVO<SlotsConfigVO>(slotConfigId)->PayTableId).Get(tagId);
    if (entries.IsEmpty()) GameEngine::LogWarning("Could not find matching pay entries for tag [{0}] for slot [{1}]", tagId, slotConfigId);
    return entries;
}

void SlotsLinesConfigController::OnParentConfigParsed() {
    for (const Ptr<SlotLineVO>& line : GetVOList())
        if (const int end = line->Reels.IndexOf(-1); end >= 0) line->Reels.Resize(end);
}

List<Ptr<SlotLineVO>> SlotLinesSetsConfigController::GetSetLines(std::string_view lineSetId) const {
    const Ptr<SlotLineSetVO> set = GetVO(lineSetId);
    if (!set) GameEngine::LogError("There is no line set [{0}]", lineSetId);
    return GameEngine::GetVOList<SlotLineVO>().Where([&](const Ptr<SlotLineVO>& line) { return set && set->Contains(*line); });
}

List<Ptr<SlotWinTunesEntryVO>> SlotWinTunesSetsConfigController::GetWinTunesSetEntries(std::string_view setId) const {
    if (!GetVO(setId)) return {};
    return SortedBy(&SlotWinTunesEntryVO::MinCredit, RowsWith(&SlotWinTunesEntryVO::SetId, setId));
}

Ptr<SlotWinTunesEntryVO> SlotWinTunesSetsConfigController::GetWinTune(const SlotsConfigVO& machine, std::int64_t bet, std::int64_t win,
                                                                      std::int64_t minBet, bool forceJackpot) const {
    const Ptr<SlotAudioConfigVO> audio = machine.AudioConfigVO();
    const List<Ptr<SlotWinTunesEntryVO>> entries = audio ? GetWinTunesSetEntries(audio->WinTunesSetId) : List<Ptr<SlotWinTunesEntryVO>>();
    const int credits = Saturate::ToInt(float(win) / float(bet) * float(minBet));
    const Ptr<SlotWinTunesEntryVO> fitting = entries.Find([&](const Ptr<SlotWinTunesEntryVO>& entry) {
        return entry->MinCredit <= credits && (entry->MaxCredit >= credits || entry->MaxCredit == -1);
    });
    return fitting && !forceJackpot ? fitting : entries.At(entries.Count() - 1);
}

WinMessage SlotWinMessagesSetsConfigController::GetWinMessageVO(std::string_view setName, double winMultiplier) const {
    const auto level = SortedBy(&SlotWinMessagesSetVO::Level, GetSetVOs(setName)).Find([&](const Ptr<SlotWinMessagesSetVO>& row) {
        return row->MinBetMultiplier <= winMultiplier && (row->MaxBetMultiplier == -1 || winMultiplier < row->MaxBetMultiplier);
    });
    if (!level) return {};
    const List<Ptr<SlotWinMessageEntryVO>> entries = GetSetEntriesVOs(setName, level->Level);
    return {entries.IsEmpty() ? nullptr : ListExtensions::GetRandomItem(entries), level->Level, level->CoinsShowerAsset,
            level->ShowBigWinPopup};
}

List<Ptr<SlotWinMessagesSetVO>> SlotWinMessagesSetsConfigController::GetSetVOs(std::string_view setName) const {
    return RowsWith(&SlotWinMessagesSetVO::SetName, setName);
}

List<Ptr<SlotWinMessageEntryVO>> SlotWinMessagesSetsConfigController::GetSetEntriesVOs(std::string_view setName, int level) const {
    const auto row = GetSetVOs(setName).Find([&](const Ptr<SlotWinMessagesSetVO>& other) { return other->Level == level; });
    if (!row) return {};
    return GameEngine::GetConfigController<SlotWinMessagesEntriesConfigController>()->GetSetMessagesVOs(row->Id);
}

List<Ptr<SlotWinMessageEntryVO>> SlotWinMessagesEntriesConfigController::GetSetMessagesVOs(std::string_view setId) const {
    return RowsWith(&SlotWinMessageEntryVO::SetId, setId);
}

}
