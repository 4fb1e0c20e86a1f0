#include "game/slots/info/SlotRulesPage.h"

#include "framework/core/GameEngine.h"
#include "framework/core/localization/BaseLocalizationManager.h"
#include "framework/services/assets/views/AssetExtensions.h"

namespace Com::Velquor::Corvane {

COMPONENT(SlotRulesPage)

namespace {

constexpr int TallCardsThatFit = 4;

struct RuleCard {
    std::string spriteId, title, text;
};

std::string WinRule(const SlotsConfigVO& config) {
    if (config.PayTableVO()->PayTableTypeEnum() == PayTableTypesEnum::WaysMatchCount) {
        std::int64_t ways = 1;
        for (const int rows : config.RowsList()) ways *= rows;
        return Format(GameEngine::GetLocalizedString("SlotRuleWays"), ways);
    }
    const int lines = BasePayLinesView::LinesOf(config).Count();
    return Format(GameEngine::GetLocalizedString(lines == 1 ? "SlotRuleOneLine" : "SlotRuleLines"), lines);
}

List<RuleCard> RuleCardsOf(const SlotsConfigVO& config) {
    const auto text = [](const std::string& key) { return GameEngine::GetLocalizedString(key); };
    const auto ownOr = [&](const char* name, const std::string& usual) {
        return GameEngine::LocalizationManager()->HasString(config.GameEnum + name) ? text(config.GameEnum + name) : usual;
    };
    const auto &wilds = config.WildSymbolsVOs(), &scatters = config.ScatterSymbolsVOs();
    const std::string scatterTitle = ownOr("ScatterTitle", text("SlotRuleScatterTitle"));

    List<RuleCard> cards = {{"coinStack", ownOr("WinTitle", text("SlotRuleWinsTitle")), ownOr("WinRule", WinRule(config))}};
    if (!wilds.IsEmpty())
        cards.Add({wilds.First()->SpriteAssetId, text("SlotRuleWildTitle"),
                   ownOr("WildRule", Format(text(scatters.IsEmpty() ? "SlotRuleWild" : "SlotRuleWildButScatter"), scatterTitle))});
    if (!scatters.IsEmpty()) cards.Add({scatters.First()->SpriteAssetId, scatterTitle, ownOr("ScatterRule", text("SlotRuleScatter"))});
    cards.Add({config.Id + "Hero", text("SlotRuleOwnTitle"), ownOr("Rules", "")});
    cards.Add({"goldMedal", text("SlotRulePrizesTitle"), ownOr("PrizeRule", "")});
    return cards.Where([](const RuleCard& card) { return !card.text.empty(); });
}

}

void SlotRulesPage::PopulatePage(const SlotsConfigVO& config) {
    grid->RemoveAllChildren();
    const List<RuleCard> cards = RuleCardsOf(config);
    for (const RuleCard& card : cards) {
        const Ref<SceneObject> view = (cards.Count() > TallCardsThatFit ? flatCardTemplate : cardTemplate)->Instantiate(grid);
        ImageExtension::LoadSprite(view->Find("icon")->Get<Image>(), card.spriteId);
        view->Find("title")->Get<Label>()->SetText(card.title);
        view->Find("text")->Get<Label>()->SetText(card.text);
    }
}

}
