#pragma once

#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane {

// A prize that looks as if it were still growing: it starts a little short and gains a few coins every frame.
class SimpleTickerView : public BaseViewComponent {
public:
    static constexpr std::int64_t CoinsPerFrame = 11;

    void Populate(std::int64_t amount, float multiplier = 1, std::int64_t buffer = 10000);

protected:
    void OnComponentReady() override;

private:
    void OnFrameUpdate();

    Counter counter;
    std::int64_t current = 0, target = 0;

    Ref<Label> progressiveValueText;
    bool useShortText = false;

    FIELDS(SimpleTickerView, BaseViewComponent, progressiveValueText, useShortText)
};

}
