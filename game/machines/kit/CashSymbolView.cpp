#include "game/machines/kit/CashSymbolView.h"

#include "game/slots/blocks/Values.h"

namespace Com::Velquor::Corvane {

COMPONENT(CashSymbolView)

namespace {
constexpr float EnlargedScale = 1.2f, GrowSeconds = 0.5f, ShrinkSeconds = 0.25f;
}

void CashSymbolView::SetValue(const std::string& text) { Values::Write(*valueText, text); }

void CashSymbolView::Hold() {
    Base::ToggleHighlight(true);
    ToggleEnlarged(true, {this, [this] { ToggleEnlarged(false); }});
    flash.Kill();
    flash = Sequence::New(this)
                .Append(Tween::Fade(glow, 1, GrowSeconds).Ease(Ease::InSine))
                .Append(Tween::Fade(glow, 0, ShrinkSeconds).Ease(Ease::OutSine));
}

void CashSymbolView::ToggleEnlarged(bool isEnlarged, Delegate<void()> done) {
    growth.Kill();
    growth = Tween::Scale(content, isEnlarged ? EnlargedScale : 1, isEnlarged ? GrowSeconds : ShrinkSeconds)
                 .Ease(isEnlarged ? Ease::InSine : Ease::OutSine)
                 .OnComplete(std::move(done));
}

void CashSymbolView::Empty() {
    Base::ToggleHighlight(false);
    SetValue("");
    ToggleEnlarged(false);
}

void CashSymbolView::OnReturnedToPool() {
    growth.Kill();
    flash.Kill();
    glow->SetAlpha(0);
    content->SetScale(1);
    Base::OnReturnedToPool();
}

}
