#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/tournaments/mini/MiniTournamentManager.h"
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor {
class Animator;
class Button;
class CanvasGroup;
class Label;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

class BaseSlotsHomeView;
class SlotsViewEvent;

// Shows a mini tournament at a machine: a small tab in the bottom bar, which opens a board with the standings beside the reels. Each spin's
// reply brings new standings, but they are shown only after the spin's win. If the player doesn't spin, this view requests them.
class BaseMiniTournamentView : public BaseViewComponent, public IScreenGuest {
public:
    static constexpr const char* RaceFoldedKey = "MiniTournaments.IsRaceFolded";

    // Adds this view to the machine's screen, if a mini tournament exists for the machine and the player's bet.
    static void Join(BaseSlotsHomeView& screen);

    virtual void Populate(Ptr<MiniTournament> schedule, Ref<BaseSlotsHomeView> screen);
    virtual bool Live() const { return config && config->Live(); }
    bool ShowSpinResult(const Delegate<void()>& done) override;
    void ResetLatestPlayerContributed() { latestPlayerContributed = false; }

protected:
    virtual void UpdateDetails(const Ptr<MiniTournamentDetailsTO>& details, bool playerContributed) = 0;
    virtual void ResetDetails() {}
    // Called when the mini tournament has started or ended.
    virtual void OnLiveChanged() {}
    // Whether the machine may still have a win to show. Until it has done so, newer standings on the board would give the win away.
    bool IsWinSecret() const;
    void ShowLatest();
    // Whether the board has the first of its `sizes`, the only one with room to tell which team has won.
    bool HasFirstSize() const { return OwnerSceneObject().Size() == sizes.First(); }
    void TryPollingUpdate();
    void PutOffPolling();
    // Opens a popup on top of the machine's screen. It is destroyed together with the machine.
    template <class View> Ref<View> OpenPopup(const std::string& assetId) const { return OpenPopup(assetId)->template Get<View>(); }

    Ref<BaseSlotsHomeView> slotsHomeView;
    Ptr<MiniTournament> config;
    // The newest standings, and those on the board, which are older until the spin's win has been shown.
    Ptr<MiniTournamentDetailsTO> latestUpdate, displayedUpdate;
    bool pollUpdatesEnabled = true;

private:
    Ref<SceneObject> OpenPopup(const std::string& assetId) const;
    static bool IsToBeOpen();
    void KeepOpen(bool isOpen);
    void OpenIfDue();
    void Open();
    void Fold();
    void FoldForFeature();
    void ReservePlaceInBar(bool isReserved);
    void StandInBar();
    void Listen();
    void OnFrame();
    void ShowStatus();
    void OnDetailsUpdated(const MiniTournamentEvent& event);
    void OnMiniTournamentRemoved(const MiniTournamentEvent& event);
    void OnBetChanged(const SlotsViewEvent& event);

    Ref<CanvasGroup> alphaSyncTarget;
    bool latestPlayerContributed = false;
    DateTime updateDetailsAt, cycleStart;
    std::string currentDetailsId;
    std::optional<bool> isShownLive;
    std::int64_t shownPlace = 0;
    bool wasInFeature = false, isDue = false;

    Ref<Button> tabButton, foldButton;
    Ref<SceneObject> board;
    Ref<BaseCountdownTimer> miniTournamentTimerText, tabTimerText;
    Ref<Label> statusText, placeText;
    List<Ref<SceneObject>> idleTransforms, liveTransforms;
    Ref<CanvasGroup> canvasGroup;
    std::string startsInLocalizationKey, liveLocalizationKey;
    List<Vec2> sizes; // the sizes that the leaderboard can have; it takes the one that hides the least of the machine

    OPTIONAL(idleTransforms, liveTransforms)
    FIELDS(BaseMiniTournamentView, BaseViewComponent, tabButton, foldButton, board, miniTournamentTimerText, statusText, tabTimerText,
           placeText, idleTransforms, liveTransforms, canvasGroup, startsInLocalizationKey, liveLocalizationKey, sizes)
};

}
