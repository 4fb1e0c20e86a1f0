/*
 * Turns two tournament events into toasts, one for a better rank and one for the tier that the
 * player has entered. The static registrations at the end tie each event to `CreateView`, which
 * hands the view's asset and the typed event to `CreateToast`. Each view fills its texts and
 * picture in `Populate`, combining what the event carries with a tournament that it looks up for
 * the title. If that lookup finds nothing, the rest of the toast is still filled in.
 */
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/features/tournaments/window/TournamentViewHelper.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/notifications/LoadingToast.h"

namespace Com::Velquor::Corvane {

// The toast when the player has reached a better rank.
class TournamentRankNotificationView : public BaseNotificationView<TournamentRankEvent> {
public:
    using Event = TournamentRankEvent;
    static constexpr const char* AssetId = "TournamentRankNotification";

private:
    void Populate(const Event& event) override {
        // Rank 1 shows the congratulation, and ranks from 2 on show the call to keep spinning. For
        // a rank of 0 both would be hidden.
        keepSpinningText->SetActive(event.Rank > 1);
        congratulationsText->SetActive(event.Rank == 1);
        rankText->SetText(ToText(event.Rank));
        // Names the tournament, as the machine may also show the player's rank in a mini tournament.
        const Ref<ITournaments> tournaments = GameEngine::GetService<ITournaments>();
        if (const auto played = tournaments->GetTournamentById(tournaments->TournamentId(false))) title->SetText(played->Title);
        if (tierImage) TournamentManager::ShowTier(tierImage, event.Tier);
    }

    Ref<Label> title, rankText;
    Ref<SceneObject> keepSpinningText, congratulationsText;
    Ref<Image> tierImage;

    // Lets the asset leave out this picture, which is why `Populate` tests it first. The other
    // fields are used untested, so the asset must have them.
    OPTIONAL(tierImage)
    FIELDS(TournamentRankNotificationView, BaseNotificationView<TournamentRankEvent>, title, rankText, keepSpinningText,
           congratulationsText, tierImage)
};

class TournamentTierNotificationView : public BaseNotificationView<TournamentTierEvent> {
public:
    using Event = TournamentTierEvent;
    static constexpr const char* AssetId = "TournamentTierNotification";

private:
    void Populate(const Event& event) override {
        // This also finds a tournament that has just ended, so a toast that is shown late still
        // gets its title.
        if (const Ptr<Tournament> running = Tournaments().ActiveTournament(TournamentDataSource::Regular))
            title->SetText(TitleOf(*running->TournamentTO()));
        TournamentManager::ShowTier(tierImage, event.Tier);
        tierText->SetText(Format(GetLocalizedString("TournamentTierEnteredTournamentContent"),
                                 GetLocalizedString(TournamentManager::GetLocalizationKeyForTier(event.Tier))));
    }

    // The title of the notification. If wins count only in one game, it names that game, as the player may be playing another one.
    static std::string TitleOf(const TournamentTO& tournament) {
        if (const std::string game = TournamentViewHelper::OnlyGameOf(tournament); !game.empty())
            return Format(GetLocalizedString("TournamentTierEnteredTournamentAt"), game);
        // Reached only if wins count in more than one game. A contest for the largest win of a
        // bought feature then gets its own wording.
        const bool isForBought = tournament.TournamentTypeEnum() == TournamentTypeEnum::LargestWinInHBSession;
        return GetLocalizedString(isForBought ? "TournamentTierEnteredTournamentBought" : "TournamentTierEnteredTournamentTitle");
    }

    Ref<Image> tierImage;
    Ref<Label> title, tierText;

    FIELDS(TournamentTierNotificationView, BaseNotificationView<TournamentTierEvent>, tierImage, title, tierText)
};

COMPONENT(TournamentRankNotificationView)
COMPONENT(TournamentTierNotificationView)

namespace {

// The cast's result is dereferenced untested, so register a view only for events that carry its
// own `Event` type.
template <class View> Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    return CreateToast<View>(View::AssetId, *Cast<typename View::Event>(event), std::move(onDisappear));
}

// Initializing this constant registers the toast when the program starts. The cooldown is named as
// a setting here, while the tier toast below has none.
const bool hasRankToast = NotificationKind::Register({.eventTypes = {TournamentRankEvent::ShowNotification},
                                                      .createView = CreateView<TournamentRankNotificationView>,
                                                      .cooldownSetting = "TournamentRankNotificationsCooldownMinutes",
                                                      .isDroppedInInvitational = true,
                                                      .replacesQueued = true});
// The condition is a function, so whether the player is a newcomer can be decided when an event
// arrives, not at registration.
const bool hasTierToast = NotificationKind::Register({.eventTypes = {TournamentTierEvent::ShowNotification},
                                                      .createView = CreateView<TournamentTierNotificationView>,
                                                      .isForThisPlayer = [] { return !LobbyPopupQueue::IsForNewcomer(); },
                                                      .isDroppedInInvitational = true,
                                                      .replacesQueued = true});

}

}
