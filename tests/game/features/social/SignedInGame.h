#pragma once
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "game/features/social/SocialContract.h"
#include "game/features/store/StoreContract.h"
#include "tests/game/features/RewardsTest.h"

namespace Com::Velquor::Corvane {

// The lobby of a game with sign-in switched on, and functions that sign the player in. At first he isn't signed in.
class SignedInGame : public RewardsTest {
public:
    static constexpr std::int64_t Bonus = 100'000;

    SignedInGame() { backend.Command("social on"); }

    static bool IsLoggedIn() { return GameEngine::GetService<ISocialLogin>()->IsLoggedIn(); }
    static std::string PictureIn(const std::string& path) {
        const Ptr<Sprite> sprite = ScriptPlayer::FindShown(path + "/playerImage")->Get<Image>()->OverrideSprite();
        return sprite ? sprite->Name() : "";
    }

    // Signs in from his picture. `choice` is a button of the dialog: "ownAccount", "sharedAccount", "takenAccount", "cancelButton" or
    // "failButton".
    static void SignInFromAvatar(std::string_view choice) { Press("avatarButton"), Press("facebookSignInButton"), Press(choice); }
    static void CloseWelcome() { Press("WelcomeBackProfile/button"); }
    // Signs in and returns to the lobby.
    static void Link(std::string_view account) { SignInFromAvatar(account), CloseWelcome(), Press("ProfilePopup_v2/closeButton"); }
    static void ConfirmSwitch() { Press("overwriteButton"), Press("primaryButton"); }
    static void CloseOffers() { Press("FirstPurchaseMoreRewardsPopup/proceedButton"), Press("FacebookFollowPopup/closeButton"); }

    // Starts the game on another device. The next kill or restart returns to the first one.
    void StartOn(const std::string& device) {
        const bool isComputer = Device::Facts().isComputer;
        Kill();
        Device::Facts().isComputer = isComputer;
        Device::SetDataFolder(TemporaryFolder() + "/" + device);
        Device::Facts().id = device;
        Preferences::Reload();
        Preferences::SetBool(IStore::MoreRewardsPopupKey, true);
        Start();
    }
};

}
