/*
 * Turns a jackpot win event into a toast with the winner's picture, name, winnings and machine.
 * The registration at the end runs when the program's static objects are set up, and it ties the
 * event type to CreateView along with the permission and cooldown that apply. CreateView turns
 * away events it can't use, and Populate relies on that when it reads the winner.
 */
#include "engine/core/text/Parse.h"
#include "engine/ui/graphics/Label.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/notifications/BaseNotificationView.h"
#include "game/notifications/LoadingToast.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// The toast that tells of another player's jackpot.
class JackpotNotificationView : public BaseNotificationView<BaseProgressivesManagerEvent> {
public:
    using Event = BaseProgressivesManagerEvent;

    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
        const auto win = Cast<Event>(event);
        // An event of another type, or one without a winner, gives an empty reference and no
        // toast. Populate follows WinnerInfo without a check of its own, so this test has to stay
        // ahead of it.
        if (!win || !win->WinnerInfo) return {};
        return CreateToast<JackpotNotificationView>("JackpotNotification", *win, std::move(onDisappear));
    }

protected:
    std::string SoundEffect() const override { return GameSettings().JackpotWinNotificationSoundId(); }

    void Populate(const Event& event) override {
        const ProgressivesMessageWinEntry& winner = *event.WinnerInfo;
        // The id comes as text. If it can't be read as a number, 0 is passed on together with the
        // winner's own image.
        profileImage->Populate(ProfileImageUrlOf(Parse::Long(winner.FBId).value_or(0), winner.ProfileImage));
        nameText->SetText(winner.Callsign);
        winningsText->SetText(FormatCount(winner.Amount));
        const auto game = GameEngine::GetVO<SlotsConfigVO>(winner.GameId);
        // Goes from the winner's game id to the machine's config, and from there to its lobby row,
        // which holds the title. The second lookup is skipped if the first finds nothing.
        const auto launcher =
            game ? GameEngine::GetConfigController<GamesLauncherConfigController>()->GetByCasinoGame(game->CasinoGamesEnum()) : nullptr;
        // With no row the text is cleared, and the toast still tells of the winner and the amount.
        gameText->SetText(launcher ? GetLocalizedString(launcher->Title) : "");
    }

private:
    Ref<PlayerProfileImageView> profileImage;
    Ref<Label> nameText, winningsText, gameText;

    FIELDS(JackpotNotificationView, BaseNotificationView<BaseProgressivesManagerEvent>, profileImage, nameText, winningsText, gameText)
};

COMPONENT(JackpotNotificationView)

static const bool isJackpotToastKnown = NotificationKind::Register({.eventTypes = {BaseProgressivesManagerEvent::OnJackpotWin},
                                                                    .createView = JackpotNotificationView::CreateView,
                                                                    .permission = NotificationPermission::Jackpots,
                                                                    .cooldownSetting = "JPNotificationsCooldownMinutes",
                                                                    .isDroppedInInvitational = true});

}
