#include "game/features/piggybank/window/PiggyBankView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "framework/ui/screens/UIEvents.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/piggybank/PiggyBankManager.h"
#include "game/features/piggybank/PiggyBankSettings.h"
#include "game/features/piggybank/window/PiggyBankFrenzyView.h"
#include "game/features/piggybank/window/PiggyFigureView.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/window/popups/FirstPurchaseBonus.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"
#include "game/hud/stats/Withheld.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(PiggyBankView)

namespace {

constexpr float CountUpSeconds = 1;

}

void PiggyBankView::OnComponentReady() {
    Base::OnComponentReady();
    collectButton->OnClick().Add({this, [this] { AudioUtils::PlayButtonSound(), PurchaseFlow::Buy(product, Selling()); }});
    helpButton->OnClick().Add({this, [this] { AudioUtils::PlayButtonSound(), ShowClanIntroduction(); }});
}

void PiggyBankView::Populate(bool lowCoins, bool isClanBank) {
    LandscapeKeeper::Join(*this);
    isClan = isClanBank;
    const std::string kind = isClan ? "PiggyBankClub" : lowCoins ? "PiggyBankLowCoins" : "PiggyBank";
    titleText->SetText(GetLocalizedString(kind + "Title"));
    tabText->SetText(GetLocalizedString(kind + "Subtitle"));
    savedText->SetText(GetLocalizedString(isClan ? "PiggyBankClubSaved" : "PiggyBankSaved"));
    clubPoints->SetActive(isClan);
    frenzy->ToggleVisibility(isClan);
    stampCard->SetActive(!isClan);

    AudioUtils::PlayAudioClip(GameSettings<PiggyBankSettings>().PiggyBankIntroSoundId());
    if (isClan) return void(Start(LoadingClan()));
    Initialize();
    PurchaseFlow::AwaitPending(Selling());
}

Routine PiggyBankView::LoadingClan() {
    content->SetActive(false);
    Answer<bool> isLoaded;
    if (auto* clan = GameEngine::FindService<IClanPiggyBank>()) {
        const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
        clan->RequestMyClanInfo(isLoaded);
        co_await isLoaded;
    }
    if (!isLoaded.value) co_return Close();
    content->SetActive(true);
    if (auto* looks = GameEngine::FindService<IClanLooks>())
        looks->ShowMiniLogo(logo, GameEngine::GetService<IClanPiggyBank>()->ClanLogo());
    Initialize();
    GameEngine::AddEventListener(BasePlayerStateEvent::OnClanToUpdate, {this, &PiggyBankView::OnClanBankChanged});
    PurchaseFlow::AwaitPending(Selling());
}

Ptr<StoreProductVO> PiggyBankView::PiggyBankProductVo() const {
    const std::string id = isClan ? GameSettings<PiggyBankSettings>().ClanPiggyBankVoId() : PiggyBankManager::PersonalPiggyBankProductId();
    return RowNamed<StoreProductVO>(id);
}

// Shows the piggy bank as it is now. If it's a clan's and the player has just left the clan, closes the window.
void PiggyBankView::Initialize() {
    if (isClan && GameEngine::GetService<IClanPiggyBank>()->PiggyBankCapacity() == 0) return Close();
    isBreaking = false;
    shownBreaks = PiggyBankManager::Card().breaks;
    animator->SetBool("IsBreaking", false);
    fpbIcon->SetActive(!isClan && StoreManager::IsFirstPurchaseBonusAvailable());
    if (isClan) frenzy->Populate({this, &PiggyBankView::OnClanBankChanged});
    piggy->ShowLevel(isClan ? 1 : PiggyBankManager::Level());
    ShowStamps();
    ShowProduct();
    ShowSavings();
    closeButton->OwnerSceneObject().SetActive(true);
    helpButton->OwnerSceneObject().SetActive(HasClanIntroduction());

    const std::string key = GameSettings<PiggyBankSettings>().ClanPiggyBankFUEKey();
    if (HasClanIntroduction() && !CorvaneEngine::PlayerStats()->WasOneTimePopupDisplayed(key) && ShowClanIntroduction())
        CorvaneEngine::PlayerStats()->OnOneTimePopupDisplayed(key);
}

void PiggyBankView::ShowStamps() {
    const std::int64_t owned = PiggyBankManager::Card().OwnedStamps();
    for (int i = 0; i < stamps.Count(); ++i) {
        stamps[i]->SetBool("IsVisible", i < owned);
        stamps[i]->SetBool("IsNext", i == owned);
    }
}

void PiggyBankView::ShowProduct() {
    product = PiggyBankProductVo();
    collectButton->SetInteractable(bool(product));
    if (!product) return;
    collectText->SetText(Format(GetLocalizedString("PiggyBankCollectFor"), Store().PriceText(*product)));
    vipPoints->SetActive(product->VIPPoints > 0); // the player can earn a free opening of the bank, which brings no VIP points
    vipText->SetText(FormatCount(product->VIPPoints));
    clubText->SetText(FormatCount(StoreManager::GetClanXpFromProductVo(*product)));
}

void PiggyBankView::ShowSavings() {
    const auto* clan = isClan ? GameEngine::FindService<IClanPiggyBank>() : nullptr;
    const std::int64_t saved = clan ? clan->PiggyBankAmount() : PiggyBankManager::SavedAmount();
    const std::int64_t capacity = clan ? clan->PiggyBankCapacity() : PiggyBankManager::MaxAmount();
    const std::int64_t from = std::min(std::exchange(shownSavings, saved), saved);
    rackingTweener.Kill();
    rackingTweener = TweenUtils::TweenNumber(from, saved, savedAmountText, CountUpSeconds, true, {}, true, true, 1, true);
    maxAmountText->SetText(FormatCount(capacity, {.form = CountForm::Short}));
    savedProgressBar->SetProgressWithoutAnimation(float(from) / float(capacity));
    savedProgressBar->SetProgress(float(saved) / float(capacity));
    maxBarGlow->SetActive(saved == capacity);
}

void PiggyBankView::OnClanBankChanged() {
    if (!isPurchasing && !isBreaking) Initialize();
}

bool PiggyBankView::HasClanIntroduction() const {
    return isClan && !GameSettings<PiggyBankSettings>().ClanPiggyBankFUEAssetId().empty() &&
           !GameSettings<PiggyBankSettings>().ClanPiggyBankFUEKey().empty();
}

bool PiggyBankView::ShowClanIntroduction() {
    const auto popup = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseFeatureFUEPopupView>(
        GameSettings<PiggyBankSettings>().ClanPiggyBankFUEAssetId());
    if (!popup) return false;
    popup->OwnerSceneObject().SetParentAndResetTransform(popupContainer);
    popup->Populate(GameSettings<PiggyBankSettings>().ClanPiggyBankFUEKey(), {});
    return true;
}

PurchaseFlow::Hooks PiggyBankView::Selling() {
    return {.askIfDue = {this, &PiggyBankView::AskIfDue},
            .onSuccess = {this, &PiggyBankView::OnPurchaseSuccess},
            .onEnded = {this, &PiggyBankView::Initialize},
            .onBusy = {this, &PiggyBankView::OnBusy}};
}

// Asks the backend whether the piggy bank is still the one that the window shows. If the player has broken it on another device, the app
// store doesn't open. A clan's piggy bank needs no check, as the player gets at least the coins that he was shown.
Routine PiggyBankView::AskingIfDue(Delegate<void(bool)> onAnswer) {
    if (isClan) co_return onAnswer(true);
    auto fetch = FetchPlayerService({.hasSpinner = false});
    co_await fetch;
    const bool hasCome = fetch && CorvaneEngine::PlayerStats()->IsAbout(*fetch.Reply());
    if (hasCome) FeatureState::DistributeEssentials(*fetch.Reply());
    onAnswer(hasCome && PiggyBankManager::Card().breaks == shownBreaks);
}

void PiggyBankView::OnBusy(bool isBusy) {
    isPurchasing = isBusy;
    if (!isBusy) return;
    collectButton->SetInteractable(false);
    stampToStick = PiggyBankManager::Card().OwnedStamps();
}

// Shows how the piggy bank is broken, and then the coins, which are already on the player's account. If he doesn't tap, each step goes on
// after a while.
Routine PiggyBankView::Breaking(Ptr<StoreManagerEvent> purchase) {
    const PurchaseStoreProductServiceResponse& reply = *purchase->StoreProductServiceResponse;
    const std::int64_t coins = isClan ? reply.AmountRewarded : FirstPurchaseBonus::BasePart(reply);
    const std::string coinsId = GameSettings().RegularCurrencyId();
    unseenCoins = Create<Withheld>(coinsId, reply.AmountRewarded);
    isBreaking = true;
    closeButton->OwnerSceneObject().SetActive(false);
    helpButton->OwnerSceneObject().SetActive(false);
    // Puts the stamp for this break on the player's card, unless the card shows it already or the stamp belongs on his next card.
    const bool isNewStamp = PiggyBankManager::Card().OwnedStamps() != stampToStick;
    if (!isClan && isNewStamp && stamps.HasIndex(stampToStick)) {
        AudioUtils::PlayAudioClip("piggyStampSound");
        stamps[stampToStick]->SetBool("IsNext", false);
        stamps[stampToStick]->SetBool("IsVisible", true);
        do co_await NextFrame{};
        while (stamps[stampToStick]->IsBusy());
    }

    // Shows the piggy bank that the player has paid for. If the purchase was interrupted, he may have the next one by now.
    const auto levels = GameEngine::GetVOList<PiggyBankLevelsVO>();
    if (const auto bought = levels.Find([&](const auto& row) { return row->ProductId == reply.ProductId; }))
        piggy->ShowLevel(bought->Level);
    Routine cracking = Cracking();
    co_await cracking;
    Routine showing = ShowingReward(coins);
    co_await showing;
    if (isClan) {
        piggy->Restart();
        CompletePurchase();
        co_return Initialize();
    }

    if (reply.IsFirstPurchase && FirstPurchaseBonus::WedgeOf(reply)) {
        animator->SetBool("IsBonusVisible", true);
        unseenCoins = Create<Withheld>(coinsId, FirstPurchaseBonus::WheelPart(reply));
        Answer<> collected;
        firstPurchaseBonus = Create<FirstPurchaseBonus>(purchase->StoreProductServiceResponse, popupContainer);
        firstPurchaseBonus->Run(collected, {this, [this] { BaseWindowView::Close(); }});
        co_await collected;
        animator->SetBool("IsBonusVisible", false);
        Routine showingWheelsPart = ShowingReward(FirstPurchaseBonus::WheelPart(reply));
        co_await showingWheelsPart;
    }
    animator->SetTrigger("Dismiss");
    do co_await NextFrame{};
    while (animator->IsBusy());
    CompletePurchase();
    BaseWindowView::Close();
}

Routine PiggyBankView::Cracking() {
    animator->SetBool("IsBreaking", true);
    animator->SetBool("IsTapping", true);
    piggy->Ready();
    for (int wait = GameSettings().GenericAutoDismissPopupTimeMS(); piggy->IsWhole(); wait = GameSettings().ShortAutoDismissPopupTimeMS()) {
        Routine tap = AwaitingPress(tapButton, wait);
        co_await tap;
        piggy->Tap();
    }
    animator->SetBool("IsTapping", false);
    do co_await NextFrame{};
    while (piggy->IsBusy());
}

Routine PiggyBankView::ShowingReward(std::int64_t coins) {
    animator->SetBool("IsRewardVisible", true);
    AudioUtils::PlayAudioClip("winTune2");
    rackingTweener.Kill();
    rackingTweener = TweenUtils::TweenNumber(0, coins, rewardText, CountUpSeconds);
    co_await Seconds{CountUpSeconds};
    Routine next = AwaitingPress(nextButton, GameSettings().GenericAutoDismissPopupTimeMS());
    co_await next;
    AudioUtils::PlayAudioClip("collectSound");
    animator->SetBool("IsRewardVisible", false);
}

// Shows the button until the player presses it, or until `milliseconds` have passed.
Routine PiggyBankView::AwaitingPress(Ref<Button> button, int milliseconds) {
    Answer<> pressed;
    button->SetOnClick(pressed);
    button->OwnerSceneObject().SetActive(true);
    CallAfter(milliseconds / 1000.0, pressed);
    co_await pressed;
    button->OwnerSceneObject().SetActive(false);
}

void PiggyBankView::CompletePurchase() {
    unseenCoins = nullptr;
    GameEngine::DispatchEvent(PiggyBankEvents::OnPiggyBankPurchaseComplete);
}

void PiggyBankView::Close() {
    GameEngine::DispatchEvent(PiggyBankEvents::OnPiggyBankCanceled);
    BaseWindowView::Close();
}

void PiggyBankView::OnComponentDestroyed() {
    rackingTweener.Kill();
    if (!GameEngine::HasService<IGameEventsManager>()) return;
    if (unseenCoins) CompletePurchase(); // the lobby may close the window before the coins were shown
    GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
}

}
