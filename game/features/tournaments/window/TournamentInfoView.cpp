#include "game/features/tournaments/window/TournamentInfoView.h"

#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/scene/SceneObjectExtensions.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseTournamentInfoView)
COMPONENT(TournamentInfoView)

bool BaseTournamentInfoView::Populate(const TournamentTO& tournament) {
    titleText->SetText(Text::ToUpper(TournamentViewHelper::GetTournamentTitle(tournament)));
    continueButton->SetOnClick({this, &BaseTournamentInfoView::Close});
    TournamentViewHelper::RenderTournamentRewards(tournament, rewardTiles, false);
    return true;
}

bool TournamentInfoView::Populate(const TournamentTO& tournament) {
    using enum TournamentTypeEnum;
    Base::Populate(tournament);
    const auto say = [&](const char* formatKey, const std::string& gameKey) {
        participationText->SetText(Format(GetLocalizedString(formatKey), GetLocalizedString(gameKey)));
    };
    const TournamentTypeEnum type = tournament.TournamentTypeEnum();
    switch (type) {
    case Single:
    case LargestWinInRegularSpin:
    case LargestWinInHBSession: say("TournamentParticipationHighlight", "TournamentAnySlotGame"); break;
    case GameSpecific: say("TournamentParticipationKeyword", tournament.CasinoGame); break;
    case BlackJack: say("TournamentParticipationKeyword", "Blackjack"); break;
    default: GameEngine::LogError("Tournament Type not handled. Must be Single, GameSpecific, or Blackjack."); return false;
    }
    SceneObjectExtensions::ToggleVisibilityForEach(slotsRulesTransforms, type != BlackJack);
    if (type != BlackJack) ShowSources(tournament);
    return true;
}

void TournamentInfoView::ShowSources(const TournamentTO& tournament) {
    const List<TournamentScoreSourceEnum> counted = tournament.TournamentScoreSourceEnums();
    List<std::string> included, excluded;
    int source = 0;
    for (const char* key : {"TournamentSourceBaseGameVerbose", "TournamentSourceFreeGamesVerbose", "TournamentSourceJackpotsVerbose",
                            "TournamentSourceMysteryJackpotsVerbose", "TournamentSourceHyperBonusVerbose"})
        (counted.Contains(TournamentScoreSourceEnum(++source)) ? included : excluded).Add(GetLocalizedString(key));
    includedText->SetText(Text::Join(included, " • "));
    excludedText->SetText(Text::Join(excluded, " • "));
    SceneObjectExtensions::ToggleVisibilityForEach(excludedTransforms, !excluded.IsEmpty());
    TournamentViewHelper::UpdateScoreTypeModifiers(tournament, scoreTypeTransforms);
}

}
