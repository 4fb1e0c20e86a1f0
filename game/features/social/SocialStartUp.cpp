#include "game/casino/modules/StartUpStep.h"
#include "game/features/social/accounts/AppleLoginManager.h"
#include "game/features/social/accounts/FacebookFriends.h"
#include "game/features/social/accounts/FacebookManager.h"
#include "game/features/social/prompts/FacebookFanPage.h"
#include "game/features/social/prompts/FacebookIncentive.h"
#include "game/features/social/signin/FacebookSignIn.h"
#include "game/features/social/standin/StandInPlatformSignIn.h"
#include "game/features/social/standin/StandInSocialNetwork.h"

namespace Com::Velquor::Corvane {
namespace {

const StartUpStep socialLogin(StartUp::SocialLogin, [] {
    GameEngine::RegisterService<ISocialNetwork>(Create<StandInSocialNetwork>());
    RegisterNew<FacebookManager, ISocialLogin>();
    RegisterNew<FacebookSignIn, ISocialSignIn>();
    RegisterNew<FacebookFriends, IFriends>();
    RegisterNew<FacebookIncentive, ISocialIncentive>();
    RegisterNew<FacebookFanPage, IFanPage>();
    GameEngine::GetService<FacebookManager>()->Init();
});

const StartUpStep platformLogin(StartUp::PlatformLogin, [] {
    GameEngine::RegisterService<IPlatformSignIn>(Create<StandInPlatformSignIn>());
    if (!AppleLoginManager::IsEnabledAndSupported()) return;
    RegisterNew<AppleLoginManager, IPlatformLogin>();
    GameEngine::GetService<AppleLoginManager>()->Init();
});

}
}
