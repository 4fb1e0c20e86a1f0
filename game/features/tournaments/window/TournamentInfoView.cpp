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
    TournamentViewHelper::RenderTournamentRewards(tournament, rewardTiles);
    return true;
}

bool TournamentInfoView::Populate(const TournamentTO& tournament) {
    using enum TournamentTypeEnum;
    Base::Populate(tournament);
    const TournamentTypeEnum type = tournament.TournamentTypeEnum();
    if (!List{Single, LargestWinInRegularSpin, LargestWinInHBSession, GameSpecific, BlackJack}.Contains(type)) {
        GameEngine::LogError("Tournament Type not handled. Must be Single, GameSpecific, or Blackjack.");
        return false;
    }
    const std::string game = TournamentViewHelper::OnlyGameOf(tournament);
    const char* machines = type == LargestWinInHBSession ? "TournamentAnyWithPurchase" : "TournamentAnySlotGame";
    participationText->SetText(game.empty() ? Format(GetLocalizedString("TournamentParticipationHighlight"), GetLocalizedString(machines))
                                            : Format(GetLocalizedString("TournamentParticipationKeyword"), game));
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
