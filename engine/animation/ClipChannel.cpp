#include "engine/animation/ClipData.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"

namespace Com::Velquor {
namespace {

using Holder = ClipChannel::Holder;
using Mode = ClipChannel::Mode;
using S = SceneObject;
constexpr int Whole = ClipChannel::Whole;

template <class T, auto get, auto set> struct Number {
    static float Get(Object& holder) { return (static_cast<T&>(holder).*get)(); }
    static void Set(Object& holder, float value) { (static_cast<T&>(holder).*set)(value); }
};

template <class T, auto get, auto set, auto member> struct Member {
    static float Get(Object& holder) { return (static_cast<T&>(holder).*get)().*member; }
    static void Set(Object& holder, float value) {
        auto whole = (static_cast<T&>(holder).*get)();
        whole.*member = value;
        (static_cast<T&>(holder).*set)(whole);
    }
};

constexpr void (S::*SetScale)(Vec2) = &S::SetScale;
template <auto axis> using Scale = Member<S, &S::Scale, SetScale, axis>;
template <auto axis> using Position = Member<S, &S::AnchoredPosition, &S::SetAnchoredPosition, axis>;
template <auto axis> using Angle = Member<S, &S::LocalEulerAngles, &S::SetLocalEulerAngles, axis>;
template <auto axis> using Size = Member<S, &S::SizeDelta, &S::SetSizeDelta, axis>;
template <auto axis> using Pivot = Member<S, &S::Pivot, &S::SetPivot, axis>;
template <auto axis> using AnchorMin = Member<S, &S::AnchorMin, &S::SetAnchorMin, axis>;
template <auto axis> using AnchorMax = Member<S, &S::AnchorMax, &S::SetAnchorMax, axis>;
template <auto part> using Tint = Member<Graphic, &Graphic::GetColor, &Graphic::SetColor, part>;

template <class Access>
constexpr ClipChannel Row(const char* property, int component, Mode mode = Mode::Absolute, Holder holder = Holder::Object) {
    return {property, component, holder, mode, Access::Get, Access::Set};
}

constexpr auto X = &Vec2::x, Y = &Vec2::y;
constexpr ClipChannel Channels[] = {
    Row<Scale<X>>("scale", 0, Mode::Factor),
    Row<Scale<Y>>("scale", 1, Mode::Factor),
    Row<Scale<X>>("scaleX", Whole, Mode::Factor),
    Row<Scale<Y>>("scaleY", Whole, Mode::Factor),
    Row<Position<X>>("dx", Whole, Mode::Offset),
    Row<Position<Y>>("dy", Whole, Mode::Offset),
    Row<Position<X>>("x", Whole),
    Row<Position<Y>>("y", Whole),
    Row<Position<X>>("at", 0),
    Row<Position<Y>>("at", 1),
    Row<Angle<&Vec3::z>>("rotation", Whole),
    Row<Angle<&Vec3::x>>("rotationX", Whole),
    Row<Angle<&Vec3::y>>("rotationY", Whole),
    Row<Size<X>>("width", Whole),
    Row<Size<Y>>("height", Whole),
    Row<Size<X>>("size", 0),
    Row<Size<Y>>("size", 1),
    Row<Pivot<X>>("pivot", 0),
    Row<Pivot<Y>>("pivot", 1),
    Row<AnchorMin<X>>("anchorMin", 0),
    Row<AnchorMin<Y>>("anchorMin", 1),
    Row<AnchorMax<X>>("anchorMax", 0),
    Row<AnchorMax<Y>>("anchorMax", 1),
    Row<Number<CanvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha>>("alpha", Whole, Mode::Absolute, Holder::Group),
    Row<Tint<&Color::r>>("color", 0, Mode::Absolute, Holder::Graphic),
    Row<Tint<&Color::g>>("color", 1, Mode::Absolute, Holder::Graphic),
    Row<Tint<&Color::b>>("color", 2, Mode::Absolute, Holder::Graphic),
    Row<Tint<&Color::a>>("color", 3, Mode::Absolute, Holder::Graphic),
    Row<Number<Image, &Image::FillAmount, &Image::SetFillAmount>>("fill", Whole, Mode::Absolute, Holder::Image),
    Row<Number<S, &S::IsActive, &S::SetActive>>("active", Whole, Mode::Active),
    {"sprite", Whole, Holder::Image, Mode::Sprite},
    {"text", Whole, Holder::Label, Mode::Text},
    {"_", Whole, Holder::Material, Mode::Absolute},
};

}

List<const ClipChannel*> ClipChannel::Of(std::string_view property) {
    if (property.starts_with('_')) property = "_";
    List<const ClipChannel*> found;
    for (const ClipChannel& channel : Channels)
        if (channel.property == property) found.Add(&channel);
    return found;
}

}
