#pragma once
#include "engine/scene/Template.h"
#include "game/features/chainsales/windows/ChainSalesTiles.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class ChainSalesCountdown;
class PlayerHomeView;

// The chain from the player's level on, of which he can buy the leftmost tile. The row moves up when the backend has confirmed his new
// place. It needs three places or more: the tile that arrives in the first is released by a later one.
class ChainSalesView : public FeatureWindowView {
public:
    void Populate(Ref<PlayerHomeView> lobby);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && itemTileViewTemplate; }

private:
    const Ref<ChainSalesItemTileView>& ActiveTile() const { return shifterViews.First()->TileView; }
    bool IsShifting() const;
    // Shows the chain from the level on that he can buy now.
    void FillRow();
    // Moves the first waiting level into that place.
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

    // Moves the row on to the level that he can buy now: the next one, or a later one if he has bought on his other device.
    void MoveToDueTile();
    void OnShifterNext(int slot);
    void OnShifterComplete(int slot);

    void OnTimeUp();
    bool TryShowExpiredPopup();

    Ref<PlayerHomeView> homeView;
    Ptr<ChainSalesVO> currentChainSalesVO;
    ChainLevels currentChainSalesLevelVos, pendingChainSalesLevelVos; // in the places, and waiting for one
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
