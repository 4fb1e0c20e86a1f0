/*
 * Takes the place of the social login service and leaves the time of each answer to the test.
 * After Register, a request for a login or a link only stores its callbacks, which the test calls
 * when it wants the answer to arrive. The other queries answer at once from fields that the test
 * may set or from fixed values.
 */
#pragma once
#include "engine/render/Sprite.h"
#include "framework/core/GameEngine.h"
#include "game/features/social/SocialContract.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {

// A social network that keeps its requests for the test to answer.
struct FakeSocialLogin : Object, ISocialLogin {
    static Ptr<FakeSocialLogin> Register() { return Impersonate<FakeSocialLogin, ISocialLogin>(); }

    void RequestLogin(Delegate<void(LoginResult)> result, Delegate<void(const Backend::PlayerStatsTO&)> conflict) override {
        // A second request replaces the callbacks of the first, so only the latest one can be
        // answered.
        answerLogin = result;
        answerConflict = conflict;
    }
    void RequestLinkAccount(LinkProfileCallback result) override { answerLink = result; }
    void OpenWelcomeBackPopup(std::int64_t bonus, bool) override {
        // Keeps the bonus as text for the test to read and opens no popup, but sends the event at
        // once.
        welcome = ToText(bonus);
        GameEngine::DispatchEvent(SocialEvents::OnWelcomeBackPopup);
    }
    bool IsInitialized() const override { return isInitialized; }
    bool AllowLogin() const override { return true; }
    bool IsLoggedIn() const override { return isLoggedIn; }
    // The state changes before the callback runs, so `done` already sees a player who is logged
    // out.
    void RequestLogout(Delegate<void()> done) override { isLoggedIn = false, done(); }
    std::string FacebookUserId() const override { return ""; }
    void RegisterPushNotificationToken(const std::string&) override {}
    bool IsProfileLoaded() const override { return false; }
    std::string FirstName() const override { return "Ada"; }
    // The image tests serve `me` at this address to tell the player's own picture from the others.
    std::string ProfileImageUrl() const override { return "http://backend.test/cdn/faces/me"; }
    Ptr<Sprite> ProfileSprite() const override { return sprite; }
    void SetProfileSprite(Ptr<Sprite> value) override { sprite = value; }
    // Starts no download and never calls the delegate.
    bool LoadProfilePicture(const std::string&, Delegate<void(Ptr<Sprite>)>) override { return false; }
    void Destroy() override {}

    Delegate<void(LoginResult)> answerLogin;
    Delegate<void(const Backend::PlayerStatsTO&)> answerConflict;
    LinkProfileCallback answerLink;
    // Nothing here sets `isLoggedIn` to true, not even an answered login; a test must do that
    // itself.
    bool isInitialized = true, isLoggedIn = false;
    std::string welcome;
    Ptr<Sprite> sprite;
};

}
