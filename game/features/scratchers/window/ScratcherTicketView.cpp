#include "game/features/scratchers/window/ScratcherTicketView.h"

#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/features/scratchers/ScratchersSettings.h"
#include "game/features/scratchers/window/ScratcherView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ScratcherTicketView)
COMPONENT(TicketFaceView)
COMPONENT(ScratcherVFXView)

void ScratcherTicketView::OnPointerDown(const PointerEvent& event) {
    if (!ownerScratcherView->IsScratchingEnabled()) return;
    lastPointerPosition = event.position;
    lastDelta = {};
    GameEngine::AddOnUpdateListener({this, &ScratcherTicketView::OnPointerDownFrameUpdate});
}

void ScratcherTicketView::OnPointerDownFrameUpdate() {
    constexpr float LoudestSpeed = 100; // the speed at which scratching is loudest, in pixels per frame
    constexpr float Step = 20;          // how far apart the points are at which a fast stroke is scratched, in canvas units
    const Vec2 position = Input::PointerPosition();
    const Vec2 delta = position - std::exchange(lastPointerPosition, position);
    const Vec2 speed = std::exchange(lastDelta, delta) + delta * 0.5f;
    GameEngine::AudioManager()->ChangeClipVolume(GameSettings<ScratchersSettings>().ScratchingSound(),
                                                 std::min(speed.Length() / LoudestSpeed, 1.f));
    const int steps = 1 + int(delta.Length() / (Step * Screen::Scale()));
    for (int i = 0; i < steps; ++i) ownerScratcherView->OnPointerDown(position - delta * (float(i) / float(steps)));
}

void ScratcherTicketView::OnPointerUp(const PointerEvent&) {
    GameEngine::RemoveOnUpdateListener({this, &ScratcherTicketView::OnPointerDownFrameUpdate});
    GameEngine::AudioManager()->ChangeClipVolume(GameSettings<ScratchersSettings>().ScratchingSound(), 0, 0.1f);
    ownerScratcherView->OnPointerUp();
}

void TicketFaceView::ShowFace(ScratcherTypeEnum type) {
    ImageExtension::LoadSprite(backgroundImage, Format("{0}Fill", type));
    ImageExtension::LoadSprite(borderImage, Format("{0}ThinBorder", type));
    ImageExtension::LoadSprite(emblemImage, Format("{0}ScratcherEmblem", type));
    backgroundImage->SetType(type == ScratcherTypeEnum::Diamond ? ImageType::Tiled : ImageType::Simple);
}

}
