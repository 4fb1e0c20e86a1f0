#include "game/features/battles/views/match/BattleMatchView.h"

#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/CompetitiveSlotsManager.h"
#include "game/features/battles/views/match/BattleBanner.h"
#include "game/features/battles/views/room/BattleBetView.h"
#include "game/features/social/SocialContract.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BattleMatchView)

namespace {

constexpr double SearchPatienceSeconds = 60, FoundSeconds = 3, SummarySeconds = 3, ResultSeconds = 3.5;
constexpr float PotRollSeconds = 3;

void RecordMatchMaking(int spins, double searchSeconds) {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    const auto* social = GameEngine::FindService<ISocialLogin>();
    const PlayerStatsTO& own = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    analytics->RecordBattleMatchMaking(Battles().CurrentGameId(), Battles().Game(), Battles().SelectedCost().TotalCost(spins),
                                       social && !social->FirstName().empty(), own.BattlesPlayed, own.Shields, own.BattleWinRate(),
                                       int(searchSeconds));
}

}

Ref<BattleMatchView> BattleMatchView::Create() {
    return GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BattleMatchView>("BattleMatchPopup");
}

Ref<BattleMatchView> BattleMatchView::Current() { return Scene::Root().GetInChildren<BattleMatchView>(); }

void BattleMatchView::PopulateMatchmaking(int spins) {
    GameEngine::AddEventListener(CompetitiveSlotsManagerEvent::OnCompetitiveDisabled, {this, &BattleMatchView::OnCompetitiveDisabled});
    playerBattleBanner->PopulateOwnData();
    playerBattleBanner->ShowMatchmaking();
    opponentBattleBanner->PopulateSearching();
    opponentBattleBanner->ShowMatchmaking();
    tieTransform->SetActive(false);
    shieldAnimator->OwnerSceneObject().SetActive(true);
    AudioUtils::PlayAudioClip("BattleStartSearch");
    Start(Matching(spins));
}

// Checks in every frame whether the search has ended, as not every end of a search sends an event.
Routine BattleMatchView::Matching(int spins) {
    double searchSeconds = 0;
    for (; Battles().IsSearching(); searchSeconds += Clock::DeltaTime()) {
        if (searchSeconds > SearchPatienceSeconds) Battles().RequestCancelGame();
        co_await NextFrame{};
    }
    const Ptr<CompetitivePlayerInfo> opponent = Battles().OpponentInfo();
    if (!opponent) {
        if (!Battles().IsFatalError()) BattleBetView::ShowRefusal(isSuspended ? "CompetitiveSuspended" : "CompetitiveNotConnectedPopup");
        co_return Destroy();
    }

    shieldAnimator->SetTrigger("MatchFound");
    AudioUtils::PlayAudioClip("BattleMatchFound");
    opponentBattleBanner->PopulatePlayer(*opponent);
    Guarded([&] { RecordMatchMaking(spins, searchSeconds); });
    co_await Seconds{FoundSeconds};
    Destroy();
    if (!Battles().IsFatalError()) Battles().LoadPlayerGame();
}

void BattleMatchView::PopulateMatchSummary(const Ptr<CompetitiveGameInfoSTO>& game, Delegate<void()> continueAction) {
    onContinue = std::move(continueAction);
    tieTransform->SetActive(false);
    shieldAnimator->OwnerSceneObject().SetActive(false);
    Start(ShowingResult(game));
}

Routine BattleMatchView::ShowingResult(Ptr<CompetitiveGameInfoSTO> game) {
    const auto entryOf = [](const Ptr<CompetitivePlayerInfo>& entry) { return entry ? *entry : CompetitivePlayerInfo(); };
    const CompetitivePlayerInfo own = entryOf(game->GetCurrentPlayerInfo()), opponent = entryOf(game->GetOpponentInfo());
    const bool hasWon = !game->IsTie && game->DidCurrentPlayerWin(), hasLost = !game->IsTie && !hasWon;
    playerBattleBanner->PopulatePlayer(own);
    opponentBattleBanner->PopulatePlayer(opponent);
    playerBattleBanner->ShowSummary(hasWon, own.CurrentBalance, Battles().CostOf(*game));
    opponentBattleBanner->ShowSummary(hasLost, opponent.CurrentBalance, Battles().CostOf(*game));
    if (!game->IsTie) AudioUtils::PlayAudioClip(hasWon ? "BattleWin" : "BattleLose");
    const auto showShields = [this](bool isTold) {
        for (const auto& banner : {playerBattleBanner, opponentBattleBanner}) banner->ToggleShields(isTold);
    };
    showShields(false); // until the winner is named, as the new numbers of shields would tell who has won
    whoWins->SetActive(true);
    co_await Seconds{SummarySeconds};
    whoWins->SetActive(false);
    showShields(true);

    if (game->IsTie) {
        tieTransform->SetActive(true);
        if (own.CurrentBalance > 0) tieHint->SetText(Format(GetLocalizedString("BattleTieHint"), FormatCount(own.CurrentBalance)));
    } else {
        shieldAnimator->Trigger("MatchResult");
        shieldText->SetText(GetLocalizedString(hasWon ? "BattleWon" : "BattleLost"));
    }
    playerBattleBanner->RollAmount(own.CurrentBalance, hasWon ? game->TotalBalance() : 0, PotRollSeconds, game->IsTie);
    opponentBattleBanner->RollAmount(opponent.CurrentBalance, hasLost ? game->TotalBalance() : 0, PotRollSeconds, game->IsTie);
    co_await Seconds{ResultSeconds};

    tapToContinueButton->OwnerSceneObject().SetActive(true);
    tapToContinueButton->OnClick().Add({this, &BattleMatchView::OnContinue});
}

void BattleMatchView::OnContinue() {
    AudioUtils::PlayButtonSound();
    Destroy();
    Battles().ClearCurrentGame();
    if (onContinue) return std::exchange(onContinue, {})();
    if (const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView()) lobby->ContinueQueueOrShowContent();
}

}
