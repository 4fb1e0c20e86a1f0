#include "game/machines/cash/buckets/BucketWidgets.h"

#include "engine/core/values/Saturate.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Corvane {

COMPONENT(SpinsLeftTab)
COMPONENT(ValueBucket)
COMPONENT(GatheredSign)

void SpinsLeftTab::SetMarkers(int spins) {
    count = spins;
    for (int i = 0; i < markers.Count(); ++i) markers[i]->SetActive(i < spins);
}

bool SpinsLeftTab::Show(int spins) {
    SetMarkers(spins);
    if (std::exchange(isOut, spins > 0) == isOut) return false;
    slide.Kill();
    tab->SetActive(true);
    slide = Tween::MoveY(tab, isOut ? 0 : hiddenHeight, SlideSeconds).OnComplete({this, [this] { tab->SetActive(isOut); }});
    return true;
}

void SpinsLeftTab::ShowAtOnce(int spins) {
    SetMarkers(spins);
    isOut = spins > 0;
    slide.Kill();
    tab->SetActive(isOut);
    tab->SetLocalPosition({0, isOut ? 0 : hiddenHeight});
}

void SpinsLeftTab::CountDown() {
    if (isOut) SetMarkers(count - 1);
}

void ValueBucket::Open() { collectionText->OwnerSceneObject().SetActive(true); }

void ValueBucket::Add(std::int64_t coins) {
    bucketAnimator->SetBool("Enlarge", true);
    bucketAnimator->SetTrigger("Drop");
    amount = Saturate::Add(amount, coins);
    counter.Bind(collectionText);
    // Shows the full number while it counts, and then the short form.
    counter.CountTo(amount, 0.5f, {this, [this] {
                                       counter.Bind(collectionText, CountForm::Short);
                                       counter.Set(amount);
                                   }});
}

void ValueBucket::Tip() { bucketAnimator->SetTrigger("Tip"); }

void ValueBucket::Empty() {
    amount = 0;
    counter.Set(0);
    collectionText->OwnerSceneObject().SetActive(false);
    bucketAnimator->SetBool("Enlarge", false);
}

void GatheredSign::Show(std::int64_t coins) {
    if (coins > amount) signAnimator->SetTrigger("Grow");
    signAnimator->SetBool("IsVisible", coins > 0);
    amount = coins;
    counter.Bind(amountText, CountForm::Short);
    counter.CountTo(amount, 0.5f);
}

}
