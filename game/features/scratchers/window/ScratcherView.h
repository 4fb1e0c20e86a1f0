#pragma once
#include "engine/animation/Tween.h"
#include "framework/core/time/ITimeManager.h"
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

// The window of one scratch card: it is rubbed until three fields match, and then collected. Which fields are free is kept on the device,
// so a ticket comes back after a restart as it was left. The window never closes itself.
class ScratcherView : public TicketFaceView {
public:
    enum class Step { Start, Intro, Scratch, Win, Outro, Finish };

    static constexpr const char* LOCAL_DATA_SCRATCHER_GUID_KEY = "ScratcherView.ScratcherGUID";
    static constexpr const char* LOCAL_DATA_SCRATCHER_FEILDS_KEY = "ScratcherView.ScratcherKeys";

    // `onClose` gets the coins won, if any. Throws for a ticket without a row.
    void Populate(Delegate<void(Ptr<Withheld>)> onClose, Ptr<ScratcherTO> ticket);

    Step CurrentStep() const { return currentStep; }
    const Ptr<ScratcherTO>& ScratcherTo() const { return scratcherTo; }
    bool IsScratchingEnabled() const { return isScratchingEnabled; }
    bool IsMatchesFound() const;
    Texture& ScratcherBrush() const { return *scratcherBrush; }

    void OnPointerDown(Vec2 screenPoint);
    // A match is only looked for when the finger lifts.
    void OnPointerUp();
    // A field counts once, however often it is reported.
    void OnFieldCompleted(const ScratcherFieldView& field);

protected:
    void OnComponentDestroyed() override;

private:
    List<int> RestoreProgress() const;
    void PopulateFields(ScratcherTypeEnum type, const List<int>& restored);

    void NextStep();
    void AnimationComplete();
    // The ticket's back lies above everything, so it is hidden while the settings are open.
    void ToggleTicketBack(bool isShown);
    void StartScratching();
    void InvokeRewards();
    // Shows the mountain of gold only for a prize of a tenth of his coins or more.
    void FitShowTo(std::int64_t prize);
    void OnCollectAnswered(bool isPaid);
    void SequenceComplete();

    void OnNextButtonClick();
    void OnRevealClick();
    // Lets the player go on. After that time the window does so by itself.
    void OfferNextStep(int autoSkipMS);
    void KillAutoSkipTask();

    Ptr<ScratcherTO> scratcherTo;
    Ptr<ScratcherVO> scratcherVo;
    Delegate<void(Ptr<Withheld>)> onClose;
    Ptr<Withheld> prize;
    List<Ref<ScratcherFieldView>> scratcherFields;
    List<int> completedFields;
    Dictionary<std::int64_t, int> revealedRewards;
    Step currentStep = Step::Start;
    bool isScratchingEnabled = false, isNextButtonInteractionEnabled = false;
    Ptr<ITimedTask> autoSkipTimedTask;
    Tween counting;
    Latch::Hold spinner; // once he wants to go on before the answer has come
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
