#pragma once
#include "game/machines/meters/ObeliskLords/ObeliskLordsSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::ObeliskLords {

// A pyramid, or a lord (`isGodSymbol`), among the reels' symbols. It can show words about what it is worth. A lord that is part of a win
// shows only these words, and no animation.
class ObeliskLordsReelSymbolView : public BaseReelSymbolComponent {
public:
    // Shows `text` on the symbol until its animation ends. Does nothing if the symbol already shows a text.
    void ActivateAdditionalAnimator(const std::string& text = {}) {
        if (additionalAnimatorParent->IsActive()) return;
        if (!text.empty()) additionalAnimatorParent->GetInChildren<Label>(Search::IncludeInactive)->SetText(text);
        additionalAnimatorParent->SetActive(true);
    }

    void ToggleAnimation(bool animating) override {
        if (animating && isGodSymbol) return ActivateAdditionalAnimator();
        if (!animating) additionalAnimatorParent->SetActive(false);
        Base::ToggleAnimation(animating);
    }

    void OnReturnedToPool() override {
        additionalAnimatorParent->SetActive(false);
        Base::OnReturnedToPool();
    }

private:
    bool isGodSymbol = false;
    Ref<SceneObject> additionalAnimatorParent;

    FIELDS(ObeliskLordsReelSymbolView, BaseReelSymbolComponent, isGodSymbol, additionalAnimatorParent)
};

// A reel that takes its symbols from the second reel set in bonus spins, and from the first in all others.
class ObeliskLordsReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip&, int extendTimeByMS, std::string_view stopSoundId) override {
        const auto logic = ActiveController();
        const std::string set = logic->SlotsConfigVO()->ReelSetsVOs()[logic->IsFreeOfCharge() ? 1 : 0]->Id;
        Base::Spin(result, logic->GetPositionReelsSymbols(set)[ReelNumber()], extendTimeByMS, stopSoundId);
    }

    FIELDS(ObeliskLordsReelView, BaseReelView)
};

class ObeliskLordsResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    // Returns the symbols that swing when a free game is won: the pyramids of the lord `Field`, as each of them has won some of the free
    // spins.
    SymbolViews FeatureSymbols() const override {
        return parentMachineView->GetSymbolViewsInResult(GameSettings().ObeliskLordsPyramidFieldSymbolId());
    }

private:
    FIELDS(ObeliskLordsResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
