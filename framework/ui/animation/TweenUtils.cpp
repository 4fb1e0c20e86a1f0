#include "framework/ui/animation/TweenUtils.h"
#include "engine/core/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor::Pelmont {

std::string TextWrapper::Text() const { return label->Text(); }
void TextWrapper::SetText(std::string_view text) const { label->SetText(text); }
std::string TextWrapper::SceneObjectName() const { return label->OwnerSceneObject().Name(); }

Tween TweenUtils::TweenNumber(std::int64_t startNumber, std::int64_t endNumber, const TextWrapper& textfield, float duration,
                              bool formatWithCommas, TweenUtilDelegate onComplete, bool useTextShorts, bool pad, int padAmount,
                              bool noRound) {
    const CountForm form = !formatWithCommas ? CountForm::Plain : useTextShorts ? CountForm::Short : CountForm::Separators;
    Label* label = textfield.GetLabel().Get();
    if (!label) return {};
    auto show = [label, style = CountStyle{form, pad, padAmount, noRound}, text = std::string()](std::int64_t value) mutable {
        text.clear();
        AppendCount(text, value, style);
        label->SetText(text);
    };
    return Tween::Count(startNumber, endNumber, duration, {label, std::move(show)}).OnComplete(std::move(onComplete));
}

bool TweenUtils::FinishCount(const Tween& count, const Component& button) {
    if (!count.IsActive()) return false;
    count.Complete();
    Taps::Renew(button.OwnerSceneObject());
    return true;
}

}
