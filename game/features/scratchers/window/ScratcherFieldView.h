#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

namespace Com::Velquor {
class Animator;
class Image;
class Label;
class Texture;
}

namespace Com::Velquor::Corvane {

class ScratcherView;

// One field of a scratch card. A texture, the mask, keeps what is left of its cover: it is red where the field is still covered, and black
// where the player has scratched it free.
class ScratcherFieldView : public BaseViewComponent {
public:
    void Populate(Ref<ScratcherView> window, ScratcherTypeEnum type, std::int64_t value, int index, bool isRevealed);

    std::int64_t Reward() const { return reward; }
    int FieldIndex() const { return fieldIndex; }
    // Whether the player has scratched enough of the field. Don't call this for fields that were restored or cleared by `Clear()`: it
    // counts only what he has scratched since the card opened.
    bool IsComplete() const;

    // If the point is on this field, scratches there and returns true.
    bool OnPointerDown(Vec2 screenPoint);
    void Clear();
    void TriggerWin();

private:
    void Scratch(Vec2 localPoint);
    void OnScratchedFree();

    Ref<ScratcherView> parentView;
    std::int64_t reward = 0;
    int fieldIndex = 0, pixelsRevealed = 0;
    Ptr<Texture> scratchMask;

    Ref<Animator> statusAnimator;
    Ref<Image> scratcherImage;
    Ref<Label> rewardText, glowText;
    float revealThreshold = 0.3f, liningThreshold = 0.7f, completeThreshold = 0.5f;

    FIELDS(ScratcherFieldView, BaseViewComponent, statusAnimator, scratcherImage, rewardText, glowText, revealThreshold, liningThreshold,
           completeThreshold)
};

}
