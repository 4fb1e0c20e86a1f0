/*
 * Lets the player design a clan's logo from a banner, a pattern, a symbol and their colours. The
 * view works on its own copy, `activeDesign`, and hands it to the hub as text only when the player
 * taps the done button; leaving in another way drops the changes. Taps on parts, colours and the
 * random button all go through `ChangeDesign`, which replaces the copy and has `ShowDesign` redraw
 * the controls from it.
 */
#include "game/features/clans/hub/founding/ClansDesignView.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/clans/logo/ClanLogoView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansDesignButtonView)
COMPONENT(ClansDesignSwatchView)
COMPONENT(ClansDesignView)

namespace {

const ClanHubTab designer(ClanViewEnum::CreateBanner, {.fill = PopulateInHub<ClansDesignView>});

}

void ClansDesignButtonView::Populate(Ptr<ClanLogoVO> row, Delegate<void()> onClick) {
    part = std::move(row);
    // Reads `part`, since `row` is empty after the move.
    OwnerSceneObject().SetName(part->Id);
    ImageExtension::LoadSprite(iconImage, part->ButtonAssetId);
    button->SetOnClick(std::move(onClick));
}

void ClansDesignSwatchView::Populate(Color color, Delegate<void()> onClick) {
    // Remembers the colour as well as showing it, because `OpenPalette` compares it with the
    // colours of the design.
    colorImage->SetColor(shown = color);
    button->SetOnClick(std::move(onClick));
}

// Must be called once per view, as the grids and the palette add their buttons to lists that
// aren't cleared.
void ClansDesignView::Populate(Ref<ClansView> parentView) {
    const std::string& pending = parentView->PendingBannerString;
    activeDesign = pending.empty() ? ClanLogo::CreateRandomLogo() : ClanLogo::Deserialize(pending);
    FillGrid(bannerGrid, ClanLogoPartEnum::Banner);
    FillGrid(patternGrid, ClanLogoPartEnum::Pattern);
    FillGrid(symbolGrid, ClanLogoPartEnum::Symbol);
    FillPalette();
    for (const auto& [slot, picker] : Pickers()) picker.first->SetOnClick({this, [this, slot] { OpenPalette(slot); }});
    randomizeButton->SetOnClick({this, [this] { ChangeDesign(ClanLogo::CreateRandomLogo()); }});
    doneButton->SetOnClick(
        {this, [this, parentView] { AudioUtils::PlayButtonSound(), parentView->OnBannerDesignDone(activeDesign.LogoString()); }});
    // Comes last, since it marks the buttons that were added above. It is called directly, because
    // `ChangeDesign` would play a sound and an animation on opening.
    ShowDesign();
}

// In each pair, the button opens the palette for its slot and the image shows the slot's current
// colour.
Dictionary<ClanLogo::ColorSlot, std::pair<Ref<Button>, Ref<Image>>> ClansDesignView::Pickers() const {
    return {{Slot::Banner, {bannerColorPickerButton, bannerColorPickerImage}},
            {Slot::Pattern, {patternColorPickerButton, patternColorPickerImage}},
            {Slot::Symbol, {symbolColorPickerButton, symbolColorPickerImage}},
            {Slot::Outline, {outlineColorPickerButton, outlineColorPickerImage}}};
}

void ClansDesignView::FillGrid(const Ref<SceneObject>& grid, ClanLogoPartEnum kind) {
    // The callback reads `activeDesign` when it is tapped, not now. So a new banner is put into
    // the latest design and the symbol chosen before it stays.
    for (const Ptr<ClanLogoVO>& row : ClanLogo::PartsOfKind(kind))
        designButtons.Add(buttonTemplate->Instantiate<ClansDesignButtonView>(grid))->Populate(row, {this, [this, row] {
                                                                                                        ChangeDesign(
                                                                                                            activeDesign.Apply(row));
                                                                                                    }});
}

// Adds a button for each colour to the palette, which stays open until the player has chosen a colour or taps beside it.
void ClansDesignView::FillPalette() {
    for (const std::string& text : GameSettings<ClansSettings>().ClansLogoColorsList()) {
        const Color color = StringExtensions::HexToColor(text);
        const auto swatch = designSwatches.Add(swatchTemplate->Instantiate<ClansDesignSwatchView>(colorGrid));
        // The swatch is already in the list, hence the minus one: the first is called "swatch0".
        swatch->OwnerSceneObject().SetName(Format("swatch{0}", designSwatches.Count() - 1));
        swatch->Populate(color, {this, [this, color] { OnColorClicked(color); }});
    }
    colorTooltip->Populate("", {}, false);
    paletteBackdrop->SetOnClick({this, [this] { colorTooltip->ToggleTooltip(false); }});
}

// Opens the palette in which the player chooses the colour for a part of the logo. A symbol and its outline can't have the same colour.
void ClansDesignView::OpenPalette(Slot slot) {
    AudioUtils::PlayButtonSound();
    // All slots share one palette, and a swatch knows only its colour, so `OnColorClicked` finds
    // the slot here.
    activeColorSlot = slot;
    const Slot rival = slot == Slot::Symbol ? Slot::Outline : slot == Slot::Outline ? Slot::Symbol : Slot::None;
    colorTooltip->ToggleTooltip(true);
    for (const Ref<ClansDesignSwatchView>& swatch : designSwatches) {
        swatch->SetSelected(swatch->GetColor() == activeDesign.ColorOf(slot));
        // For the symbol, the outline's colour is locked: if the outline is black, the black
        // swatch can't be tapped. Banner and pattern have no rival, so everything is open to them.
        // This is set again at each opening, because the swatches still carry the state of the
        // last slot.
        swatch->SetInteractable(rival == Slot::None || swatch->GetColor() != activeDesign.ColorOf(rival));
    }
}

void ClansDesignView::OnColorClicked(Color color) {
    colorTooltip->ToggleTooltip(false);
    ChangeDesign(activeDesign.Apply(color, activeColorSlot));
}

void ClansDesignView::ChangeDesign(const ClanLogo& design) {
    activeDesign = design;
    AudioUtils::PlayToggleSound();
    logoAnimator->SetTrigger("Change");
    ShowDesign();
}

void ClansDesignView::ShowDesign() {
    currentClanLogo->Populate(activeDesign);
    // Goes through all buttons, because a new part must also unmark the old one, and a random logo
    // can change every part at once.
    for (const Ref<ClansDesignButtonView>& button : designButtons) button->SetSelected(activeDesign.Has(button->ClanLogoVo()));
    for (const auto& [slot, picker] : Pickers()) picker.second->SetColor(activeDesign.ColorOf(slot));
}

}
