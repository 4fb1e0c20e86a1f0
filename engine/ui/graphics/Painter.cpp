#include "engine/ui/graphics/Painter.h"

#include "engine/core/FrameLoop.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/render/DrawList.h"
#include "engine/render/Renderer.h"
#include "engine/render/text/GlyphAtlas.h"
#include "engine/scene/SceneHooks.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/OutlineMask.h"

#include <algorithm>
#include <tuple>

namespace Com::Velquor {
namespace {

// How deep cameras may be nested: a camera may film a raw image that shows what another camera films.
constexpr int MaxFilmDepth = 3;
// If a frame makes more than `MuchToMake` components, no picture is drawn in it, as it takes long already. At most one picture in
// `FramesBetweenSkippedPictures` is left out in this way, so that all that moves still looks smooth.
constexpr int MuchToMake = 40, FramesBetweenSkippedPictures = 4;
constexpr int FramesAwake = 5 * 60 * Clock::FramesPerSecond, FramesOfASleepyPicture = 3;

// The graphics inside an object in drawing order, each with the fading, clipping and sorting that its ancestors give it.
class DrawOrder {
public:
    // Says which graphics lie on top of others: those with the higher `Layer`. `rootOrder` is the sorting order of the graphic's root
    // canvas, and `rootNumber` that canvas's place in the scene. `isNested` is set if the graphic, or a canvas between it and the root
    // canvas, has a sorting order of its own, which is `nestedOrder`.
    struct Layer {
        int rootOrder = 0, rootNumber = 0;
        bool isNested = false;
        int nestedOrder = 0;
        auto operator<=>(const Layer&) const = default;
    };
    struct Inherited {
        Layer layer;
        float alpha = 1;
        int clip = -1, outline = -1;
        Affine press; // how an ancestor that is pressed, such as a button, shrinks and lowers all that is in it
        bool hasCanvas = false, takesPointer = true, isTurnedAway = false;
    };
    struct Item {
        Graphic* graphic;
        int number;
        Inherited from;
    };

    // Lists the graphics below `top` in the order in which they are drawn. With `forPointer`, lists those that can be tapped: also
    // faded-out ones, but none that let taps through.
    void Collect(const SceneObject& top, bool forPointer, const SceneObject* skippedObject = nullptr) {
        items.clear();
        clips.clear();
        outlines.clear();
        start = &top, skipped = skippedObject, isForPointer = forPointer, rootCount = 0;
        Visit(top, {});
        const auto isBefore = [](const Item& a, const Item& b) {
            return std::tie(a.from.layer, a.number) < std::tie(b.from.layer, b.number);
        };
        if (!std::ranges::is_sorted(items, isBefore)) std::ranges::sort(items, isBefore);
    }
    // Lists the graphics that the pointer can hit. Does nothing if the scene hasn't changed since the last call, as one press calls this
    // several times.
    void CollectForPointer(const SceneObject* skippedObject) {
        if (pointerRevision == Scene::Revision() && skipped == skippedObject) return;
        pointerRevision = 0;
        Collect(Scene::Root(), true, skippedObject);
        pointerRevision = Scene::Revision();
    }

    const Rect* ClipOf(const Item& item) const {
        return item.from.clip >= 0 && item.graphic->IsMaskable() ? &clips[item.from.clip] : nullptr;
    }
    // A mask that clips graphics to a closed line of any shape. `toCanvas` transforms the mask's own coordinates to those in which
    // everything is drawn.
    struct Outline {
        const OutlineMask* mask;
        Affine toCanvas;
    };
    const Outline* OutlineOf(const Item& item) const {
        return item.from.outline >= 0 && item.graphic->IsMaskable() ? &outlines[item.from.outline] : nullptr;
    }

    std::vector<Item> items;

private:
    void Visit(const SceneObject& object, Inherited state) {
        if (const Vec3 angles = object.LocalEulerAngles(); angles.x != 0 || angles.y != 0)
            state.isTurnedAway ^= std::cos(angles.x * RadiansPerDegree) * std::cos(angles.y * RadiansPerDegree) < 0;

        const RectMask* mask = nullptr;
        float sinking = 0;
        for (Component* component : object.Components()) {
            if (!component->IsVisual()) continue;
            const Visual::Role role = static_cast<Visual*>(component)->GetRole();
            if (role == Visual::Role::Graphic) continue;
            if (role == Visual::Role::Camera && static_cast<Camera*>(component)->TargetTexture() && &object != start) return;
            if (role == Visual::Role::Canvas && !component->IsEnabled()) return;
            if (!component->IsEnabled()) continue;
            if (role == Visual::Role::Canvas) Enter(*static_cast<Canvas*>(component), state);
            if (role == Visual::Role::Mask) mask = static_cast<RectMask*>(component);
            if (role == Visual::Role::Group) {
                const auto& group = *static_cast<CanvasGroup*>(component);
                state.alpha *= group.Alpha();
                state.takesPointer &= group.BlocksRaycasts();
                if (isForPointer) continue;
                if (const float scale = group.DrawnScale(); scale != 1)
                    state.press = state.press * Affine{{scale, 0}, {0, scale}, object.LocalToCanvas().origin * (1 - scale)};
                sinking += group.DrawnSinking();
            }
        }
        if (state.alpha <= 0 && !isForPointer) return;

        for (Component* component : object.Components())
            if (component->IsVisual() && static_cast<Visual*>(component)->GetRole() == Visual::Role::Graphic && component->IsEnabled() &&
                !state.isTurnedAway)
                Add(*static_cast<Graphic*>(component), state);

        if (mask) {
            const Rect rect = object.LocalRect(), padded{rect.min + mask->Padding(), rect.max - mask->Padding()};
            const Affine toCanvas = state.press * object.LocalToCanvas();
            const Rect box = padded.IsEmpty() ? Rect() : toCanvas.Bounds(padded);
            clips.push_back(state.clip >= 0 ? box.Intersection(clips[state.clip]) : box);
            state.clip = int(clips.size()) - 1;
            if (const auto* outline = dynamic_cast<const OutlineMask*>(mask)) {
                outlines.push_back({outline, toCanvas});
                state.outline = int(outlines.size()) - 1;
            }
        }
        if (sinking != 0) state.press.origin += state.press.Direction(object.LocalToCanvas().Direction({0, -sinking}));
        for (const SceneObject* child : object.Children())
            if (child->IsActive() && child != skipped) Visit(*child, state);
    }

    void Enter(const Canvas& canvas, Inherited& state) {
        if (!std::exchange(state.hasCanvas, true)) state.layer = {canvas.SortingOrder(), ++rootCount};
        else if (canvas.OverridesSorting()) state.layer.isNested = true, state.layer.nestedOrder = canvas.SortingOrder();
    }

    void Add(Graphic& graphic, const Inherited& state) {
        if (isForPointer && !(state.takesPointer && graphic.IsRaycastTarget())) return;
        Layer& layer = items.emplace_back(Item{&graphic, int(items.size()), state}).from.layer;
        // A graphic outside all canvases is sorted like a canvas with the order 0: it lies above earlier canvases of that order, and below
        // later ones.
        if (!state.hasCanvas) layer.rootNumber = rootCount, layer.isNested = rootCount > 0, layer.nestedOrder = INT32_MAX;
        if (graphic.SortingOrder()) layer.isNested = true, layer.nestedOrder = *graphic.SortingOrder();
    }

    std::vector<Rect> clips;
    std::vector<Outline> outlines;
    const SceneObject *start = nullptr, *skipped = nullptr;
    std::uint64_t pointerRevision = 0;
    bool isForPointer = false;
    int rootCount = 0;
};

struct Painting final : FrameSystem {
    Painting() : FrameSystem(FramePhase::Draw) {}

    void Step() override {
        const bool skipsPicture = SkipsPicture();
        enlistedCount = SceneHooks::EnlistedCount();
        if (skipsPicture || Input::IsPointerDown()) awakeFrame = Clock::Frame();
        if (!Renderer::Current() || isOnDemand) return;
        if (skipsPicture) skippedFrame = Clock::Frame();
        else if (IsOutOfDate() && !KeepsPicture()) Painter::Paint();
        GlyphAtlas::Get().DrawAhead();
    }
    bool IsOutOfDate() const { return Scene::Revision() != paintedRevision || Renderer::Current()->Serial() != rendererSerial; }
    bool SkipsPicture() const {
        return Renderer::Current() && !isOnDemand && SceneHooks::EnlistedCount() - enlistedCount > MuchToMake &&
               Clock::Frame() >= skippedFrame + FramesBetweenSkippedPictures;
    }
    bool KeepsPicture() const {
        return Clock::Frame() - awakeFrame > FramesAwake && Clock::Frame() - paintedFrame < FramesOfASleepyPicture;
    }
    void Restore() override {
        isOnDemand = false;
        awakeFrame = Clock::Frame();
    }

    DrawOrder drawOrder, pointerOrder;
    DrawList lists[1 + MaxFilmDepth];
    std::uint64_t paintedRevision = 0, pictureNumber = 0;
    std::int64_t paintedFrame = -Clock::FramesPerSecond;
    Vec2 paintedSize;
    int rendererSerial = 0;
    bool isOnDemand = false;
    std::int64_t enlistedCount = 0, skippedFrame = -FramesBetweenSkippedPictures, awakeFrame = 0;
} painting;

// The transform from `rect`, with y up, to a target of `pixels`, with y down.
Affine ViewOf(const Rect& rect, Vec2 pixels) {
    const Vec2 scale{pixels.x / rect.Width(), -pixels.y / rect.Height()};
    return {{scale.x, 0}, {0, scale.y}, {-rect.min.x * scale.x, -rect.max.y * scale.y}};
}

// The number in a material that moves a band of light across the graphic. The band starts at 6 (`PannerStart`), and is gone at 0.
constexpr const char* Panner = "_Panner";
constexpr float PannerStart = 6;

// Draws a slanted band of light on the graphic, which crosses it as `share` goes from 0 to 1. The band is the graphic itself, drawn again
// as added light: first in a broad, faint strip, then in a narrow, bright one.
void DrawLightBand(DrawList& list, Graphic& graphic, const Affine& toCanvas, const Rect* clip, Color color, float share) {
    const Rect rect = graphic.OwnerSceneObject().LocalRect();
    const float height = rect.Height(), slant = height / 2;
    for (const auto& [breadth, brightness] : {std::pair{0.3f, 0.45f}, {0.12f, 0.8f}}) {
        const float half = breadth * rect.Width() / 2, way = rect.Width() + 2 * (half + slant);
        const Vec2 middle{rect.min.x - half - slant + share * way, rect.Center().y};
        // The band is twice as high as the rectangle, as parts of the graphic may lie outside it.
        const Vec2 up{slant * 2, height}, across{half, 0};
        const Vec2 corners[] = {middle - up - across, middle - up + across, middle + up + across, middle + up - across};
        const DrawList::Triangle band[] = {{corners[0], corners[1], corners[2]}, {corners[0], corners[2], corners[3]}};
        list.BeginGraphic(toCanvas, clip, color.WithAlpha(color.a * brightness), true);
        list.CutTo(band, toCanvas);
        Guarded([&] { graphic.Draw(list); });
    }
}

void Fill(DrawList& list, const SceneObject& top, Vec2 pixels, const Affine& view) {
    DrawOrder& order = painting.drawOrder;
    order.Collect(top, false);
    list.Begin(int(pixels.x), int(pixels.y), view);
    for (const DrawOrder::Item& item : order.items) {
        static constexpr Material::Effects plain;
        Graphic& graphic = *item.graphic;
        const Material::Effects& effects = graphic.GetMaterial() ? graphic.GetMaterial()->GetEffects() : plain;
        const Color color = graphic.GetColor().WithAlpha(graphic.Alpha() * item.from.alpha * effects.opacity);
        const Rect* clip = order.ClipOf(item);
        if (!(color.a > 0) || (clip && clip->IsEmpty())) continue;
        const Affine toCanvas = item.from.press * graphic.OwnerSceneObject().LocalToCanvas();
        list.BeginGraphic(toCanvas, clip, color, graphic.IsAdditive() || effects.isAdditive);
        const DrawOrder::Outline* outline = order.OutlineOf(item);
        if (outline) list.CutTo(outline->mask->Triangles(), outline->toCanvas);
        if (effects.bulges) list.Bulge(effects.bulgeArea, effects.bulge);
        else Guarded([&] { graphic.Draw(list); });
        const float panner = graphic.GetMaterial() ? graphic.GetMaterial()->GetFloat(Panner) : 0;
        if (panner > 0 && panner < PannerStart && !outline) DrawLightBand(list, graphic, toCanvas, clip, color, 1 - panner / PannerStart);
    }
    list.End();
}

// Calls `visit` for each graphic at the point, topmost first, until it returns false.
void VisitGraphicsAt(Vec2 screenPoint, const SceneObject* skipped, auto visit) {
    if (!Rect{{}, Screen::Size()}.Contains(screenPoint))
        return; // outside the game's picture nothing can be pressed, as objects that wait there to slide in can't be seen
    DrawOrder& order = painting.pointerOrder;
    order.CollectForPointer(skipped);
    const Vec2 point = Screen::ToWorld(screenPoint) * CanvasUnitsPerWorldUnit;
    for (auto item = order.items.rbegin(); item != order.items.rend(); ++item) {
        const Rect* clip = order.ClipOf(*item);
        if (clip && (clip->IsEmpty() || !clip->Contains(point))) continue;
        const DrawOrder::Outline* outline = order.OutlineOf(*item);
        if (outline && !outline->mask->Contains(outline->toCanvas.Inverse() * point)) continue;
        if (Camera::ContainsScreenPoint(item->graphic->OwnerSceneObject(), screenPoint) && !visit(item->graphic)) return;
    }
}

}

List<Ref<Graphic>> Painter::GraphicsAt(Vec2 screenPoint, const SceneObject* skipped) {
    List<Ref<Graphic>> all;
    VisitGraphicsAt(screenPoint, skipped, [&](Graphic* graphic) { return all.Add(graphic), true; });
    return all;
}

Ref<Graphic> Painter::TopGraphicAt(Vec2 screenPoint, const SceneObject* skipped) {
    Ref<Graphic> top;
    VisitGraphicsAt(screenPoint, skipped, [&](Graphic* graphic) { return top = graphic, false; });
    return top;
}

void Painter::Paint() {
    Renderer* renderer = Renderer::Current();
    if (!renderer) return;
    painting.paintedRevision = Scene::Revision();
    painting.rendererSerial = renderer->Serial();
    painting.paintedFrame = Clock::Frame();
    painting.paintedSize = Screen::Size();
    ++painting.pictureNumber;
    GlyphAtlas::Get().Tidy();
    const Vec2 half = Screen::ReferenceSize() / 2;
    Fill(painting.lists[0], Scene::Root(), Screen::Size(), ViewOf({-half, half}, Screen::Size()));
    FilmTargetsOf(painting.lists[0], 1);
    renderer->Draw(painting.lists[0]);
}

void Painter::FilmTargetsOf(const DrawList& shown, int depth) {
    for (const DrawList::Batch& batch : shown.Batches()) {
        if (!batch.texture || !batch.texture->IsTarget()) continue;
        auto& target = static_cast<RenderTexture&>(*batch.texture);
        if (target.isStill) continue;
        if (std::exchange(target.filmedFor, painting.pictureNumber) == painting.pictureNumber) continue;
        const Camera* camera = target.camera.Get();
        const SceneObject* stage = camera && camera->IsActiveAndEnabled() ? &camera->OwnerSceneObject() : nullptr;
        DrawList& list = painting.lists[depth];
        if (stage && !stage->IsBeingDestroyed() && !stage->LocalRect().IsEmpty()) {
            target.FitTo(*stage);
            const Vec2 pixels{float(target.Width()), float(target.Height())};
            Fill(list, *stage, pixels, ViewOf(stage->LocalRect(), pixels) * stage->LocalToCanvas().Inverse());
            if (depth < MaxFilmDepth) FilmTargetsOf(list, depth + 1);
        } else {
            list.Begin(1, 1, {});
        }
        Renderer::Current()->Draw(list, &target);
    }
}

Ptr<Texture> Painter::TakeStill() {
    Renderer* renderer = Renderer::Current();
    if (!renderer || (painting.isOnDemand && Clock::Frame() - painting.paintedFrame >= Clock::FramesPerSecond)) return {};
    const Ptr<RenderTexture> still = Create<RenderTexture>("still");
    still->isStill = true;
    still->Resize(Screen::Width(), Screen::Height());
    // Uses the shapes of the last picture if they are still up to date. Makes new ones if the screen's size or the textures have changed,
    // or if pictures aren't drawn in every frame (`SetOnDemand`).
    const bool isOnScreen = !painting.isOnDemand && painting.paintedSize == Screen::Size() && renderer->CanDraw(painting.lists[0]);
    DrawList& list = painting.lists[isOnScreen ? 0 : 1];
    const Vec2 half = Screen::ReferenceSize() / 2;
    if (!isOnScreen) Fill(list, Scene::Root(), Screen::Size(), ViewOf({-half, half}, Screen::Size()));
    renderer->Draw(list, still.Get());
    return still;
}

bool Painter::SkipsPicture() { return painting.SkipsPicture(); }

void Painter::StayAwake() { painting.awakeFrame = Clock::Frame(); }

void Painter::SetOnDemand(bool isOnDemand) { painting.isOnDemand = isOnDemand; }

const DrawList& Painter::LastDrawList() { return painting.lists[0]; }

Picture Painter::TakePicture() {
    if (!Renderer::Current()) return {};
    FrameLoop::Run(FramePhase::Layout);
    Paint();
    return Renderer::Current()->Read();
}

bool Painter::SavePicture(const std::string& pngPath) { return TakePicture().SavePng(pngPath); }

}
