#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/ui/popups/BaseModalPopupView.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/features/dailyrewards/DailyRewardsContract.h"
#include "game/features/deeplinks/DeepLinksContract.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

// A card for free coins that the player can collect now, with their amount if it is known.
class WaitingCoinsCard : public BaseViewComponent {
public:
    void Populate(const WaitingCoins& source, std::int64_t coins, Delegate<void()> leadThere) {
        button->SetOnClick(std::move(leadThere));
        OwnerSceneObject().SetName(source.hooks.name);
        ImageExtension::LoadSprite(icon, source.hooks.findIcon ? source.hooks.findIcon() : source.hooks.icon);
        nameText->SetText(GetLocalizedString(source.hooks.name));
        coin->SetActive(coins > 0);
        if (coins > 0) amountText->SetText(FormatCount(coins));
    }

private:
    Ref<Button> button;
    Ref<Image> icon;
    Ref<Label> nameText, amountText;
    Ref<SceneObject> coin;

    FIELDS(WaitingCoinsCard, BaseViewComponent, button, icon, nameText, amountText, coin)
};

COMPONENT(WaitingCoinsCard)

// The message for a player who can't pay his bet. It leads to the store, but first offers the coins that he can have for free.
class LowCoinsPopupView : public BaseModalPopupView {
public:
    // Shows the popup. Among its `optionalParams`, `StaysHere` means that the player can't go to the lobby, as he is in the middle of a
    // hand, and `LowerBet` is a bet that he can still pay.
    void Populate(const ModalPopupOptions& options) override {
        Base::Populate(options);
        ShowWaitingCoins();
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        lobbyButton->SetOnClick({this, [this] { GoToLobby(""); }});
        // Lists the free coins again when the player comes back to the app through a link to a gift.
        GameEngine::AddEventListener(DeepLinkEvents::OnPendingDeepLinksFound, {this, &LowCoinsPopupView::ShowWaitingCoins});
    }

private:
    void ShowWaitingCoins() {
        waiting->RemoveAllChildren();
        const bool staysHere = !optionalParams["StaysHere"].IsNull();
        struct Found {
            const WaitingCoins* source;
            std::int64_t coins;
        };
        List<Found> found;
        for (const WaitingCoins* source : WaitingCoins::All())
            if (const auto coins = source->hooks.window && staysHere ? std::nullopt : source->hooks.find()) found.Add({source, *coins});
        // Sorts the prizes by their coins, the most first. Some, such as the daily gift, have no amount until the player collects them.
        // These can't be compared, so they stand before all others.
        const auto rank = [](const Found& one) { return std::tuple(one.coins > 0, -one.coins, one.source->place); };
        found.Sort([&](const Found& a, const Found& b) { return rank(a) < rank(b); });

        const int count = std::min(found.Count(), MaxCards);
        bool isAnyInLobby = false;
        for (int i = 0; i < count; ++i) {
            const char* window = found[i].source->hooks.window;
            cardTemplate->Instantiate<WaitingCoinsCard>(waiting)->Populate(
                *found[i].source, found[i].coins, {this, [this, window] { window ? GoToLobby(window) : OnPrimaryClick(); }});
            isAnyInLobby |= window != nullptr;
        }
        waiting->SetActive(count > 0);
        heap->SetActive(count == 0);
        // If the player can pay a lower bet, a button for that bet takes the place of the button to the lobby. He can still get there by a
        // tap on one of the free coins that the popup shows.
        const JsonValue& lowerBet = optionalParams["LowerBet"];
        lobbyButton->OwnerSceneObject().SetActive(isAnyInLobby && lowerBet.IsNull());
        secondaryButton->OwnerSceneObject().SetActive(!lowerBet.IsNull());
        if (!lowerBet.IsNull()) {
            secondaryText->SetText(Format(GetLocalizedString("LowerBetButton"), FormatCount(lowerBet.AsInt64())));
            popupDescText->SetText(GetLocalizedString(count > 0 ? "LowerBetOrGetFreeCoins" : "LowerBet"));
        } else if (count > 0) popupDescText->SetText(GetLocalizedString("FreeCoinsWait"));
        else if (const auto* gifts = GameEngine::FindService<IDailyRewards>(); gifts && !staysHere)
            popupDescText->SetText(Format(GetLocalizedString("FreeCoinsLater"), FormatTime(gifts->TimeUntilNextReward(), TimeForm::Rough)));
    }

    // Goes to the usual lobby, as the others, such as that of the high rollers, have no free coins.
    void GoToLobby(const char* window) {
        Close();
        CorvaneEngine::SetGameMode(GameMode::Standard);
        WaitingCoins::isPlayerComing = true;
        WaitingCoins::chosenWindow = window;
        GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome();
    }

    static constexpr int MaxCards = 3;

    Ptr<Template> cardTemplate;
    Ref<SceneObject> waiting, heap;
    Ref<Button> lobbyButton;

    FIELDS(LowCoinsPopupView, BaseModalPopupView, cardTemplate, waiting, heap, lobbyButton)
};

COMPONENT(LowCoinsPopupView)

}
