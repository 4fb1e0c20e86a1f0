#pragma once

#include "engine/animation/Particles.h"
#include "engine/animation/Tween.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseCoinShowerController;
class BaseSlotsMachineView;
struct WinMessage;

// Celebrates a win by its size: with a coin shower, the big-win popup, its own banner, or not at all.
class BaseWinMessageView : public BaseViewComponent {
public:
    void Populate(Ref<BaseSlotsMachineView> machineView) { slotsMachineView = std::move(machineView); }

    bool TriggersCoinShower(double winMultiplier) const;
    // Whether a win of `winMultiplier` times the bet gets a message. If a message has already celebrated `celebrated` times the bet, only a
    // greater kind of win gets another. A spin that has won a jackpot always gets one.
    bool Celebrates(double winMultiplier, double celebrated) const;
    void ShowMessage(double winMultiplier, BaseCoinShowerController& coinShowerController);
    void Clear();
    void KillWinSequence() { winSequence.Kill(); }

protected:
    void OnComponentReady() override { ResetBanner(); }

    virtual void AppendDefaultAnimation();
    virtual void ShowLevel(int level) = 0;
    void PlayHighParticles();
    void PlayLowParticles();

    Ref<BaseSlotsMachineView> slotsMachineView;
    Sequence winSequence;

    Ref<Label> winMessageText;
    Ref<CanvasGroup> fader;
    List<Ref<Particles>> lowParticles;
    List<Ref<Particles>> highParticles;

private:
    WinMessage MessageFor(double winMultiplier) const;
    void ShowBanner(const WinMessage& message);
    void ResetBanner();

    FIELDS(BaseWinMessageView, BaseViewComponent, winMessageText, fader, lowParticles, highParticles)
};

// The win message that all machines use. Its banner has more ornaments for a higher level of win.
class PurpleBannerWinMessage : public BaseWinMessageView {
protected:
    void ShowLevel(int level) override;

private:
    Ref<SceneObject> levelTwoContainer;
    Ref<SceneObject> levelThreeContainer;
    Ref<SceneObject> fancyBorder;

    FIELDS(PurpleBannerWinMessage, BaseWinMessageView, levelTwoContainer, levelThreeContainer, fancyBorder)
};

}
