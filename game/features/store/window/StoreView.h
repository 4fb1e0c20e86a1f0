#pragma once
#include "engine/core/Color.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/store/PurchaseFlow.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class PostPurchaseSequence;

// The store's window: two rows of packs of coins, and the current sale above them. Other features also sell their products through it.
// After a purchase it shows the confirmation, and perhaps a bonus wheel or a further offer.
class StoreView : public BaseWindowView {
public:
    void Populate();
    void ToggleVisibility(bool isVisible) override;
    void Close() override { CloseStore(); }
    void CloseStore();

    void OnPlayerPurchaseRequest(const Ptr<StoreProductVO>& product);
    // Shows or hides the packs and the close button. They are hidden while a popup after a purchase is open.
    void ToggleContent(bool isShown);
    const Ref<SceneObject>& PopupParent() const { return popupParent; }

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && !colorGlows.IsEmpty(); }
    void OnComponentReady() override;

private:
    int MaxTiles() const { return 2 * maxTilesPerContainer; }
    PurchaseFlow::Hooks Selling();

    // Shows the same balance as the top bar, whose counter rises while coins fly there.
    void OnUpdate() override {
        if (!shownTerms.empty()) ShowBalance();
    }
    void ShowBalance();
    void ShowTerms();
    void ShowSale();
    void ShowVipBonus();
    void FillTooltip();
    void LayTiles();
    void OnTilesLoaded();
    void OnTilesFailed();
    void EndLoading();

    void OnTermsChanged();
    void OnExternalPurchaseRequest(const Ptr<StoreManagerEvent>& request);
    void OnPurchaseEnded(PurchaseFlow::End end);

    Ptr<PostPurchaseSequence> sequence;
    bool isContentWanted = true;
    std::string shownTerms; // the sale and the bonuses that the tiles show, as `CurrentTerms` returns them; empty before there are tiles

    Ref<SceneObject> contentArea, topContentParent, bottomContentParent, popupParent;
    int maxTilesPerContainer = 3;
    List<Color> colorGlows;
    float buyPopTiming = 0.25f;
    Ref<Label> balanceText;
    Ref<SceneObject> specialEventTransform, timedTransform, untimedTransform;
    Ref<BaseCountdownTimer> specialEventCountdownTimer;
    Ref<Label> specialEventTitleText, specialEventDescText;
    Ref<SceneObject> vipBonusTransform;
    Ref<Label> vipLevelText, vipBonusText;
    Ref<BaseTooltip> infoTooltip;
    Ref<Label> firstPurchaseInfoText, bonusSpinInfoText, extrasInfoText;

    FIELDS(StoreView, BaseWindowView, contentArea, topContentParent, bottomContentParent, popupParent, maxTilesPerContainer, colorGlows,
           buyPopTiming, balanceText, specialEventTransform, timedTransform, untimedTransform, specialEventCountdownTimer,
           specialEventTitleText, specialEventDescText, vipBonusTransform, vipLevelText, vipBonusText, infoTooltip, firstPurchaseInfoText,
           bonusSpinInfoText, extrasInfoText)
};

}
