#pragma once
#include "engine/render/Texture.h"
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

class Camera;

// The texture that a camera draws into. All components that name the same target share it, whether or not its camera exists yet.
class RenderTexture : public Object, public Texture {
public:
    static Ptr<RenderTexture> Load(std::string_view name);

    explicit RenderTexture(std::string name) : Texture(1, 1, std::move(name)) {}

    bool IsTarget() const override { return true; }

private:
    friend class Camera;
    friend class Painter;

    void FitTo(const SceneObject& stage);

    Ref<Camera> camera;
    std::uint64_t filmedFor = 0; // the number of the last frame for which it was drawn
    bool isStill = false;        // a picture taken once by `Painter::TakeStill`, without a camera
};

// Shows the scene to the player. With a target texture, it draws only its own object and all descendants, into that texture instead of onto
// the screen: once a frame at most, and only while a visible raw image shows the texture.
class Camera : public Visual {
public:
    Camera() : Visual(Role::Camera) {}

    const Ptr<RenderTexture>& TargetTexture() const { return target; }
    void SetTargetTexture(Ptr<RenderTexture> value);
    // Creates the target texture on the graphics device before it is first drawn to.
    void Prepare();

    // Where the point on the screen lies, measured from the object's pivot in its canvas units.
    static Vec2 ScreenToLocalPoint(const SceneObject& object, Vec2 screenPoint);
    static Vec2 ScreenCenterOf(const SceneObject& object);
    static bool ContainsScreenPoint(const SceneObject& object, Vec2 screenPoint);
    static bool IsAnyCornerVisible(const SceneObject& object);

protected:
    void OnEnable() override;

private:
    Ptr<RenderTexture> target;

    FIELDS(Camera, Visual, target)
};

}
