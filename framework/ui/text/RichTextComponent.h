#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Pelmont {

// The base of effects on the label of the same object. While it is enabled, ON_TEXT_CHANGED is called for each label that was rebuilt.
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
