#pragma once
#include "game/features/holiday/windows/BaseHolidayEventPopup.h"
#include "game/features/holiday/windows/LootboxCatalogItemView.h"

namespace Com::Velquor::Corvane {

// The window of an event with three boxes. The player chooses one, opens it with a key, and claims its contents. While a box opens, nothing
// else can be pressed.
class LootboxHolidayEventPopup : public BaseHolidayEventPopup {
public:
    // A parameter with which the window can be opened: the box that is selected at first, as a `HolidayRewardType`.
    static constexpr const char* AUTO_SELECT_LOOTBOX = "AUTO_SELECT_LOOTBOX";

    bool HandlesAwardAction() const override { return true; }
    void OnPurchaseSuccess(const HolidayAward& award) override;
    Latch::Hold BeginClaim() override { return opening.Take(); }

private:
    void Fill(const JsonValue& additionalParams) override;
    void Lock() override;
    void OnComponentDestroyed() override;

    void OnInfoClicked();
    void OnOpenLootbox();
    void OnOpeningOver();
    void OnClaimLootbox();

    // The view of the box of that type. Null if the type isn't a box.
    Ref<LootboxCatalogItemView> ViewOf(HolidayRewardType type) const;
    void Select(HolidayRewardType type);
    Ref<SceneObject> HelpText() const;
    void ToggleClaimMode(bool isClaiming);

    HolidayRewardType selectedItem = HolidayRewardType::None;
    std::optional<HolidayAward> unclaimed;
    Latch opening{{this, &LootboxHolidayEventPopup::OnOpeningOver}};

    Ref<Button> openButton, claimButton, infoButton;
    Ref<HolidayLootboxTooltip> lootboxTooltip;
    List<Ref<LootboxCatalogItemView>> catalogItemViews;
    Ref<SceneObject> nothingCollectedText, anythingCollectedText, nothingForSelectedText, noKeyText, noChestText;

    OPTIONAL(infoButton)
    FIELDS(LootboxHolidayEventPopup, BaseHolidayEventPopup, openButton, claimButton, infoButton, lootboxTooltip, catalogItemViews,
           nothingCollectedText, anythingCollectedText, nothingForSelectedText, noKeyText, noChestText)
};

}
