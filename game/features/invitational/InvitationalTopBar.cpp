// What invitational tournaments add to the top bars: toasts, and a tooltip about the chips with which they are played.
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/invitational/InvitationalManager.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/notifications/LoadingToast.h"

namespace Com::Velquor::Corvane {

// The toast when an invitational is about to start, when the player gets his chips, when he has none left, and when it is over.
class InvitationalNotificationView : public BaseNotificationView<InvitationalTournamentEvent> {
public:
    using Event = InvitationalTournamentEvent;

    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
        return CreateToastOnceLoaded<InvitationalNotificationView>(
            EventToAssetId(event->EventType()), event, std::move(onDisappear),
            "Unable to load assets for Invitational Notification View. AssetId: {0}");
    }

private:
    static std::string EventToAssetId(const std::string& eventType) {
        if (eventType == Event::StartingSoon) return "InvitationalSoonNotificationView";
        if (eventType == Event::Started) return "InvitationalLiveNotificationView";
        if (eventType == Event::NoCoins) return "InvitationalNoCoinsNotificationView";
        if (eventType == Event::Ended) return "InvitationalOverNotificationView";
        GameEngine::LogWarning("Unable to find invitational notification asset id for event {0}", eventType);
        return {};
    }

    void Populate(const Event& event) override {
        if (timeTilStart && event.TournamentTO)
            timeTilStart->SetText(FormatTime(event.TournamentTO->Time().TimeUntilStart(), TimeForm::Rough));
        if (bonusCoins) bonusCoins->SetText(IntegerExtensions::FormatWithCommas(event.BonusCoins, true));
    }

    Ref<Label> timeTilStart, bonusCoins;

    OPTIONAL(timeTilStart, bonusCoins)
    FIELDS(InvitationalNotificationView, BaseNotificationView<InvitationalTournamentEvent>, timeTilStart, bonusCoins)
};

// A tooltip that explains chips, which players bet in an invitational tournament. It opens only for a player who takes part in the running
// tournament and has chips. At a machine, it closes when he spins.
class InvitationalBalanceTooltip : public BaseTooltip {
public:
    void Populate(Ref<Button> chipsButton, bool isInHomeTopbar) {
        button = std::move(chipsButton);
        isHomeTopbar = isInHomeTopbar;
        GameEngine::AddEventListener(PlayerStatsEvent::OnInvitationalBalanceChanged,
                                     {this, &InvitationalBalanceTooltip::UpdateBalanceAmount});
        BaseTooltip::Populate("");
    }

    void ToggleTooltip(bool toggleOn, std::string_view tooltipText = {}) override {
        toggleOn =
            toggleOn && ITournaments::Running(TournamentDataSource::Invitational) && Chips() != 0 && Invitationals().IsInvitationalMember();
        if (!isHomeTopbar)
            ToggleListener(toggleOn, SlotsControllerEvent::OnStartSpinRequestSuccess, {this, &InvitationalBalanceTooltip::OnSpin});
        if (toggleOn) {
            UpdateBalanceAmount();
            AudioUtils::PlayButtonSound();
        }
        BaseTooltip::ToggleTooltip(toggleOn, tooltipText);
    }

private:
    using BaseTooltip::Populate;

    static std::int64_t Chips() { return CorvaneEngine::PlayerStats()->InvitationalCurrency(); }
    void UpdateBalanceAmount() { balanceAmountText->SetText(FormatCount(Chips())); }
    void OnSpin() { ToggleTooltip(false); }

    bool isHomeTopbar = false;

    Ref<Label> balanceAmountText;

    FIELDS(InvitationalBalanceTooltip, BaseTooltip, balanceAmountText)
};

COMPONENT(InvitationalNotificationView)
COMPONENT(InvitationalBalanceTooltip)

namespace {

// Creates the toast if the player takes part in the invitational. This is decided at each event, as he may enter at any time.
Ref<BaseViewComponent> CreateForAMember(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    const auto* invitational = GameEngine::FindService<IInvitational>();
    const bool isMember = invitational && invitational->IsInvitationalMember();
    return isMember ? InvitationalNotificationView::CreateView(event, std::move(onDisappear)) : nullptr;
}

const bool hasInvitationalToasts =
    NotificationKind::Register({.eventTypes = {InvitationalTournamentEvent::StartingSoon, InvitationalTournamentEvent::Started},
                                .createView = CreateForAMember,
                                .replacesQueued = true});

const GuestOf<PlayerTopBarView> chipsHint([](PlayerTopBarView& bar) {
    constexpr const char* AssetId = "InvitationalBalanceTooltip";
    const Ref<SceneObject> chips = bar.PlayerStatsView()->OwnerSceneObject().FindChild("chips");
    if (!ITournaments::Active(TournamentDataSource::Invitational) || !chips || chips->FindChild(AssetId)) return;
    const auto tooltip = bar.Guests().Add<InvitationalBalanceTooltip>(AssetId, chips);
    tooltip->OwnerSceneObject().SetName(AssetId);
    tooltip->Populate(chips->Get<Button>(), !bar.Options().isAtMachine);
});

}

}
