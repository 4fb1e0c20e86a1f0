#include "game/slots/celebration/BaseWinMessageView.h"

#include "framework/core/GameEngine.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(PurpleBannerWinMessage)

WinMessage BaseWinMessageView::MessageFor(double winMultiplier) const {
    return GameEngine::GetConfigController<SlotWinMessagesSetsConfigController>()->GetWinMessageVO(
        slotsMachineView->ActiveSlotsConfigVO()->WinMessagesSetName, winMultiplier);
}

bool BaseWinMessageView::TriggersCoinShower(double winMultiplier) const { return !MessageFor(winMultiplier).coinsShowerAsset.empty(); }

bool BaseWinMessageView::Celebrates(double winMultiplier, double celebrated) const {
    return slotsMachineView->HasMysteryJackpotWins() || slotsMachineView->HasJackpotWins() ||
           MessageFor(winMultiplier).level > (celebrated > 0 ? MessageFor(celebrated).level : 0);
}

void BaseWinMessageView::ShowMessage(double winMultiplier, BaseCoinShowerController& showers) {
    const BaseSlotsMachineView& machine = *slotsMachineView;
    const auto& settings = GameSettings();
    const WinMessage message = MessageFor(winMultiplier);
    if (machine.HasMysteryJackpotWins() && showers.IsValidJackpotCoinShowerResult()) {
        showers.DisplayCoinShower(settings.DefaultMysteryJackpotCoinShowerAssetId());
    } else if ((!message.coinsShowerAsset.empty() || machine.HasJackpotWins()) && showers.IsValidJackpotCoinShowerResult()) {
        const std::string assetId = showers.PreDisplayCoinShower(message.coinsShowerAsset);
        showers.DisplayCoinShower(assetId.empty() ? settings.DefaultJackpotCoinShowerAssetId() : assetId);
    } else if (message.showBigWinPopup && machine.OwnerHomeView()->HasBigWinPopup()) {
        machine.OwnerHomeView()->DisplayBigWinPopup();
    } else if (message.entry && !machine.IsInCompetitiveGame()) {
        ShowBanner(message);
    }
}

void BaseWinMessageView::ShowBanner(const WinMessage& message) {
    KillWinSequence();
    Show();
    ResetBanner();
    winSequence = Sequence::New(this);
    AppendDefaultAnimation();
    ShowLevel(message.level);
    if (message.level >= 5) {
        winSequence.PrependInterval(0.5f);
        winSequence.InsertCallback(0.5f, {this, &BaseWinMessageView::PlayHighParticles});
    }
    if (message.level >= 4) winSequence.InsertCallback(message.level >= 5 ? 0.5f : 0, {this, &BaseWinMessageView::PlayLowParticles});
    winMessageText->SetText(GetLocalizedString(message.entry->Message));
}

void BaseWinMessageView::ResetBanner() {
    fader->OwnerSceneObject().SetScale(0.5f);
    fader->SetAlpha(0);
}

void BaseWinMessageView::AppendDefaultAnimation() {
    const Ref<SceneObject> banner = &fader->OwnerSceneObject();
    winSequence.Append(Tween::Scale(banner, 1, 0.3f).Ease(Ease::OutBack))
        .Join(Tween::Fade(fader, 1, 0.3f))
        .AppendInterval(2.7f)
        .Append(Tween::Scale(banner, 0.5f, 0.3f).Ease(Ease::InBack))
        .Join(Tween::Fade(fader, 0, 0.3f));
}

void BaseWinMessageView::PlayHighParticles() {
    for (const Ref<Particles>& particles : highParticles) particles->Play();
}

void BaseWinMessageView::PlayLowParticles() {
    for (const Ref<Particles>& particles : lowParticles) particles->Play();
}

void BaseWinMessageView::Clear() {
    KillWinSequence();
    Hide();
    if (slotsMachineView && slotsMachineView->OwnerHomeView()) slotsMachineView->OwnerHomeView()->HideBigWinPopup();
}

void PurpleBannerWinMessage::ShowLevel(int level) {
    GameEngine::DebugMsg("Banner Level: {0}", level);
    levelTwoContainer->SetActive(level == 2);
    levelThreeContainer->SetActive(level > 2);
    fancyBorder->SetActive(level > 3);
}

}
