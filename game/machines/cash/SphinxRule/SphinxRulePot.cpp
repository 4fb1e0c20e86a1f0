#include "game/machines/cash/SphinxRule/SphinxRulePot.h"

namespace Com::Velquor::Corvane::SphinxRule {

COMPONENT(SphinxRulePotView)

void SphinxRulePotView::Show(int stars, std::int64_t bet) {
    const int opened = marks.Count([=](int mark) { return mark <= stars; });
    pot = std::min(opened, marks.Count() - 1);
    const int before = pot > 0 ? marks[pot - 1] : 0;
    wanted = marks[pot] - before;
    filled = std::min(stars - before, wanted);
    coins = Saturate::Multiply(bet, pays.At(pot));

    for (int i = 0; i < pots.Count(); ++i) pots[i]->SetActive(i == pot);
    for (int i = 0; i < places.Count(); ++i) {
        places[i]->OwnerSceneObject().SetActive(i < wanted);
        places[i]->SetBool("IsLit", i < filled);
    }
    titleText->SetText(GetLocalizedString(IsFull() ? "SphinxRuleAllOpen" : IsLast() ? "SphinxRuleLastPot" : "SphinxRuleNextPot"));
    prizeText->SetText(IsFull() ? "" : FormatCount(coins));
    front->SetLocalPosition({});
    front->SetScale(1);
    animator->SetBool("IsNear", WantsOneStar());
    animator->SetTrigger("Appear");
}

void SphinxRulePotView::TakeStar() {
    places.At(filled++)->SetBool("IsLit", true);
    animator->SetBool("IsNear", WantsOneStar());
    animator->SetTrigger("Take");
}

Routine SphinxRulePotView::ComeForward(Vec2 place) {
    const float seconds = IsLast() ? 0.8f : 0.4f;
    animator->SetTrigger("Rise");
    Tween::MoveWorld(front, place, seconds).Ease(Ease::InOutCubic);
    Tween::Scale(front, 1.2f + 0.08f * float(pot), seconds).Ease(Ease::OutBack);
    co_await Seconds{seconds};
    if (!IsLast()) co_return;
    animator->SetTrigger("Tremble");
    co_await Seconds{1.2};
}

Routine SphinxRulePotView::Open(bool isCounted) {
    animator->SetTrigger(IsLast() ? "OpenLast" : "Open");
    won.Clear();
    if (isCounted) won.CountTo(coins, 0.3f);
    co_await Seconds{IsLast() ? 2 : 0.8};
}

Routine SphinxRulePotView::Pour() {
    animator->SetTrigger("Pour");
    stream->Play();
    co_await Seconds{PourSeconds()};
    stream->Stop();
    co_await Seconds{0.4};
}

}
