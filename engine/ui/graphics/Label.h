#pragma once
#include "engine/render/text/TextLayout.h"
#include "engine/render/text/TextStyle.h"
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

struct GlyphLayers;

// A text in a style. `Text` returns exactly what was set, and the text is laid out only when it is drawn or measured.
class Label : public Graphic {
public:
    // Sets the function that turns a template's "@Key" into a text. Without one, labels show the key.
    static void SetTranslator(Delegate<std::string(std::string_view key)> translator);
    // Raised when any label has computed its vertices anew. Listeners can then move these.
    static Listeners<Ref<Label>>& TextChanged();

    Label();
    ~Label() override;

    const std::string& Text();
    // The key of a text that the template gives as "@Key". Empty if there is none, or once the text has been looked up or replaced.
    const std::string& TextKey() const { return textKey; }
    void SetText(std::string_view value);

    const Ptr<TextStyle>& Style();
    void SetStyle(Ptr<TextStyle> value);
    // Sets the text style. Logs an error if `value` is another kind of material.
    void SetFontMaterial(const Ptr<Material>& value);
    // Replaces the colour of the style's innermost outline; a clear colour restores the style's own.
    void SetOutlineColor(Color value) { Change(outlineColor, value); }

    // The size at which the text is drawn, after it has shrunk to fit.
    float FontSize();
    // The size at which the text is drawn if it needn't shrink to fit.
    float MaxFontSize();
    void SetMaxFontSize(float value) { ChangeLayout(fontSize, value); }
    void SetShrinks(bool value) { ChangeLayout(shrink, value); }

    // Whether the text was changed and not laid out yet. It is laid out before the next picture is drawn, at the latest.
    bool HasPendingChanges() const;
    void SetHasPendingChanges(bool value);
    void Rebuild();
    // The layout of the text: its characters, lines and bounds. Call `SetDirty` after moving the vertices of characters.
    TextLayout& Geometry();
    // The id of the link at a screen point; empty when there is none.
    std::string LinkAt(Vec2 screenPoint);

    Vec2 PreferredSize(float width = 0) override;
    void Draw(DrawList& list) override;

protected:
    void OnEnable() override { SetHasPendingChanges(HasPendingChanges()); }
    void OnRectSizeChanged() override { SetHasPendingChanges(true); }
    void OnTemplateBuilt() override;

private:
    friend class LabelSystem;

    template <class T> void ChangeLayout(T& field, const T& value) {
        if (field == value) return;
        field = value;
        NoteNewContent();
    }
    void NoteNewContent();
    void ReadText();
    void FindGlyphs(float pixelSize);
    void DrawLetters(DrawList& list, int layer, Color tint);
    void DrawExtras(DrawList& list, Color tint);
    void DrawBars(DrawList& list, const TextCharacter& letter, float edge) const;
    Color StrokeColor(int outline, float opacity) const;

    TextLayout layout;
    Rect arrangedIn;
    List<const GlyphLayers*> glyphs; // one for each character
    int glyphGeneration = 0;
    float glyphPixelSize = 0;
    bool isRead = false, isPending = true, isQueued = false, isRebuilding = false;

    std::string text, textKey;
    Ptr<TextStyle> style;
    float fontSize = 0, minFontSize = 0;
    Color outlineColor{0, 0, 0, 0};
    TextAlign align = TextAlign::Center;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool wrap = false, shrink = true;

    FIELDS(Label, Graphic, text, textKey, style, fontSize, minFontSize, outlineColor, align, verticalAlign, wrap, shrink)
};

}
