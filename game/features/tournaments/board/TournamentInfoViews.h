#pragma once
#include "engine/ui/controls/Button.h"
#include "framework/core/time/TimeWindow.h"
#include "game/slots/results/SimpleTickerView.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

// What every kind of tournament shows beside its board.
namespace Com::Velquor::Corvane {

// The prize of one rank, or of each rank of a range.
class TournamentInfoRewardTile : public SimpleTickerView {
public:
    struct Prizes {
        List<std::int64_t> byRank;
        std::int64_t ofTheRest = 0;
        int numberOfWinners = 0;
    };

    // The first ranks have a tile each, and the last tile is for all the rest. Each amount counts up from `shortfall` below it.
    static void Render(const List<Ref<TournamentInfoRewardTile>>& tiles, const Prizes& prizes, std::int64_t shortfall = 0);

private:
    void ShowPrize(std::int64_t amount, std::int64_t shortfall, int rankStart, int rankEnd = 0);

    Ref<Label> rankText;

    FIELDS(TournamentInfoRewardTile, SimpleTickerView, rankText)
};

// Counts down to a tournament's start, and then between two lights to its end. Its template says what it is called.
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
    std::string textPrefix = "Tournament"; // of the keys that end in "StartsIn", "EndsIn" and "Ended"

    FIELDS(TournamentInfoTimerView, BaseViewComponent, titleText, timerText, lights, textPrefix)
};

// The column beside a board: its countdown, and the ways to the rules and to the other tournament.
class BoardQuickInfoView : public BaseViewComponent {
public:
    struct Info {
        std::optional<TimeWindow> time; // nothing without a tournament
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

// Whether the rules must open by themselves, as they do with the first board on a device, unless its tournament has ended. Sets the flag of
// that key.
bool AreRulesDue(const char* flagKey, const TimeWindow& tournamentTime);

}
