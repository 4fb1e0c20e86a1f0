#pragma once
#include "engine/scene/Template.h"
#include "game/features/chainsales/windows/ChainSalesTiles.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class ChainSalesCountdown;
class PlayerHomeView;

// The window of the chain sale, whose products can only be bought one after the other. It shows the products that the player hasn't bought
// yet in a row, and he can buy the leftmost. The row moves on once the backend has confirmed the next one.
class ChainSalesView : public FeatureWindowView {
public:
    void Populate(Ref<PlayerHomeView> lobby);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && itemTileViewTemplate; }

private:
    const Ref<ChainSalesItemTileView>& ActiveTile() const { return shifterViews.First()->TileView; }
    bool IsShifting() const;
    // Shows the sale's next products in a row of tiles. The first is the one that the player can buy now.
    void FillRow();
    // Adds a tile for the next product of the sale, the first in `pendingChainSalesLevelVos`. `slot` is its place in the row, from 0 on the
    // left.
    void CreateTile(int slot);
    void ShowHint();
    void HideSpareConnectors(bool isAnimated);

    void OnBuyClick(const Ptr<StoreProductVO>& product);
    void AskIfDue(Delegate<void(bool)> onAnswer) { Start(AskingIfDue(std::move(onAnswer))); }
    Routine AskingIfDue(Delegate<void(bool)> onAnswer);
    void OnBought(const Ptr<StoreManagerEvent>& event);
    void OnPurchaseEnded(PurchaseFlow::End end);
    void OnPositionUpdated();
    void OnPositionFailed();

    // Moves the row of tiles on to the level that the player can buy now: the next one, or a later one if he has bought on another device.
    void MoveToDueTile();
    void OnShifterNext(int slot);
    void OnShifterComplete(int slot);

    void OnTimeUp();
    bool TryShowExpiredPopup();

    Ref<PlayerHomeView> homeView;
    Ptr<ChainSalesVO> currentChainSalesVO;
    ChainLevels currentChainSalesLevelVos, pendingChainSalesLevelVos; // the products in the window's row, and those that follow later
    bool isPurchaseAndSyncRunning = false;

    Ref<Label> hint;
    Ref<SceneObject> finale;
    List<Ref<SceneObject>> emptyPlaces;
    Ref<ChainSalesCountdown> countdownTimerText;
    Ptr<Template> itemTileViewTemplate;
    List<Ref<ChainSalesShifterView>> shifterViews;
    List<Ref<Animator>> shifterConnectorAnimators;

    FIELDS(ChainSalesView, FeatureWindowView, hint, finale, emptyPlaces, countdownTimerText, itemTileViewTemplate, shifterViews,
           shifterConnectorAnimators)
};

}
