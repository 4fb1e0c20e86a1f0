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

// Shows the terms of service. If the player accepts them, the game goes on; if he declines, it restarts.
class TermsModalPopupView : public BaseViewComponent, public IPressHandler {
public:
    static constexpr int MAX_RETRY_COUNT = 3;

    // `whenAccepted` is called when the server has stored that the player has accepted.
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
