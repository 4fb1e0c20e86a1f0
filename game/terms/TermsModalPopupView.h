#pragma once
#include "engine/ui/controls/Pointer.h"
#include "framework/ui/terms/TermsRecords.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class ScrollView;
}

namespace Com::Velquor::Pelmont {
class LongTextMesh;
}

namespace Com::Velquor::Corvane {

// The terms of service, which the player accepts to play on; declining restarts the game.
class TermsModalPopupView : public BaseViewComponent, public IPressHandler {
public:
    static constexpr int MAX_RETRY_COUNT = 3;

    // `whenAccepted` comes once the backend has recorded the acceptance.
    void Populate(Ptr<TermsConfig> terms, Delegate<void()> whenAccepted = {});
    void OnPointerClick(const PointerEvent& event) override;

private:
    static bool RequireScrollToBottom();
    Routine GetURL();
    void OnScrollRectChanged(Vec2 position);
    void OnAgreeClicked();
    Routine Agree();
    void OnCancelClicked();
    void DispatchClickAnalytics(bool accepted) const;

    Ptr<TermsConfig> config;
    Delegate<void()> onClose;

    Ref<LongTextMesh> termsText;
    Ref<Button> agreeButton, cancelButton;
    Ref<ScrollView> scrollRect;
    List<Ref<SceneObject>> visibleOnFirstView, visibleOnRepeatedViews;

    OPTIONAL(visibleOnFirstView, visibleOnRepeatedViews)
    FIELDS(TermsModalPopupView, BaseViewComponent, termsText, agreeButton, cancelButton, scrollRect, visibleOnFirstView,
           visibleOnRepeatedViews)
};

}
