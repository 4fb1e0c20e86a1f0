#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "framework/ui/buttons/BaseButtonsGroup.h"
#include "framework/ui/progress/BaseProgressBar.h"

namespace Com::Velquor::Pelmont {

// Makes the widgets in the gallery work, which have no feature behind them: the slider fills the bars, and the tabs and the toggle button
// switch.
class WidgetGallery : public BaseViewComponent {
    void OnComponentReady() override {
        tabs->SetToggleRequestListener({this, [] {}});
        sound->Button()->OnClick().Add({this, [this] { sound->Toggle(isSoundOn = !isSoundOn); }});
        volume->OnValueChanged().Add({this, &WidgetGallery::FillBars});
        FillBars(volume->Value());
    }

    void FillBars(float share) {
        for (const Ref<BaseProgressBar>& bar : OwnerSceneObject().GetAllInChildren<BaseProgressBar>()) bar->SetProgress(share);
    }

    bool isSoundOn = false;

    Ref<BaseButtonsGroup> tabs;
    Ref<ToggleButton> sound;
    Ref<Slider> volume;

    FIELDS(WidgetGallery, BaseViewComponent, tabs, sound, volume)
};

COMPONENT(WidgetGallery)

}
