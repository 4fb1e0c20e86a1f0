#pragma once
#include "engine/animation/Animator.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane {

// The tab below a reel that shows for how many more spins the reel's money stays. With 0 it slides up behind the frame.
class SpinsLeftTab : public BaseViewComponent {
public:
    static constexpr float SlideSeconds = 1;

    // Shows how many spins are left. Returns whether the tab begins to slide in or out.
    bool Show(int spins);
    void ShowAtOnce(int spins);
    // Shows one spin less, as a spin starts. Even if none is left, the tab stays until `Show` is called with the number in the reply.
    void CountDown();

private:
    void SetMarkers(int spins);

    Tween slide;
    bool isOut = false;
    int count = 0;

    List<Ref<SceneObject>> markers;
    Ref<SceneObject> tab;
    // How far the tab is moved up while it is hidden.
    float hiddenHeight = 48;

    FIELDS(SpinsLeftTab, BaseViewComponent, markers, tab, hiddenHeight)
};

// The bucket below a reel, which gathers the reel's money before that goes to the win meter.
class ValueBucket : public BaseViewComponent {
public:
    std::int64_t Amount() const { return amount; }
    // Shows the label with the bucket's amount, which is hidden while the bucket is empty.
    void Open();
    void Add(std::int64_t coins);
    void Tip();
    void Empty();

private:
    Counter counter;
    std::int64_t amount = 0;

    Ref<Label> collectionText;
    Ref<Animator> bucketAnimator;

    FIELDS(ValueBucket, BaseViewComponent, collectionText, bucketAnimator)
};

// A sign that says how much money the free game will pay at its end. It is hidden while there is none.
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
