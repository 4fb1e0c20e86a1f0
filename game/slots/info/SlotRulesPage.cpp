#include "game/slots/info/SlotRulesPage.h"

#include "framework/core/GameEngine.h"
#include "framework/services/assets/views/AssetExtensions.h"

namespace Com::Velquor::Corvane {

COMPONENT(SlotRulesPage)

namespace {

bool HasFreeGame(const SlotsConfigVO& config) {
    return GameEngine::GetVOList<SlotsConfigVO>().Any(
        [&](const Ptr<SlotsConfigVO>& row) { return row->GameEnum == config.GameEnum && row->GameModeEnum() == SlotsGameModeEnum::Free; });
}

std::string WinRule(const SlotsConfigVO& config) {
    if (config.PayTableVO()->PayTableTypeEnum() == PayTableTypesEnum::WaysMatchCount) {
        std::int64_t ways = 1;
        for (const int rows : config.RowsList()) ways *= rows;
        return Format(GameEngine::GetLocalizedString("SlotRuleWays"), ways);
    }
    const int lines = BasePayLinesView::LinesOf(config).Count();
    return Format(GameEngine::GetLocalizedString(lines == 1 ? "SlotRuleOneLine" : "SlotRuleLines"), lines);
}

}

void SlotRulesPage::PopulatePage(const SlotsConfigVO& config) {
    grid->RemoveAllChildren();
    const auto &wilds = config.WildSymbolsVOs(), &scatters = config.ScatterSymbolsVOs();
    const std::string ownWinRule = config.GameEnum + "WinRule";
    AddCard("coinStack", "SlotRuleWinsTitle", HasLocalizedString(ownWinRule) ? GetLocalizedString(ownWinRule) : WinRule(config));
    if (!wilds.IsEmpty())
        AddCard(wilds.First()->SpriteAssetId, "SlotRuleWildTitle",
                GetLocalizedString(scatters.IsEmpty() ? "SlotRuleWild" : "SlotRuleWildButScatter"));
    if (!scatters.IsEmpty())
        AddCard(scatters.First()->SpriteAssetId, "SlotRuleScatterTitle",
                GetLocalizedString(HasFreeGame(config) ? "SlotRuleScatterFreeGames" : "SlotRuleScatter"));
    if (const std::string key = config.GameEnum + "Rules"; HasLocalizedString(key))
        AddCard("star", "SlotRuleOwnTitle", GetLocalizedString(key));
}

void SlotRulesPage::AddCard(const std::string& spriteId, const char* titleKey, const std::string& text) {
    const Ref<SceneObject> card = cardTemplate->Instantiate(grid);
    ImageExtension::LoadSprite(card->Find("icon")->Get<Image>(), spriteId);
    card->Find("title")->Get<Label>()->SetText(GetLocalizedString(titleKey));
    card->Find("text")->Get<Label>()->SetText(text);
}

}
