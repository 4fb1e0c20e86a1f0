/*
 * Shows the season's leaderboards in a lobby window with a tab for each board and a countdown.
 * Opening a tab clears the list and sends a request through `LeaderboardManager`; the reply comes
 * back as an event, which fills the list and restarts the countdown. The view and the timer listen
 * independently of each other. The manager's `CurrentLeaderboardType` is shared state: it tells
 * the view what its scores are counted in and which board to load again.
 */
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/leaderboards/LeaderboardManager.h"
#include "game/hud/windows/FeatureWindowView.h"
#include "game/lobby/windows/LobbyWindow.h"

namespace Com::Velquor::Corvane {

namespace {

// Subscribes one listener to both events, as the replies for players and for clans arrive in the
// same form.
void ListenToBoards(const GameEventListener& listener) {
    GameEngine::AddEventListener(LeaderboardManagerEvent::OnLeaderboardServiceSuccess, listener);
    GameEngine::AddEventListener(LeaderboardManagerEvent::OnClanLeaderboardServiceSuccess, listener);
}

}

// Counts down to the season's end. It is hidden until a leaderboard has been loaded, and after the season.
class SeasonTimer : public SimpleCountdownTimer {
    void OnComponentReady() override { ListenToBoards({this, &SeasonTimer::OnBoard}); }

    void OnBoard() {
        // Runs again after each reply, so the countdown follows the season's end if a new season
        // has begun.
        Populate(Leaderboards().SeasonEnd(), {this, [this] { timerAnimator->SetBool("IsVisible", false); }});
        timerAnimator->SetBool("IsVisible", true);
    }

    Ref<Animator> timerAnimator;

    FIELDS(SeasonTimer, SimpleCountdownTimer, timerAnimator)
};

// The window with the season's leaderboards: winnings, battles and clans. When the season ends, the open leaderboard is loaded once more.
class LeaderboardView : public FeatureWindowView, public ILeaderboardView {
public:
    void Populate(const Ref<PlayerHomeView>&) {
        Load(LeaderboardType::Winnings);
        if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordOpenLeaderboard();
    }

    LeaderboadScoreTypeEnum LeaderboardScoreType() const override {
        // The clans' board counts coins, like that of winnings.
        const bool isOfBattles = Leaderboards().CurrentLeaderboardType == LeaderboardType::Battle;
        return isOfBattles ? LeaderboadScoreTypeEnum::Shields : LeaderboadScoreTypeEnum::Coins;
    }
    void LoadPlayerProfile(const std::string& profileId) override {
        profiles->Open(profileId, "Failed to load Player Profile for Leaderboard.");
    }

private:
    void OnComponentReady() override {
        Base::OnComponentReady();
        // `type` is captured by value, because the loop's variable is gone by the time a tab is
        // clicked.
        for (const auto& [type, tab] : Tabs()) AddTab(tab, {this, [this, type] { Load(type); }});
        ListenToBoards({this, &LeaderboardView::OnBoard});
    }
    void OnComponentDestroyed() override { profiles->Close(); }

    Dictionary<LeaderboardType, Ref<WindowTab>> Tabs() const {
        using enum LeaderboardType;
        return {{Winnings, winningsButton}, {Battle, battleButton}, {Clans, clansButton}};
    }

    void Load(LeaderboardType type) {
        // Until the reply comes, `OnUpdate()` must not ask for the board again. The old rows go at
        // once, so that they don't stand under the newly opened tab.
        hasBoard = false;
        listParent->RemoveAllChildren();
        ShowAsOpen(Tabs().Get(type));
        // Clans are ranked by their winnings. The request therefore names that type, although the
        // manager records Clans as the current board.
        if (type == LeaderboardType::Clans) Leaderboards().InvokeClanLeaderboardService(NameOf(LeaderboardType::Winnings));
        else Leaderboards().InvokeLeaderboardService(type);
    }

    void OnBoard(const LeaderboardManagerEvent& board) {
        hasBoard = true;
        // Cleared once more, since two quick clicks on tabs can bring two replies after both calls
        // of `Load()`. Without this, two lists would be shown.
        listParent->RemoveAllChildren();
        listViewTemplate->Instantiate<LeaderboardListView>(listParent)
            ->Populate(this, {.lastSeasonWinners = board.LastSeasonWinners, .topTen = board.TopTenList, .playerPage = board.LocalList});
    }

    void OnUpdate() override {
        if (!hasBoard || Leaderboards().RemainingTimeMs() >= 0) return;
        const DateTime end = Leaderboards().SeasonEnd();
        // Loads once for each season's end. If the reply still has the same end, the exchange
        // returns an equal value and nothing more is sent. A later end differs from the stored
        // one, so it allows one more reload when it passes.
        if (std::exchange(reloadedForEnd, end) != end) Load(Leaderboards().CurrentLeaderboardType);
    }

    bool hasBoard = false;
    DateTime reloadedForEnd;
    Ptr<BoardProfiles> profiles = Create<BoardProfiles>();

    Ref<SceneObject> listParent;
    Ptr<Template> listViewTemplate;
    Ref<WindowTab> winningsButton, battleButton, clansButton;

    FIELDS(LeaderboardView, FeatureWindowView, listParent, listViewTemplate, winningsButton, battleButton, clansButton)
};

COMPONENT(SeasonTimer)
COMPONENT(LeaderboardView)

namespace {

// The popup with a clan's profile is loaded along with the window, as it is opened from the rows.
List<std::string> BoardAssets(const JsonValue&) { return {"LeaderboardView", "ClansProfilePopupView"}; }

const LobbyWindow leaderboardWindow("Leaderboard", {.fill = LobbyWindow::Populate<LeaderboardView>, .assetIds = BoardAssets});

}

}
