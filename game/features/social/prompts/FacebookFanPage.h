#pragma once
#include "engine/core/Routine.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

enum class FBFollowPopupCheckMode { AfterFBIncentivePopup, AfterFirstFBLogin };

// The game's page in the social network, with the lobby's like button, and a popup that asks the player to follow the page. The popup comes
// once for each key.
class FacebookFanPage : public Object, public IFanPage {
public:
    static constexpr const char* AfterFirstFBLoginKey = "FB_LIKE_POPUP_SHOWN_AFTER_FIRST_FB_LOGIN";
    static constexpr const char* AfterFbIncentivePopupKey = "FB_LIKE_POPUP_SHOWN_AFTER_FB_INCENTIVE_POPUP";
    static constexpr const char* FBPageLikedKey = "FB_PAGE_LIKED";

    // The key under which the device remembers the popup. After the incentive, there is a new key for each version of the game.
    static std::string GetFollowPopupCheckKey(FBFollowPopupCheckMode mode);
    static bool CheckIfFBFollowPopupValidByKey(const std::string& key);

    bool ShouldHideFBLikeButton() const override;
    void OnLikeButtonClicked() override;
    void Destroy() override {}

    // Opens the page in the network's app, or if there is none, in the browser.
    void OpenFBPageExternally();
    // Opens the popup if it is due, and returns whether it is.
    bool CheckFollowPopup(PlayerHomeView& lobby, FBFollowPopupCheckMode mode);
    void OnFacebookWelcomeBackClosed();

private:
    Routine OpenPage();
    Routine OpenFBFollowPopup(Ref<PlayerHomeView> lobby, std::string key);

    Running pageOpening;
};

}
