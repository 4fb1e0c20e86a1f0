#include "game/features/piggybank/window/PiggyBankUpgradeView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/piggybank/PiggyBankManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(PiggyBankUpgradeView)

Ref<PiggyBankUpgradeView> PiggyBankUpgradeView::Instantiate(int level, Delegate<void()> onClose) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<PiggyBankUpgradeView>("PiggyBankUpgradePopup");
    if (!view) return nullptr;
    if (!view->Populate(level)) {
        view->Hide(true);
        return nullptr;
    }
    view->SetOnClose(std::move(onClose));
    return view;
}

bool PiggyBankUpgradeView::Populate(int level) {
    if (level < 2 || level > piggyBankAnimators.Count()) {
        GameEngine::LogError("Invalid Piggy Bank Level {0}", level - 1);
        return false;
    }
    piggyBankAnimators[level - 2]->Bool("Current", true);
    piggyBankAnimators[level - 1]->Bool("New", true);
    upgradeText->SetText(
        Format(GetLocalizedString("PiggyBankUpgrade"), FormatCount(PiggyBankManager::GetPiggyBankLevelVO(level)->MaxAmount)));
    continueButton->SetOnClick({this, [this] { AudioUtils::PlayHappyButtonSound(), Close(); }});
    AudioUtils::PlayAudioClip("levelUpSound");
    return true;
}

}
