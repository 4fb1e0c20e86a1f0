#include "game/features/social/standin/StandInSignInDialog.h"

#include "engine/core/files/Digest.h"
#include "engine/platform/Device.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(StandInSignInDialog)

void StandInSignInDialog::Ask(const std::string& assetId, const Object& asker, Delegate<void(const Choice&)> onChosen, std::int64_t only) {
    const auto show = [=] {
        GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<StandInSignInDialog>(assetId)->Populate(onChosen, only);
    };
    GameEngine::AssetsManager()->LoadAsset(assetId, {&asker, show}, {&asker, [onChosen] { onChosen({}); }}, true, true);
}

std::string StandInSignInDialog::NewTokenFor(const StandInAccount& account) { return account.TokenStart() + Digest::NewGuid(); }

std::int64_t StandInSignInDialog::OwnAccountId() { return StandInAccount::FirstOwnId + Digest::Crc32(Device::Facts().id); }

void StandInSignInDialog::Populate(Delegate<void(const Choice&)> onChosen, std::int64_t only) {
    const auto wire = [&](const Ref<Button>& button, std::optional<StandInAccount> account, bool isCancelled) {
        button->SetOnClick({this, [=, this] {
                                AudioUtils::PlayButtonSound();
                                onChosen({account, isCancelled, option->IsOn()});
                                Hide(true);
                            }});
    };
    int index = 0;
    for (const std::int64_t id : {OwnAccountId(), StandInAccount::SharedId, StandInAccount::TakenId}) {
        const Ref<Button> button = accountButtons[index++];
        button->SetInteractable(only == 0 || only == id);
        wire(button, StandInAccount{id}, false);
    }
    wire(cancelButton, {}, true);
    wire(failButton, {}, false);
    option->OnValueChanged().Add({this, [] { AudioUtils::PlayButtonSound(); }});
}

}
