#pragma once
#include "engine/core/Routine.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

enum class FBFollowPopupCheckMode { AfterFBIncentivePopup, AfterFirstFBLogin };

// The game's page in the social network. The lobby has a button to like it, and a popup asks the player to follow it.
class FacebookFanPage : public Object, public IFanPage {
public:
    static constexpr const char* AfterFirstFBLoginKey = "FB_LIKE_POPUP_SHOWN_AFTER_FIRST_FB_LOGIN";
    static constexpr const char* AfterFbIncentivePopupKey = "FB_LIKE_POPUP_SHOWN_AFTER_FB_INCENTIVE_POPUP";
    static constexpr const char* FBPageLikedKey = "FB_PAGE_LIKED";

    // The key under which the device remembers that the popup was shown. For `AfterFBIncentivePopup`, each version of the game has a key of
    // its own, so the popup comes again after an update.
    static std::string GetFollowPopupCheckKey(FBFollowPopupCheckMode mode);
    static bool CheckIfFBFollowPopupValidByKey(const std::string& key);

    bool ShouldHideFBLikeButton() const override;
    void OnLikeButtonClicked() override;
    void Destroy() override {}

    // Opens the page in the network's app, or if there is none, in the browser.
    void OpenFBPageExternally();
    // Opens the popup if it is due. Returns false if it isn't.
    bool CheckFollowPopup(PlayerHomeView& lobby, FBFollowPopupCheckMode mode);
    void OnFacebookWelcomeBackClosed();

private:
    Routine OpenPage();
    Routine OpenFBFollowPopup(Ref<PlayerHomeView> lobby, std::string key);

    Running pageOpening;
};

}
