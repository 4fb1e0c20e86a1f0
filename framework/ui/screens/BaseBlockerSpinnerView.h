#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Pelmont {

// The wait indicator, which keeps every press from the screens below it.
class BaseBlockerSpinnerView : public BaseViewComponent {
public:
    void SetSpinnerText(std::string_view text);
    void Destroy() override;

private:
    void OnEnable() override;
    void OnDisable() override;
    Routine TellOfSlowLine();

    Running patience;
    Ptr<Object> next; // keeps the picture of the last window until the next one shows (see `Afterimage::AwaitNext`)
    Ref<Label> spinnerText;

    FIELDS(BaseBlockerSpinnerView, BaseViewComponent, spinnerText)
};

}
