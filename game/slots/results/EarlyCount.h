#pragma once
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"

namespace Com::Velquor::Corvane {

// Lets a feature count its win, with the tune and the celebration that it deserves, before the results of its last spin begin.
template <class Renderer> class WithEarlyCount : public Renderer {
public:
    void CountNow(Delegate<void()> done) {
        onCounted = std::move(done);
        this->SetCurrentTotalWinnings(this->Logic()->AllWinnings());
        this->OverwriteCurrentStep(ResultStepEnum::MatchesWin);
        this->RackWinnings();
    }

protected:
    // The step after the count.
    void ExecuteMiniTournamentWins() override {
        if (!onCounted) return Renderer::ExecuteMiniTournamentWins();
        this->OverwriteCurrentStep(ResultStepEnum::Idle);
        std::exchange(onCounted, nullptr)();
    }

private:
    Delegate<void()> onCounted;
};

}
