#pragma once
#include "engine/animation/Tween.h"

namespace Com::Velquor {
class Component;
class Label;
}

namespace Com::Velquor::Pelmont {

// The label whose number TweenNumber counts up or down.
class TextWrapper {
public:
    TextWrapper(Ref<Label> label) : label(std::move(label)) {}

    const Ref<Label>& GetLabel() const { return label; }
    std::string Text() const;
    void SetText(std::string_view text) const;
    std::string SceneObjectName() const;

private:
    Ref<Label> label;
};

namespace TweenUtils {

using TweenUtilDelegate = Delegate<void()>;

// Rolls the number in a label up or down to exactly `endNumber`. The last four parameters are those of FormatWithCommas.
Tween TweenNumber(std::int64_t startNumber, std::int64_t endNumber, const TextWrapper& textfield, float duration = 1,
                  bool formatWithCommas = true, TweenUtilDelegate onComplete = {}, bool useTextShorts = false, bool pad = false,
                  int padAmount = 0, bool noRound = false);

// If a number is still counting up, shows its final value and returns true. Call this first when the player taps the button that ends a
// celebration. If it returns true, only his next tap ends the celebration.
bool FinishCount(const Tween& count, const Component& button);

}
}
