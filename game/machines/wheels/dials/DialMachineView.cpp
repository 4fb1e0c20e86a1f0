#include "game/machines/wheels/dials/DialMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wheels/WheelSteps.h"

namespace Com::Velquor::Corvane {

void DialMachineView::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    wonWheelSpin = ReadWheel();
    Base::OnSpinResultReadyEvent(event);
}

bool DialMachineView::ReadWheel() {
    if (wheelView->TheWheel().Has(WonWedgeId())) return true;
    if (!WonWedgeId().empty()) LogMissingWedge(*this, WonWedgeId());
    return false;
}

void DialMachineView::StartWheel(Delegate<void()> goOn) {
    afterWheel = Hold("the wheel", std::move(goOn));
    ShowWheel();
}

void DialMachineView::OnWheelStopped() {
    wonWheelSpin = false;
    std::exchange(afterWheel, nullptr)();
}

void DialMachineView::OnResultRenderCompleted() {
    wheelView->Close();
    Base::OnResultRenderCompleted();
}

void DialResultsRenderer::HighlightAllWinningSymbols(bool playSounds) {
    if (IsWheelDue()) {
        for (const auto& reel : CurrentReels())
            for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) {
                if (!IsWheelSymbol(*reel->GetSymbolView(row), row)) continue;
                reel->HighlightSymbol(row);
                reel->GetSymbolView(row)->ToggleAnimation(true);
            }
        AudioUtils::PlayAudioClip(CurrentReels().First()->GetSymbolView(0)->SymbolVO()->SymbolSoundId);
    }
    Base::HighlightAllWinningSymbols(playSounds);
}

}
