#pragma once
#include "engine/ui/controls/Pointer.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

class ScratcherView;

// The card that the player scratches. While he presses it, it scratches in each frame, and the sound is louder the faster he moves.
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

// Shows a scratch card's background, frame and emblem.
class TicketFaceView : public BaseViewComponent {
protected:
    void ShowFace(ScratcherTypeEnum type);

private:
    Ref<Image> backgroundImage, borderImage, emblemImage;

    FIELDS(TicketFaceView, BaseViewComponent, backgroundImage, borderImage, emblemImage)
};

// The back of a scratch card. The window shows it first, and turns it over when the player goes on to scratch.
class ScratcherVFXView : public TicketFaceView {
public:
    void Populate(ScratcherTypeEnum type) { ShowFace(type); }

    FIELDS(ScratcherVFXView, TicketFaceView)
};

}
