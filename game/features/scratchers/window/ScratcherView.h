#pragma once
#include "engine/animation/Tween.h"
#include "framework/core/time/Latch.h"
#include "game/features/scratchers/ScratchersRecords.h"
#include "game/features/scratchers/window/ScratcherTicketView.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor {
class Animator;
class Button;
class Label;
class Template;
class Texture;
}

namespace Com::Velquor::Corvane {

class ScratcherFieldView;

// The window of one scratch card. The player scratches until three fields match, and then gets the prize. The device remembers which fields
// he has scratched, so that the card looks the same after a restart. `onClose` must close the window.
class ScratcherView : public TicketFaceView {
public:
    enum class Step { Start, Intro, Scratch, Win, Outro, Finish };

    static constexpr const char* LOCAL_DATA_SCRATCHER_GUID_KEY = "ScratcherView.ScratcherGUID";
    static constexpr const char* LOCAL_DATA_SCRATCHER_FEILDS_KEY = "ScratcherView.ScratcherKeys";

    // Shows the card. `onClose` gets the coins of the prize, which the top bar doesn't show yet; null if the backend hasn't paid a prize.
    // Throws if the configuration has no row for the card.
    void Populate(Delegate<void(Ptr<Withheld>)> onClose, Ptr<ScratcherTO> ticket);

    Step CurrentStep() const { return currentStep; }
    const Ptr<ScratcherTO>& ScratcherTo() const { return scratcherTo; }
    bool IsScratchingEnabled() const { return isScratchingEnabled; }
    bool IsMatchesFound() const;
    Texture& ScratcherBrush() const { return *scratcherBrush; }

    void OnPointerDown(Vec2 screenPoint);
    // Called when the player lifts his finger. If he has found three equal fields, he has won, and the scratching ends.
    void OnPointerUp();
    // Called when the player has scratched a field free. Counts how many fields show the same prize, as three of them win it.
    void OnFieldCompleted(const ScratcherFieldView& field);

protected:
    void OnComponentDestroyed() override;

private:
    List<int> RestoreProgress() const;
    void PopulateFields(ScratcherTypeEnum type, const List<int>& restored);

    void NextStep();
    void AnimationComplete();
    // Shows or hides the card's back. It is drawn on top of everything, so it must be hidden while the settings are open.
    void ToggleTicketBack(bool isShown);
    void StartScratching();
    void InvokeRewards();
    // Sets the size of the heap of gold with which the window celebrates the prize. It has its full size if the prize is at least a tenth
    // of the player's coins.
    void FitShowTo(std::int64_t prize);
    void OnCollectAnswered(bool isPaid);
    void SequenceComplete();

    void OnNextButtonClick();
    void OnRevealClick();
    // Lets the player continue. After `autoSkipMS` the window continues by itself.
    void OfferNextStep(int autoSkipMS);

    Ptr<ScratcherTO> scratcherTo;
    Ptr<ScratcherVO> scratcherVo;
    Delegate<void(Ptr<Withheld>)> onClose;
    Ptr<Withheld> prize;
    List<Ref<ScratcherFieldView>> scratcherFields;
    List<int> completedFields;
    Dictionary<std::int64_t, int> revealedRewards;
    Step currentStep = Step::Start;
    bool isScratchingEnabled = false, isNextButtonInteractionEnabled = false;
    Running autoSkip;
    Tween counting;
    Latch::Hold spinner; // shown if he has tapped to continue before the backend has answered
    Ref<Animator> vfxAnimator;
    Ptr<Texture> scratcherBrush;

    Ref<Animator> sequenceAnimator;
    Ptr<Template> VFXTemplate, scratcherFieldTemplate;
    Ref<Button> nextButton, revealButton;
    Ref<Label> descriptionText, rewardText, instructionText, winningsText;
    Ref<ScratcherTicketView> ticketContainer;
    Ref<SceneObject> scratcherFieldsContainer, heap, manyCoins;
    int brushSize = 104;

    CALLS(ScratcherView, AnimationComplete)
    FIELDS(ScratcherView, TicketFaceView, sequenceAnimator, VFXTemplate, scratcherFieldTemplate, nextButton, revealButton, descriptionText,
           rewardText, instructionText, winningsText, ticketContainer, scratcherFieldsContainer, heap, manyCoins, brushSize)
};

}
