#include "engine/ui/graphics/Label.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/Log.h"
#include "engine/core/text/Markup.h"
#include "engine/platform/Screen.h"
#include "engine/render/DrawList.h"
#include "engine/render/Sprite.h"
#include "engine/render/text/GlyphAtlas.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Painter.h"

#include <algorithm>

namespace Com::Velquor {

// Rebuilds the labels that have changed, once the layout has given them their rectangles.
class LabelSystem final : public FrameSystem {
public:
    LabelSystem() : FrameSystem(FramePhase::Layout, 1000) {}

    void Step() override {
        // Rebuilding a label can call a listener that changes other labels and runs the layout, which calls this function again. That inner
        // call does nothing: the other labels are rebuilt in the next pass, or when they are drawn.
        if (std::exchange(isStepping, true)) return;
        std::swap(queue, due);
        for (const Ref<Label>& label : due) {
            if (label) label->isQueued = false;
            if (label && label->IsActiveAndEnabled()) label->Geometry();
        }
        due.Clear();
        isStepping = false;
    }
    void Reset() override { queue.Clear(); }
    void Restore() override {
        translator = {};
        textChanged.Clear();
    }

    List<Ref<Label>> queue, due;
    Delegate<std::string(std::string_view)> translator;
    Listeners<Ref<Label>> textChanged;
    bool isStepping = false;
};

namespace {

LabelSystem labels;

// Draws a part of the texture over a letter. `box` says where, in the same units as `letter.ink`. If the letter's corners have been moved,
// `box` is moved and bent with them.
void DrawOn(DrawList& list, const TextCharacter& letter, Texture* texture, const Rect& box, const Rect& uv) {
    const auto& [bottomLeft, topLeft, topRight, bottomRight] = letter.vertices;
    const Vec2 perInk{1 / letter.ink.Width(), 1 / letter.ink.Height()};
    const Rect part{(box.min - letter.ink.min) * perInk, (box.max - letter.ink.min) * perInk};
    if (bottomLeft.x == topLeft.x && topLeft.y == topRight.y && topRight.x == bottomRight.x && bottomRight.y == bottomLeft.y) {
        const Vec2 size = topRight - bottomLeft;
        return list.AddRect(texture, {bottomLeft + size * part.min, bottomLeft + size * part.max}, uv);
    }
    DrawList::Corner corners[4];
    for (int i = 0; i < 4; ++i) {
        const Vec2 place = part.Corners()[i];
        corners[i] = {Lerp(Lerp(bottomLeft, bottomRight, place.x), Lerp(topLeft, topRight, place.x), place.y), uv.Corners()[i]};
    }
    list.AddPolygon(texture, corners);
}

// Has other threads draw the letters of the text, so that they are there for the next picture.
void ExpectLetters(const TextLayout& layout, const Ptr<TextStyle>& style) {
    const float pixelSize = layout.fontSize * Screen::Scale();
    for (const TextCharacter& letter : layout.characters)
        if (letter.isVisible && letter.materialIndex == 0) GlyphAtlas::Get().Expect(style, pixelSize * letter.scale, letter.character);
}

Color FillOf(const TextCharacter& letter, Color tint) { return letter.hasColor ? letter.color.WithAlpha(letter.color.a * tint.a) : tint; }

}

COMPONENT(Label)
COMPONENT_KEY(Label, text)

void Label::SetTranslator(Delegate<std::string(std::string_view)> translator) { labels.translator = std::move(translator); }
Listeners<Ref<Label>>& Label::TextChanged() { return labels.textChanged; }

Label::Label() = default;
Label::~Label() = default;

void Label::OnTemplateBuilt() {
    if (text.size() > 1 && text.starts_with('@')) textKey = text.substr(1);
    else text = Markup(std::move(text));
}

const std::string& Label::Text() {
    if (!textKey.empty()) {
        const std::string key = std::exchange(textKey, {});
        text = labels.translator ? labels.translator(key) : key;
    }
    return text;
}

void Label::SetText(std::string_view value) {
    if (textKey.empty() && value == text) return;
    text = value;
    textKey.clear();
    NoteNewContent();
}

const Ptr<TextStyle>& Label::Style() {
    if (!style) style = TextStyle::Default();
    return style;
}

void Label::SetStyle(Ptr<TextStyle> value) { ChangeLayout(style, value); }

void Label::SetFontMaterial(const Ptr<Material>& value) {
    if (const Ptr<TextStyle> asStyle = Cast<TextStyle>(value); asStyle || !value) SetStyle(asStyle);
    else Log::Error("The material [" + value->Name() + "] for [" + OwnerSceneObject().Path() + "] is no text style");
}

float Label::FontSize() { return Geometry().fontSize; }
float Label::MaxFontSize() { return fontSize > 0 ? fontSize : Style()->size; }

void Label::NoteNewContent() {
    isRead = false;
    SetHasPendingChanges(true);
}

bool Label::HasPendingChanges() const { return isPending || arrangedIn != OwnerSceneObject().LocalRect(); }

void Label::SetHasPendingChanges(bool value) {
    isPending = value;
    if (!value) return;
    SetDirty();
    if (!std::exchange(isQueued, true)) labels.queue.Add(this);
}

void Label::ReadText() {
    if (!std::exchange(isRead, true)) layout.Read(Text(), *Style()), glyphGeneration = 0;
}

void Label::Rebuild() {
    ReadText();
    arrangedIn = OwnerSceneObject().LocalRect();
    layout.Arrange(*Style(), {arrangedIn, MaxFontSize(), shrink ? minFontSize : MaxFontSize(), align, verticalAlign, wrap});
    isPending = false;
    SetDirty();
    if (Painter::SkipsPicture()) ExpectLetters(layout, style);
    // A listener may cause another rebuild of this label, for which the listeners aren't called again.
    if (std::exchange(isRebuilding, true)) return;
    labels.textChanged(this);
    isRebuilding = false;
}

TextLayout& Label::Geometry() {
    if (HasPendingChanges() || !isRead) Rebuild();
    return layout;
}

Vec2 Label::PreferredSize(float width) {
    ReadText();
    return layout.Measure(*Style(), MaxFontSize(), wrap ? width : 0);
}

std::string Label::LinkAt(Vec2 screenPoint) {
    const Vec2 point = Camera::ScreenToLocalPoint(OwnerSceneObject(), screenPoint);
    for (const TextCharacter& letter : Geometry().characters) {
        const Rect& line = layout.lines[letter.line].extents;
        const Rect cell{{letter.pen, line.min.y}, {letter.pen + letter.advance * layout.fontSize, line.max.y}};
        if (letter.link >= 0 && cell.Contains(point)) return layout.links[letter.link];
    }
    return {};
}

void Label::Draw(DrawList& list) {
    if (Geometry().characters.IsEmpty()) return;
    // Draws nothing if no letter can be seen.
    const Vec2 reach{2 * layout.fontSize, 2 * layout.fontSize};
    const auto mayShow = [&](const TextCharacter& letter) {
        return list.MayShow({letter.vertices[0] - reach * letter.scale, letter.vertices[0] + reach * letter.scale});
    };
    if (std::ranges::none_of(layout.characters, mayShow)) return;
    FindGlyphs(layout.fontSize * list.PixelScale());

    const Color tint = list.Tint();
    for (int i = style->outlines.Count() - 1; i >= 0; --i) {
        list.SetTint(StrokeColor(i, tint.a));
        DrawLetters(list, 1 + i, tint);
    }
    list.SetTint(tint);
    DrawLetters(list, 0, tint);
    if (layout.hasExtras) DrawExtras(list, tint);
}

void Label::FindGlyphs(float pixelSize) {
    GlyphAtlas& atlas = GlyphAtlas::Get();
    if (glyphGeneration == atlas.Generation() && glyphPixelSize == pixelSize) return;
    glyphGeneration = atlas.Generation(), glyphPixelSize = pixelSize;
    glyphs.Clear();
    glyphs.Reserve(layout.characters.Count());
    for (const TextCharacter& letter : layout.characters)
        glyphs.Add(letter.isVisible && letter.materialIndex == 0 ? &atlas.Find(*style, pixelSize * letter.scale, letter.character)
                                                                 : nullptr);
}

void Label::DrawLetters(DrawList& list, int layer, Color tint) {
    for (int i = 0; i < glyphs.Count(); ++i) {
        if (!glyphs[i]) continue;
        const GlyphLayer& glyph = (*glyphs[i])[layer];
        if (layer == 0 && layout.hasExtras) list.SetTint(FillOf(layout.characters[i], tint));
        if (glyph.page) DrawOn(list, layout.characters[i], glyph.page, glyph.box, glyph.uv);
    }
}

void Label::DrawExtras(DrawList& list, Color tint) {
    // Lines under and through a text get an edge in the outline's colour. Else a line through white letters could not be seen.
    if (!style->outlines.IsEmpty()) {
        list.SetTint(StrokeColor(0, tint.a));
        for (const TextCharacter& letter : layout.characters) DrawBars(list, letter, 0.035f);
    }
    for (const TextCharacter& letter : layout.characters) {
        list.SetTint(FillOf(letter, tint) * style->FillAt(0.5f));
        DrawBars(list, letter, 0);
        if (letter.materialIndex == 0) continue;
        Sprite& sprite = *layout.sprites[letter.materialIndex - 1];
        list.SetTint(Color::White().WithAlpha(tint.a));
        if (Texture* texture = sprite.GetTexture()) DrawOn(list, letter, texture, DrawList::BoxOf(sprite, letter.ink), sprite.UV());
    }
}

void Label::DrawBars(DrawList& list, const TextCharacter& letter, float edge) const {
    const auto drawBar = [&](float height) {
        const Vec2 foot{letter.pen, letter.baseline}, low{-edge, height - edge}, high{letter.advance + edge, height + 0.07f + edge};
        list.AddRect(nullptr, {foot + low * layout.fontSize, foot + high * layout.fontSize}, DrawList::WholeTexture);
    };
    if (letter.isStruck) drawBar(style->font->CapHeight() * 0.45f);
    if (letter.isUnderlined) drawBar(-0.15f);
}

Color Label::StrokeColor(int outline, float opacity) const {
    const Color stroke = outline == 0 && outlineColor.a > 0 ? outlineColor : style->outlines[outline].color;
    return stroke.WithAlpha(stroke.a * opacity);
}

}
