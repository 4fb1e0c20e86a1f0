#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor {
class Animator;
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

class BattleBanner;

// Shows the two players side by side, during the search for an opponent and after the battle. After the search, the view closes by itself.
class BattleMatchView : public BaseViewComponent {
public:
    // Opens the popup. Its template "BattleMatchPopup" must have been loaded before.
    static Ref<BattleMatchView> Create();
    static Ref<BattleMatchView> Current();

    void PopulateMatchmaking(int spins);
    void PopulateMatchSummary(const Ptr<CompetitiveGameInfoSTO>& game, Delegate<void()> continueAction);

private:
    Routine Matching(int spins);
    void OnCompetitiveDisabled() { isSuspended = true; }
    Routine ShowingResult(Ptr<CompetitiveGameInfoSTO> game);
    void OnContinue();

    Delegate<void()> onContinue;
    bool isSuspended = false;

    Ref<BattleBanner> playerBattleBanner, opponentBattleBanner;
    Ref<Animator> shieldAnimator;
    Ref<Label> shieldText, tieHint;
    Ref<SceneObject> whoWins, tieTransform;
    Ref<Button> tapToContinueButton;

    FIELDS(BattleMatchView, BaseViewComponent, playerBattleBanner, opponentBattleBanner, shieldAnimator, shieldText, whoWins, tieTransform,
           tieHint, tapToContinueButton)
};

}
