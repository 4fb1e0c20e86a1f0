#pragma once
#include "engine/animation/Tween.h"
#include "engine/core/Routine.h"
#include "framework/core/time/Latch.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/store/PurchaseFlow.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Pelmont {
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

class FirstPurchaseBonus;
class PiggyBankFrenzyView;
class PiggyFigureView;
class Withheld;

// The window of the player's own piggy bank, or of his clan's. It shows the saved coins, and the player can buy them here. It closes after
// the purchase, except for a clan's bank, which can be bought again.
class PiggyBankView : public BaseWindowView {
public:
    void Populate(bool lowCoins, bool isClanBank);
    void Close() override;

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    Ptr<StoreProductVO> PiggyBankProductVo() const;
    PurchaseFlow::Hooks Selling();
    Routine LoadingClan();
    void Initialize();
    void ShowStamps();
    void ShowProduct();
    void ShowSavings();
    bool HasClanIntroduction() const;
    bool ShowClanIntroduction();

    void AskIfDue(Delegate<void(bool)> onAnswer) { Start(AskingIfDue(std::move(onAnswer))); }
    Routine AskingIfDue(Delegate<void(bool)> onAnswer);
    void OnBusy(bool isBusy);
    void OnPurchaseSuccess(const Ptr<StoreManagerEvent>& event) { Start(Breaking(event)); }
    void OnClanBankChanged();
    Routine Breaking(Ptr<StoreManagerEvent> purchase);
    Routine Cracking();
    Routine ShowingReward(std::int64_t coins);
    Routine AwaitingPress(Ref<Button> button, int milliseconds);
    void CompletePurchase();

    Ptr<Withheld> unseenCoins;   // the coins from the broken bank; the top bar shows them only after this window has
    Ptr<StoreProductVO> product; // what the player buys to break the piggy bank and get its coins
    Ptr<FirstPurchaseBonus> firstPurchaseBonus;
    Tween rackingTweener;
    std::int64_t shownBreaks = 0, shownSavings = 0, stampToStick = 0;
    bool isClan = false, isPurchasing = false, isBreaking = false;

    Ref<Animator> animator;
    Ref<PiggyFigureView> piggy;
    Ref<PiggyBankFrenzyView> frenzy;
    Ref<BaseProgressBar> savedProgressBar;
    Ref<Button> collectButton, nextButton, helpButton, tapButton;
    Ref<Label> titleText, tabText, savedText, savedAmountText, maxAmountText, rewardText, collectText, vipText, clubText;
    Ref<SceneObject> content, maxBarGlow, fpbIcon, stampCard, vipPoints, clubPoints, logo, popupContainer;
    List<Ref<Animator>> stamps;

    FIELDS(PiggyBankView, BaseWindowView, animator, piggy, frenzy, savedProgressBar, collectButton, nextButton, helpButton, tapButton,
           titleText, tabText, savedText, savedAmountText, maxAmountText, rewardText, collectText, vipText, clubText, content, maxBarGlow,
           fpbIcon, stampCard, vipPoints, clubPoints, logo, popupContainer, stamps)
};

}
