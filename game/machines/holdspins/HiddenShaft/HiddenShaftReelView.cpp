#include "game/machines/holdspins/HiddenShaft/HiddenShaftReelView.h"

#include "game/machines/holdspins/HiddenShaft/HiddenShaftLogic.h"

namespace Com::Velquor::Corvane::HiddenShaft {

COMPONENT(HiddenShaftReelView)

namespace {
constexpr float FuseSeconds = 0.9f, BlastSeconds = 0.2f, CollapseSeconds = 0.75f, LookSeconds = 0.4f;
}

Ptr<const HiddenShaftSlotDataSTO> HiddenShaftReelView::Record() const { return OwnerMachineView()->Data<HiddenShaftSlotDataSTO>(); }

void HiddenShaftReelView::Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    if (const auto data = Record(); !data->IsWildStack(ReelNumber()) || data->Run().left < 1)
        return Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
    ToggleAllSymbolsAnimations(false);
    SetIsStopped(true);
    OwnerMachineView()->OnReelStopped(this);
}

void HiddenShaftReelView::SetSpinResult(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) {
    if (IsSpinning()) Base::SetSpinResult(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
}

bool HiddenShaftReelView::HasLitDynamite() const {
    return !RevealedOn(ReelNumber(), *Record()).empty() && GetFirstResultSymbolIndex(DYNAMITE_SYMBOL_ID) >= 0;
}

Routine HiddenShaftReelView::StartDynamiteReveal(Delegate<void()> done) {
    const int row = GetFirstResultSymbolIndex(DYNAMITE_SYMBOL_ID, false);
    GetSymbolView(row)->ToggleAnimation(true);
    blast->SetWorldPosition(GetImageWorldRect(row).Center());
    blastAnimator->SetTrigger("Fuse");
    co_await Seconds{FuseSeconds};
    blastAnimator->SetTrigger("Blast");
    co_await Seconds{BlastSeconds};
    if (Record()->IsWildStack(ReelNumber())) {
        blastAnimator->SetTrigger("Collapse");
        co_await Seconds{CollapseSeconds};
    }
    ShowRevealed();
    co_await Seconds{LookSeconds}; // lets the player see the revealed symbol before a message may cover it
    done();
}

void HiddenShaftReelView::ShowRevealed() {
    if (Record()->IsWildStack(ReelNumber())) {
        for (int i = 0; i < CurrentDisplayedSymbolsList().Count(); ++i) SwapSymbol(i, WILD_SYMBOL_ID, true);
        blastAnimator->SetBool("IsHeld", Record()->Run().left > 0);
    } else if (HasLitDynamite()) {
        SwapSymbol(GetFirstResultSymbolIndex(DYNAMITE_SYMBOL_ID), RevealedOn(ReelNumber(), *Record()), true);
    }
}

}
