#include "game/slots/results/CallOutView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/slots/blocks/Windows.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/machine/Anticipation.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(CallOutView)

namespace {

// How long the player sees the winning symbols before the words cover them.
constexpr float LookSeconds = 0.5f;
constexpr float ReadSeconds = 0.9f, FlightSeconds = 0.3f;
constexpr float Margin = 30;

// The reels of the window that has won.
ReelViews ReelsOf(const Ref<BaseSlotsMachineView>& machine, const Ptr<SlotPayResult>& win, bool isJackpot) {
    const auto windows = Cast<WindowsMachineView>(machine);
    if (!windows) return machine->Reels();
    const std::optional<int> won = isJackpot ? WindowWithJackpotLine(*windows) : std::nullopt;
    return windows->ReelsOf(won ? *won : win ? WindowPayResult::WindowOf(*win) : Windows::Main);
}

// Words over the reels announce that all windows of a machine have won, if there are at least this many.
constexpr int ManyWindows = 3;

List<int> WindowsIfAllWon(const Ref<BaseSlotsMachineView>& machine) {
    const auto windows = Cast<WindowsMachineView>(machine);
    const List<int> spun = windows ? windows->SpunWindows() : List<int>();
    const bool hasWonInAll = spun.Count() >= ManyWindows && spun.All([&](int window) { return windows->HasWinIn(window); });
    return hasWonInAll ? spun : List<int>();
}

Vec2 CenterOf(const ReelViews& reels) {
    Vec2 sum;
    for (const auto& reel : reels) sum += reel->OwnerSceneObject().WorldPosition();
    return sum / float(std::max(reels.Count(), 1));
}

Vec2 CenterOf(const ReelViews& reels, const SlotPayResult& line) {
    Vec2 sum;
    int seen = 0;
    for (int reel = 0; reel < std::min({line.MatchCount, line.LineVO->Reels.Count(), reels.Count()}); ++reel) {
        const int row = line.LineVO->Reels[reel];
        if (row < reels[reel]->NumberOfDisplayedSymbols()) {
            sum += reels[reel]->GetImageWorldRect(row).Center();
            ++seen;
        }
    }
    return sum / float(std::max(seen, 1));
}

}

Ref<CallOutView> CallOutView::Of(const BaseSlotsMachineView& machine) { return machine.OwnerSceneObject().GetInChildren<CallOutView>(); }

void CallOutView::OnComponentReady() { GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, &CallOutView::End}); }
Ref<BaseSlotsMachineView> CallOutView::Machine() const { return OwnerSceneObject().GetInParent<BaseSlotsMachineView>(); }

std::int64_t CallOutView::TimesOf(const SlotPayResult& win) const {
    const std::int64_t once = Saturate::Multiply(win.PayEntryVO->RewardAmount1, Machine()->ActiveController()->CurrentSpinBetMultiplier());
    return once > 0 ? win.FinalPay / once : 1;
}

void CallOutView::Show(const SlotPayResults& wins) {
    const bool isJackpot = callsJackpots && Machine()->HasJackpotWins();
    if (const List<int> windows = WindowsIfAllWon(Machine()); !windows.IsEmpty() && !Machine()->HasJackpotWins()) {
        ReelViews all;
        for (const int window : windows) all.AddRange(Cast<WindowsMachineView>(Machine())->ReelsOf(window));
        return TellAfterALook(Format(GameEngine::GetLocalizedString("AllWindows"), windows.Count()), CenterOf(all));
    }
    // If several lines have won, the words over the reels tell only of the greatest win.
    const auto rank = [&](const Ptr<SlotPayResult>& win) { return isJackpot ? win->PayEntryVO->RewardAmount1 : win->FinalPay; };
    Ptr<SlotPayResult> best;
    for (const Ptr<SlotPayResult>& win : wins)
        if (win->LineVO && win->PayEntryVO && (!best || rank(win) > rank(best))) best = win;
    if (!isJackpot && (!callsMultipliers || !best || TimesOf(*best) < least)) return;
    // The words stand over the window with the jackpot or, without one, over that with the greatest win.
    const ReelViews reels = ReelsOf(Machine(), best, isJackpot);
    if (isJackpot) TellAfterALook(CallOfWonJackpot(*Machine()), CenterOf(reels));
    else TellAfterALook("×" + FormatCount(TimesOf(*best)), CenterOf(reels, *best));
}

void CallOutView::TellAfterALook(const std::string& words, std::optional<Vec2> at) {
    if (Machine()->IsInCompetitiveGame()) return;
    End();
    isTelling = true;
    const auto tell = [this, words, place = at.value_or(CenterOf(Machine()->Reels()))] {
        if (Machine()->IsShowingWinnings()) Tell(words, place);
        else OnArrived(); // the player has skipped the win
    };
    look = CallAfter(LookSeconds, {this, tell});
}

void CallOutView::Tell(const std::string& words, Vec2 at, Ref<SceneObject> to) {
    if (Machine()->IsInCompetitiveGame()) return;
    timesText->SetText(words);
    place = OwnerSceneObject().WorldToLocal(at);
    OnUpdate(); // moves the sign to its place before it becomes visible
    animator->SetTriggerIfActive("Show");
    flight = Sequence::New(this);
    flight.AppendInterval(ReadSeconds);
    flight.AppendCallback({this, [this] { place.reset(); }});
    const Vec2 end = to ? to->WorldPosition() : Machine()->WinNumberText()->OwnerSceneObject().WorldPosition();
    flight.Append(Tween::MoveWorld(sign, end, FlightSeconds).Ease(Ease::Linear));
    flight.AppendCallback({this, &CallOutView::OnArrived});
    isTelling = true;
}

// Keeps the words inside the screen until they fly away. They are large, so over the outermost reels they would stick out.
void CallOutView::OnUpdate() {
    if (!place) return;
    const float width = std::min(timesText->PreferredSize().x, timesText->OwnerSceneObject().Width()) * sign->Scale().x;
    const float room = std::max(0.f, (OwnerSceneObject().Width() - width) / 2 - Margin);
    sign->SetWorldPosition(OwnerSceneObject().LocalToWorld({std::clamp(place->x, -room, room), place->y}));
}

void CallOutView::OnArrived() {
    isTelling = false;
    sign->SetActive(false);
    if (onTold) std::exchange(onTold, {})();
}

void CallOutView::Tell(const std::string& words, Delegate<void()> goOn, Ref<SceneObject> to) {
    if (Machine()->IsInCompetitiveGame()) return goOn();
    Tell(words, CenterOf(Machine()->Reels()), std::move(to));
    WhenTold(std::move(goOn));
}

// Removes the large words over the reels at once. Those of the last spin may still be in view when the next one starts.
void CallOutView::End() {
    look.Stop();
    flight.Kill();
    place.reset();
    isTelling = false;
    onTold = {};
    sign->SetActive(false);
}

}
