#pragma once
#include "engine/core/Routine.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

enum class FBFollowPopupCheckMode { AfterFBIncentivePopup, AfterFirstFBLogin };

// The game's page in the social network: the lobby's like button, and the popup that asks to follow it once for each key.
class FacebookFanPage : public Object, public IFanPage {
public:
    static constexpr const char* AfterFirstFBLoginKey = "FB_LIKE_POPUP_SHOWN_AFTER_FIRST_FB_LOGIN";
    static constexpr const char* AfterFbIncentivePopupKey = "FB_LIKE_POPUP_SHOWN_AFTER_FB_INCENTIVE_POPUP";
    static constexpr const char* FBPageLikedKey = "FB_PAGE_LIKED";

    // The key for the popup after the incentive changes with each version of the game.
    static std::string GetFollowPopupCheckKey(FBFollowPopupCheckMode mode);
    static bool CheckIfFBFollowPopupValidByKey(const std::string& key);

    bool ShouldHideFBLikeButton() const override;
    void OnLikeButtonClicked() override;
    void Destroy() override {}

    // Opens the page in the network's app or, without one, in the browser.
    void OpenFBPageExternally();
    // True when the popup is due, and so opens.
    bool CheckFollowPopup(PlayerHomeView& lobby, FBFollowPopupCheckMode mode);
    void OnFacebookWelcomeBackClosed();

private:
    Routine OpenPage();
    Routine OpenFBFollowPopup(Ref<PlayerHomeView> lobby, std::string key);

    Running pageOpening;
};

}
