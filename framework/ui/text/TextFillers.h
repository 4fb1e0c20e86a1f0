#pragma once
#include "framework/ui/text/RichTextComponent.h"

namespace Com::Velquor::Pelmont {

// Shows a long text, such as the terms of use, in several labels. The text is cut wherever it matches `regex`, for instance at empty lines.
// The labels are copies of `firstTextField`, and their parent arranges them.
class LongTextMesh : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    const std::string& Text() const { return fullText; }
    // Shows another text. An empty one isn't shown: the labels keep the last text.
    void SetText(std::string_view value);
    const List<Ref<Label>>& TextFields() const { return splitTextFields; }

protected:
    void OnComponentReady() override;

private:
    void Rebuild();
    void RemoveCopies();

    std::string fullText;
    List<Ref<Label>> splitTextFields;

    Ref<Label> firstTextField;
    bool clearTextOnReady = false;
    std::string regex;

    FIELDS(LongTextMesh, BaseViewComponent, firstTextField, clearTextOnReady, regex)
};

// Shows the same text as the label `targetText`.
class RichTextMatch : public RichTextComponent {
protected:
    void OnEnable() override;
    void ON_TEXT_CHANGED(Ref<Label> label) override;

private:
    Ref<Label> targetText;

    FIELDS(RichTextMatch, RichTextComponent, targetText)
};

// Gives several labels the same font size: the largest at which the text of each of them fits.
class TextSizeMatch : public BaseViewComponent {
public:
    bool IsValidComponent() override { return !textList.IsEmpty(); }

protected:
    void OnEnable() override { UpdateScale(); }
    void OnUpdate() override;

private:
    void UpdateScale();

    float matchedSize = 0;

    List<Ref<Label>> textList;

    FIELDS(TextSizeMatch, BaseViewComponent, textList)
};

}
