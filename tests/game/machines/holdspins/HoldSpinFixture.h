#pragma once
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "tests/game/slots/respins/RespinFixture.h"

namespace Com::Velquor::Corvane {

struct HoldSpinFixture : RespinFixture {
    static Ref<HoldSpinMachineView> View() { return Cast<HoldSpinMachineView>(Machine()); }
    static std::string TextOf(const char* path) {
        const auto shown = ScriptPlayer::FindShown(path);
        return shown ? shown->Get<Label>()->Text() : "(hidden)";
    }

    void SpinToGrid(const char* outcome) {
        Ask(outcome);
        Spin();
        PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
    }
    // Plays one respin, until its result has been shown.
    void Respin() {
        Spin();
        PlayUntil([] { return View()->IsAtRest() || !View()->IsRespinSequenceIntroCompleted(); });
    }

    // The held cells in their order, without the prefix of their symbols' ids: "BlueOrb 5 | GoldOrb Major".
    static std::string Held() {
        std::string held;
        for (const auto& cell : View()->IndependentReelsList()) {
            if (!cell->IsRespinSymbol()) continue;
            const std::string& id = cell->DisplayedSymbolId();
            held +=
                (held.empty() ? "" : " | ") + id.substr(id.find('_') + 1) + " " + cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue();
        }
        return held;
    }
};

}
