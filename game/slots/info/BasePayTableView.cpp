#include "game/slots/info/BasePayTableView.h"

#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BasePayTableTileView)
COMPONENT(SimplePayTableTileView)
COMPONENT(BasePayTableView)
COMPONENT(WholePayTableView)

namespace {

// A tile of the pay table says how much its symbol pays, in a line for each number of symbols. This is how many lines fit at the usual
// size. If there are more, they are made smaller.
constexpr int PaysThatFit = 4;

Ref<SlotsPayTablesConfigController> PayTables() { return GameEngine::GetConfigController<SlotsPayTablesConfigController>(); }

void AddLabel(const Template& labelTemplate, const Ref<SceneObject>& parent, std::string_view text) {
    labelTemplate.Instantiate<Label>(parent)->SetText(text);
}

std::int64_t PayOf(const SlotsPayTableEntryVO& entry, const SlotsConfigVO& config, std::int64_t betMultiplier = 1) {
    return Saturate::Multiply(Saturate::Multiply(entry.RewardAmount1, entry.IsMultiplier ? config.MinBet : 1), betMultiplier);
}

// The picture of a symbol or, if `isTag`, of a group of symbols. A group without a picture of its own gets that of its first symbol.
std::string SpriteOf(const std::string& id, bool isTag, const SlotsConfigVO& config) {
    if (const auto tag = isTag ? GameEngine::GetVO<SlotSymbolTagVO>(id) : nullptr; tag && !tag->AssetId.empty()) return tag->AssetId;
    const Ptr<SlotSymbolVO> symbol =
        isTag ? config.UniqueSymbolsVOs().Find([&](const Ptr<SlotSymbolVO>& each) { return each->TagsList().Contains(id); })
              : GameEngine::GetVO<SlotSymbolVO>(id);
    return symbol ? symbol->SpriteAssetId : "";
}

void ShowSubject(const Ref<Image>& image, const std::string& id, bool isTag, const SlotsConfigVO& config) {
    if (const std::string spriteId = SpriteOf(id, isTag, config); !spriteId.empty()) ImageExtension::LoadSprite(image, spriteId);
    if (const Ref<SceneObject> mark = image->OwnerSceneObject().FindChild("anyTag")) mark->SetActive(isTag);
}

}

bool BasePayTableTileView::IsValidComponent() {
    return payoutParent && payoutTextTemplate && (isIndexed ? maxEntries >= 1 : matchesParent && matchesTextTemplate);
}

void BasePayTableTileView::SetSubject(std::string id, bool namesTag, std::int64_t multiplier) {
    symbolVoId = std::move(id);
    isTag = namesTag;
    betMultiplier = multiplier;
}

PayEntriesByCount BasePayTableTileView::GetPayDic(const SlotsConfigVO& config) const {
    return isTag ? SlotsPayTableEntriesConfigController::GetMatchingTagPayEntries(config.Id, symbolVoId)
                 : SlotsPayTableEntriesConfigController::GetMatchingSymbolPayEntries(config.Id, symbolVoId);
}

List<int> BasePayTableTileView::GetPayDicKeys() const {
    List<int> counts = payDic.Keys();
    counts.Sort();
    if (!isIndexed) counts.Reverse();
    return counts;
}

void BasePayTableTileView::Populate(const SlotsConfigVO& config) {
    payDic = GetPayDic(config);
    // Leaves out entries that pay nothing, as they exist only to light up the symbols that win a feature. They stay if the numbers of
    // matches stand beside the whole table (`isIndexed`), as each amount must be level with its number.
    for (const int count : payDic.Keys())
        if (!isIndexed && payDic[count]->RewardAmount1 <= 0) payDic.Remove(count);
    isFirstEntry = true;
    if (symbolImage) ShowSubject(symbolImage, symbolVoId, isTag, config);
    if (matchesParent) matchesParent->RemoveAllChildren();
    if (payoutParent) payoutParent->RemoveAllChildren();
    for (const int count : GetPayDicKeys()) {
        if (matchesParent && matchesTextTemplate) AddLabel(*matchesTextTemplate, matchesParent, ToText(count));
        if (payoutParent && payoutTextTemplate) PopulatePayout(*payDic[count], config);
    }
    for (const Ref<SceneObject>& column : {matchesParent, payoutParent})
        if (column && !isIndexed && payDic.Count() > PaysThatFit) column->SetScale(float(PaysThatFit) / float(payDic.Count()));
}

void BasePayTableTileView::PopulatePayout(const SlotsPayTableEntryVO& entry, const SlotsConfigVO& config) {
    if (isIndexed && std::exchange(isFirstEntry, false))
        for (int row = payDic.Count(); row < maxEntries; ++row)
            AddLabel(*payoutTextTemplate, payoutParent, GetLocalizedString("MinusSign"));
    AddLabel(*payoutTextTemplate, payoutParent,
             FormatCount(PayOf(entry, config, betMultiplier), {doNotUseCommas ? CountForm::Plain : CountForm::Separators}));
}

void SimplePayTableTileView::Populate() {
    payoutText->SetText(FormatCount(GameEngine::GetVO<SlotsPayTableEntryVO>(payTableEntryVoId)->RewardAmount1));
}

bool BasePayTableView::IsValidComponent() { return !tiles.IsEmpty() && (!hasIndexedTiles || (matchesParent && matchesTextTemplate)); }

void BasePayTableView::Populate(const std::string& slotConfigId) {
    const Ptr<SlotsConfigVO> config = GameEngine::GetVO<SlotsConfigVO>(slotConfigId);
    if (hasIndexedTiles) PopulateMatchesText(*config);
    for (const Ref<BasePayTableTileView>& tile : tiles) tile->Populate(*config);
}

void BasePayTableView::PopulateMatchesText(const SlotsConfigVO& config) {
    matchesParent->RemoveAllChildren();
    int least = INT32_MAX, most = 0;
    for (const auto& [symbol, entries] : PayTables()->GetPayTableMatchesDic(config.PayTableId))
        for (const auto& [count, entry] : entries) {
            least = std::min(least, count);
            most = std::max(most, count);
        }
    for (int count = least; count <= most; ++count) AddLabel(*matchesTextTemplate, matchesParent, ToText(count));
}

void WholePayTableView::OnEnable() {
    if (!configId.empty()) Populate(configId);
}

void WholePayTableView::Populate(const std::string& slotConfigId) {
    configId = slotConfigId;
    const Ptr<SlotsConfigVO> config = GameEngine::GetVO<SlotsConfigVO>(slotConfigId);
    const auto machine = OwnerSceneObject().GetInParent<BaseSlotsMachineView>();
    const auto logic = machine ? machine->ActiveController() : nullptr;
    const std::int64_t multiplier = logic ? logic->PendingPlayerBetMultiplier() : 1;
    note->SetText(Format(GetLocalizedString("PayTableAtBet"), logic ? logic->PendingPlayerBet() : config->MinBet));

    List<Ptr<SlotsPayTableEntryVO>> entries = PayTables()->GetSlotPayTableVOs(config->PayTableId);
    entries.RemoveAll([](const Ptr<SlotsPayTableEntryVO>& entry) { return entry->RewardAmount1 <= 0; });
    entries.Sort([&](const auto& a, const auto& b) { return PayOf(*a, *config) > PayOf(*b, *config); });

    grid->RemoveAllChildren();
    tiles.Clear();
    List<std::pair<std::string, bool>> subjects;
    for (const Ptr<SlotsPayTableEntryVO>& entry : entries) {
        const bool isTag = entry->MatchSymbol.empty();
        const std::string& id = isTag ? entry->TagsCombination : entry->MatchSymbol;
        if (id.empty() || id.find('&') != std::string::npos) {
            AddCombination(*entry, *config, multiplier);
        } else if (!subjects.Contains({id, isTag})) {
            subjects.Add({id, isTag});
            tiles.Add(tileTemplate->Instantiate<BasePayTableTileView>(grid))->SetSubject(id, isTag, multiplier);
        }
    }
    Base::Populate(slotConfigId);
}

void WholePayTableView::AddCombination(const SlotsPayTableEntryVO& entry, const SlotsConfigVO& config, std::int64_t multiplier) {
    const Ref<SceneObject> tile = combinationTemplate->Instantiate(grid), model = tile->Find("symbol");
    for (const std::string& id : Text::Split(entry.SymbolsCombination.empty() ? entry.TagsCombination : entry.SymbolsCombination, '&'))
        ShowSubject(model->Clone(model->Parent())->Get<Image>(), id, !GameEngine::GetVO<SlotSymbolVO>(id), config);
    model->Destroy();
    tile->Find("payout")->Get<Label>()->SetText(FormatCount(PayOf(entry, config, multiplier)));
}

}
