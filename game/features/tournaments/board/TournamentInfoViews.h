#pragma once
#include "engine/ui/controls/Button.h"
#include "framework/core/time/TimeWindow.h"
#include "game/slots/results/SimpleTickerView.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

// Views that all kinds of tournaments show beside their leaderboards.
namespace Com::Velquor::Corvane {

// Shows the prize of one rank or of several ranks.
class TournamentInfoRewardTile : public SimpleTickerView {
public:
    struct Prizes {
        List<std::int64_t> byRank;
        std::int64_t ofTheRest = 0;
        int numberOfWinners = 0;
    };

    // Shows a prize on each tile: those of the first ranks one by one, and on the last tile that of all other winners. Each amount begins
    // `shortfall` below the prize, and counts up to it.
    static void Render(const List<Ref<TournamentInfoRewardTile>>& tiles, const Prizes& prizes, std::int64_t shortfall = 0);

private:
    void ShowPrize(std::int64_t amount, std::int64_t shortfall, int rankStart, int rankEnd = 0);

    Ref<Label> rankText;

    FIELDS(TournamentInfoRewardTile, SimpleTickerView, rankText)
};

// Counts down to a tournament's start, and then to its end. The lights are on while it runs.
class TournamentInfoTimerView : public BaseViewComponent {
public:
    void Populate(const TimeWindow& tournamentTime);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && lights.Count() == 2; }

private:
    void ShowPhase();

    TimeWindow time;

    Ref<Label> titleText;
    Ref<BaseCountdownTimer> timerText;
    List<Ref<SceneObject>> lights;
    std::string textPrefix = "Tournament"; // the texts' ids are this followed by "StartsIn", "EndsIn" or "Ended"

    FIELDS(TournamentInfoTimerView, BaseViewComponent, titleText, timerText, lights, textPrefix)
};

// The column beside a leaderboard, with the countdown and the buttons for the rules and for the previous or current tournament.
class BoardQuickInfoView : public BaseViewComponent {
public:
    struct Info {
        std::optional<TimeWindow> time; // no value if there is no tournament
        bool isCurrent = true;
        Delegate<void()> onRules, onNavigate;
        bool hasRules = true, hasPrevious = true;
    };

    void Populate(const Info& info);
    void ShowNothing() { Populate({.hasRules = false, .hasPrevious = false}); }

private:
    Ref<TournamentInfoTimerView> tournamentInfoTimerView;
    Ref<Button> rulesButton, currentButton, previousButton;

    FIELDS(BoardQuickInfoView, BaseViewComponent, tournamentInfoTimerView, rulesButton, currentButton, previousButton)
};

// Whether the tournament's rules should open without a tap. True only at the first call on this device, which is remembered under
// `flagKey`, and never after the tournament's end.
bool AreRulesDue(const char* flagKey, const TimeWindow& tournamentTime);

}
