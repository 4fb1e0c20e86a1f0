#include "game/machines/cash/PixieGlow/PixieGlowViews.h"

#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/PixieGlow/PixieGlowSettings.h"

namespace Com::Velquor::Corvane::PixieGlow {

COMPONENT(PixieGlowOrbSymbolView)
COMPONENT(PixieGlowDragon)
COMPONENT(PixieGlowInstantOrbSequence)

void PixieGlowOrbSymbolView::Display() {
    if (isEntering) return;
    QueuedPrizeView::Display();
    mysteryVfx->SetActive(false);
    if (mysteryState == MysteryOrbEnum::None) mysteryState = CalculateMysteryState();
    if (mysteryState == MysteryOrbEnum::True) {
        content->SetAlpha(0);
        mysteryOrb->SetAlpha(1);
        return;
    }
    constexpr float RevealSeconds = 0.2f;
    Tween::Fade(content, 1, RevealSeconds);
    Tween::Fade(mysteryOrb, 0, RevealSeconds);
}

PixieGlowOrbSymbolView::MysteryOrbEnum PixieGlowOrbSymbolView::CalculateMysteryState() const {
    constexpr std::int64_t Any = INT64_MAX;
    // Some orbs hide their prize at random, with the odds `hidden` to `shown`. The odds depend on the queue. For coins they also depend on
    // the amount: each `Chance` is for amounts up to `most`.
    struct Chance {
        std::int64_t most;
        int hidden, shown;
    };
    static const List<Chance> credits[] = {{{749, 40, 60}, {Any, 33, 66}},
                                           {{749, 0, 0}, {999, 33, 66}, {Any, 25, 75}},
                                           {{1249, 0, 0}, {2499, 33, 66}, {4999, 20, 80}, {Any, 12, 88}}};
    static const Chance others[] = {{Any, 33, 66}, {Any, 25, 75}, {Any, 20, 80}};

    if (Type() == QueuePrizeEnum::None) return MysteryOrbEnum::False;
    const int queue = OwnerQueue()->Number() - Backend::FirstQueue;
    const std::int64_t value = std::array{Prize()->Reel2Value, Prize()->Reel3Value, Prize()->Reel4Value}[queue];
    const Chance chance = Type() != QueuePrizeEnum::Credit
                              ? others[queue]
                              : *std::ranges::find_if(credits[queue], [&](const Chance& each) { return value <= each.most; });
    const bool isHidden = chance.hidden > 0 && IntegerExtensions::GetRandomChance(chance.hidden, chance.shown);
    return isHidden ? MysteryOrbEnum::True : MysteryOrbEnum::False;
}

void PixieGlowOrbSymbolView::Enter() {
    constexpr float DelaySeconds = 0.8f, FadeSeconds = 0.5f;
    isEntering = true;
    mysteryState = MysteryOrbEnum::None;
    content->SetAlpha(0);
    mysteryOrb->SetAlpha(0);
    mysteryVfx->SetActive(true);
    OwnerSceneObject().SetActive(true);
    entrance.Kill();
    entrance = Tween::Fade(mysteryOrb, 1, FadeSeconds).Delay(DelaySeconds).OnComplete({this, &PixieGlowOrbSymbolView::OnEntered});
}

void PixieGlowOrbSymbolView::OnEntered() {
    isEntering = false;
    Cast<PixieGlowMachineView>(OwnerQueue()->OwnerMachine())->TogglePixieHands(false);
    Display();
}

void PixieGlowOrbSymbolView::OnWon() {
    if (mysteryState == MysteryOrbEnum::True) {
        mysteryState = MysteryOrbEnum::Won;
        Display();
    }
    mysteryVfx->SetActive(true);
    if (Type() == QueuePrizeEnum::Credit) AudioUtils::PlayAudioClip(GameSettings().PixieGlowOrbCollectCreditsSoundId());
}

void PixieGlowDragon::ToggleFire(bool isOn) {
    fireDragon->SetActive(isOn);
    idleDragon->SetActive(!isOn);
    if (!isOn) fireProjectile->SetActive(false);
}

void PixieGlowInstantOrbSequence::StartSequence(Ref<PixieGlowDragon> dragon, Ref<PixieGlowOrbSymbolView> orb, Delegate<void()> done) {
    OwnerSceneObject().SetScale(0);
    Show();
    const QueuePrizeEnum type = orb->Type();
    const bool isCredit = type == QueuePrizeEnum::Credit, isFreeGame = type == QueuePrizeEnum::FreeGame;
    const char* key = isCredit ? "PixieGlowPrizeCredits" : isFreeGame ? "PixieGlowPrizeFreeGames" : "Jackpot";
    prizeTypeText->SetText(type == QueuePrizeEnum::None ? "" : GetLocalizedString(key));
    prizeAmountText->SetText(isCredit || isFreeGame ? orb->NumberText() : "");
    prizeAmountText->OwnerSceneObject().SetActive(isCredit || isFreeGame);
    AudioUtils::PlayAudioClip(GameSettings().PixieGlowInstantAwardSoundId());
    Start(Run(std::move(dragon), std::move(orb), std::move(done)));
}

Routine PixieGlowInstantOrbSequence::Run(Ref<PixieGlowDragon> dragon, Ref<PixieGlowOrbSymbolView> orb, Delegate<void()> done) {
    constexpr float ScaleSeconds = 0.5f, ReturnSeconds = 1.5f, ShowSeconds = 3.5f;
    dragon->FlyTo(orb->OwnerSceneObject().WorldPosition());
    co_await Seconds{PixieGlowDragon::FlightSeconds};
    orb->OwnerSceneObject().SetParentAndResetTransform(dragon->Claws());
    Tween::Scale(&OwnerSceneObject(), 1, ScaleSeconds);
    co_await Seconds{ScaleSeconds};
    dragon->FlyTo(popupOrbParent->WorldPosition());
    sequenceAnimator->SetTrigger("IsActive");
    co_await Seconds{PixieGlowDragon::FlightSeconds};
    orb->OwnerSceneObject().SetParentAndResetTransform(popupOrbParent);
    orb->OnWon();
    dragon->FlyHome(ReturnSeconds);
    co_await Seconds{ShowSeconds};
    Tween::Scale(&OwnerSceneObject(), 0, ScaleSeconds);
    co_await Seconds{ScaleSeconds};
    orb->Hide();
    Hide();
    done();
}

}
