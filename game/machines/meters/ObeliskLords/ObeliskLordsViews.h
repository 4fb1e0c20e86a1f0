#pragma once
#include "game/machines/meters/ObeliskLords/ObeliskLordsLogic.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::ObeliskLords {

// A pyramid or a lord, with words that say what it is worth. For a lord they are all that a win shows.
class ObeliskLordsReelSymbolView : public BaseReelSymbolComponent {
public:
    // The first words stay until the animation ends.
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

// Turns with the strip of the coming spin from the start: the last bonus spin has left the one with the lords.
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
    // Each pyramid of the field has brought some of the free spins.
    SymbolViews FeatureSymbols() const override {
        return parentMachineView->GetSymbolViewsInResult(GameSettings().ObeliskLordsPyramidFieldSymbolId());
    }

private:
    FIELDS(ObeliskLordsResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
