#include "game/slots/results/WinMultiplierView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

COMPONENT(WinMultiplierView)

namespace {

constexpr float ReadSeconds = 0.9f, FlightSeconds = 0.3f;

}

Ref<WinMultiplierView> WinMultiplierView::Of(const BaseSlotsMachineView& machine) {
    return machine.OwnerSceneObject().GetInChildren<WinMultiplierView>();
}

void WinMultiplierView::OnComponentReady() { GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, &WinMultiplierView::End}); }
void WinMultiplierView::OnComponentDestroyed() {
    GameEngine::RemoveEventListener(SlotsViewEvent::OnSpinStarted, {this, &WinMultiplierView::End});
}

Ref<BaseSlotsMachineView> WinMultiplierView::Machine() const { return OwnerSceneObject().GetInParent<BaseSlotsMachineView>(); }

std::int64_t WinMultiplierView::TimesOf(const SlotPayResults& wins) const {
    std::int64_t most = 1;
    for (const Ptr<SlotPayResult>& win : wins) {
        if (!win->LineVO || !win->PayEntryVO) continue;
        const std::int64_t once =
            Saturate::Multiply(win->PayEntryVO->RewardAmount1, Machine()->ActiveController()->CurrentSpinBetMultiplier());
        if (once > 0) most = std::max(most, win->FinalPay / once);
    }
    return most;
}

std::string WinMultiplierView::WordsFor(const SlotPayResults& wins) const {
    if (callsJackpots && Machine()->HasJackpotWins()) return GetLocalizedString("JackpotWin");
    const std::int64_t times = TimesOf(wins);
    return times < least ? "" : "×" + FormatCount(times);
}

int WinMultiplierView::Show(const SlotPayResults& wins) {
    const std::string words = WordsFor(wins);
    const auto winners = Machine()->OwnerSceneObject().GetAllInChildren<BaseReelSymbolComponent>().Where(
        [](const Ref<BaseReelSymbolComponent>& symbol) { return symbol->IsWinning(); });
    if (words.empty() || winners.IsEmpty() || Machine()->IsInCompetitiveGame()) return 0;

    Vec2 sum;
    for (const auto& symbol : winners) sum += symbol->OwnerSceneObject().WorldPosition();
    sign->SetWorldPosition(sum / float(winners.Count()));
    timesText->SetText(words);
    animator->SetTriggerIfActive("Show");
    flight = Sequence::New(this);
    flight.AppendInterval(ReadSeconds);
    flight.Append(Tween::MoveWorld(sign, Machine()->WinNumberText()->OwnerSceneObject().WorldPosition(), FlightSeconds).Ease(Ease::Linear));
    return int((ReadSeconds + FlightSeconds) * 1000);
}

// The next spin may start while it still shows.
void WinMultiplierView::End() {
    flight.Kill();
    sign->SetActive(false);
}

}
