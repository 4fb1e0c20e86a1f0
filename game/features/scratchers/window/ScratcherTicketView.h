#pragma once
#include "engine/ui/controls/Pointer.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

class ScratcherView;

// The ticket under the finger: while it is held, it scratches once a frame and sounds as loud as the finger is fast.
class ScratcherTicketView : public BaseViewComponent, public IPressHandler {
public:
    void Populate(Ref<ScratcherView> window) { ownerScratcherView = std::move(window); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

private:
    void OnPointerDownFrameUpdate();

    Ref<ScratcherView> ownerScratcherView;
    Vec2 lastPointerPosition, lastDelta;

    FIELDS(ScratcherTicketView, BaseViewComponent)
};

// A view with a ticket's face, frame and emblem.
class TicketFaceView : public BaseViewComponent {
protected:
    void ShowFace(ScratcherTypeEnum type);

private:
    Ref<Image> backgroundImage, borderImage, emblemImage;

    FIELDS(TicketFaceView, BaseViewComponent, backgroundImage, borderImage, emblemImage)
};

// The ticket's back, which the intro shows.
class ScratcherVFXView : public TicketFaceView {
public:
    void Populate(ScratcherTypeEnum type) { ShowFace(type); }

    FIELDS(ScratcherVFXView, TicketFaceView)
};

}
