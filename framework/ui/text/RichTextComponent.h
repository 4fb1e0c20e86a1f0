#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Pelmont {

// The base class of effects that change a label's letters. It must be on the label's object. While it is enabled, ON_TEXT_CHANGED is called
// whenever any label of the scene has laid out its letters anew. So an override must check whether `label` is the one that it follows.
class RichTextComponent : public BaseViewComponent {
public:
    bool IsValidComponent() override { return bool(TextMesh()); }

protected:
    void OnEnable() override;
    void OnDisable() override;
    virtual void ON_TEXT_CHANGED(Ref<Label> label) = 0;

    Ref<Label> TextMesh();

private:
    Ref<Label> textMesh;

    FIELDS(RichTextComponent, BaseViewComponent)
};

}
