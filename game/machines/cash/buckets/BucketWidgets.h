#pragma once
#include "engine/animation/Animator.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane {

// Hangs below its reel and says for how many more spins the values there stay. Without any it slides up behind the frame.
class SpinsLeftTab : public BaseViewComponent {
public:
    static constexpr float SlideSeconds = 1;

    // Answers whether the tab begins to slide.
    bool Show(int spins);
    void ShowAtOnce(int spins);
    // The spin that begins takes one off. The tab stays until the reply has the true count.
    void CountDown();

private:
    void SetMarkers(int spins);

    Tween slide;
    bool isOut = false;
    int count = 0;

    List<Ref<SceneObject>> markers;
    Ref<SceneObject> tab;
    // How far from its place it hides.
    float hiddenHeight = 48;

    FIELDS(SpinsLeftTab, BaseViewComponent, markers, tab, hiddenHeight)
};

// Gathers the values of its reel before they go to the win box.
class ValueBucket : public BaseViewComponent {
public:
    std::int64_t Amount() const { return amount; }
    // Opens the bucket for what is on its way.
    void Open();
    void Add(std::int64_t coins);
    // Tips the bucket, which is about to be emptied.
    void Tip();
    void Empty();

private:
    Counter counter;
    std::int64_t amount = 0;

    Ref<Label> collectionText;
    Ref<Animator> bucketAnimator;

    FIELDS(ValueBucket, BaseViewComponent, collectionText, bucketAnimator)
};

// Says what the free game will pay at its end. It comes with the first value, and goes when all has been paid.
class GatheredSign : public BaseViewComponent {
public:
    std::int64_t Amount() const { return amount; }
    void Show(std::int64_t coins);

private:
    Counter counter;
    std::int64_t amount = 0;

    Ref<Label> amountText;
    Ref<Animator> signAnimator;

    FIELDS(GatheredSign, BaseViewComponent, amountText, signAnimator)
};

}
