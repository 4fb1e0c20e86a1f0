#pragma once
#include "game/features/clans/hub/ClansView.h"
#include "game/features/clans/logo/ClanLogo.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class ClanLogoView;

// A button that chooses a banner, a pattern or a symbol.
class ClansDesignButtonView : public BaseViewComponent {
public:
    void Populate(Ptr<ClanLogoVO> row, Delegate<void()> onClick);
    void SetSelected(bool isSelected) { selectedTransform->SetActive(isSelected); }
    const Ptr<ClanLogoVO>& ClanLogoVo() const { return part; }

private:
    Ptr<ClanLogoVO> part;

    Ref<Button> button;
    Ref<Image> iconImage;
    Ref<SceneObject> selectedTransform;

    FIELDS(ClansDesignButtonView, BaseViewComponent, button, iconImage, selectedTransform)
};

// A button that chooses a colour.
class ClansDesignSwatchView : public BaseViewComponent {
public:
    void Populate(Color color, Delegate<void()> onClick);
    void SetSelected(bool isSelected) { selectedTransform->SetActive(isSelected); }
    void SetInteractable(bool isInteractable) { button->SetInteractable(isInteractable); }
    Color GetColor() const { return shown; }

private:
    Color shown;

    Ref<Button> button;
    Ref<Image> colorImage;
    Ref<SceneObject> selectedTransform;

    FIELDS(ClansDesignSwatchView, BaseViewComponent, button, colorImage, selectedTransform)
};

// The logo designer: a grid of buttons for each part, a button for each colour, and a preview of the logo.
class ClansDesignView : public BaseViewComponent {
public:
    void Populate(Ref<ClansView> parentView);

private:
    using Slot = ClanLogo::ColorSlot;

    // For each colour slot, the button that opens the palette, and the image that shows the current colour.
    Dictionary<Slot, std::pair<Ref<Button>, Ref<Image>>> Pickers() const;
    void FillGrid(const Ref<SceneObject>& grid, ClanLogoPartEnum kind);
    void FillPalette();
    void OpenPalette(Slot slot);
    void OnColorClicked(Color color);
    void ChangeDesign(const ClanLogo& design);
    void ShowDesign();

    ClanLogo activeDesign;
    Slot activeColorSlot = Slot::None;
    List<Ref<ClansDesignButtonView>> designButtons;
    List<Ref<ClansDesignSwatchView>> designSwatches;

    Ref<SceneObject> bannerGrid, patternGrid, symbolGrid, colorGrid;
    Ref<Button> bannerColorPickerButton, patternColorPickerButton, symbolColorPickerButton, outlineColorPickerButton;
    Ref<Image> bannerColorPickerImage, patternColorPickerImage, symbolColorPickerImage, outlineColorPickerImage;
    Ref<Button> randomizeButton, doneButton, paletteBackdrop;
    Ref<BaseTooltip> colorTooltip;
    Ref<ClanLogoView> currentClanLogo;
    Ref<Animator> logoAnimator;
    Ptr<Template> buttonTemplate, swatchTemplate;

    FIELDS(ClansDesignView, BaseViewComponent, bannerGrid, patternGrid, symbolGrid, colorGrid, bannerColorPickerButton,
           patternColorPickerButton, symbolColorPickerButton, outlineColorPickerButton, bannerColorPickerImage, patternColorPickerImage,
           symbolColorPickerImage, outlineColorPickerImage, randomizeButton, doneButton, paletteBackdrop, colorTooltip, currentClanLogo,
           logoAnimator, buttonTemplate, swatchTemplate)
};

}
