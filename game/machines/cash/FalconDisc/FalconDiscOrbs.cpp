#include "game/machines/cash/FalconDisc/FalconDiscOrbs.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/FalconDisc/FalconDiscMachineView.h"
#include "game/machines/cash/FalconDisc/FalconDiscSettings.h"
#include "game/slots/blocks/RisingScale.h"

#include <tuple>

namespace Com::Velquor::Corvane::FalconDisc {

COMPONENT(FalconDiscOrbsStackView)
COMPONENT(FalconDiscJackpotMetersView)

using Stack = FalconDiscOrbsStackView;

void Stack::Populate(Ref<FalconDiscMachineView> machine) {
    owner = std::move(machine);
    spark->SetActive(false);
    rewardText->SetText("");
}

FalconDiscOrbs Stack::InOrder(FalconDiscOrbs orbs) {
    orbs.RemoveAll([](const auto& orb) { return !orb; });
    orbs.Sort([](const auto& a, const auto& b) { return std::tie(a->Col, a->Row) < std::tie(b->Col, b->Row); });
    return orbs;
}

Ref<FalconDiscReelSymbolView> Stack::PutOrb(const FalconDiscTransferSymbol& orb) {
    const auto reel = owner->Reels().First();
    const auto view = Cast<FalconDiscReelSymbolView>(reel->GetViewFromThePool(GameSettings().FalconDiscOrbSymbolId(), -1, true));
    view->SetOrbDisplay(orb);
    SceneObject& object = view->OwnerSceneObject();
    object.SetParentAndResetTransform(orbsContainer);
    object.SetSize(reel->SymbolSize());
    object.SetScale(StackedScale);
    object.SetWorldPosition(orbsTarget->WorldPosition());
    orbsList.Add(view);
    ShowPlate();
    return view;
}

void Stack::MoveOrbs(int room, float seconds) {
    moves.Kill();
    moves = Sequence::New(this);
    const float target = orbsContainer->WorldToLocal(orbsTarget->WorldPosition()).x;
    const float spacing = std::min(ORBS_SPACING, RowWidth / float(std::max(orbsList.Count() - 1 + room, 1)));
    for (int i = 0; i < orbsList.Count(); ++i) {
        const float x = target + spacing * float(orbsList.Count() - 1 - i + room);
        const Ref<SceneObject> orb = &orbsList[i]->OwnerSceneObject();
        if (seconds > 0) moves.Insert(0, Tween::MoveX(orb, x, seconds));
        else orb->SetLocalPosition({x, orb->LocalPosition().y});
    }
}

Routine Stack::Fetch(FalconDiscOrbs orbs, Delegate<void()> done) {
    RisingScale scale;
    scale.Begin(orbs.Count());
    for (const auto& orb : orbs) {
        owner->NoteProgress();
        MoveOrbs(1);
        if (const auto reel = owner->Reels().At(orb->Col); reel && orb->Row >= 0 && orb->Row < reel->NumberOfDisplayedSymbols()) {
            spark->SetWorldPosition(reel->GetImageWorldRect(orb->Row).Center());
            spark->SetActive(true);
            Tween::MoveWorld(spark, orbsTarget->WorldPosition() + IntoTheOrb, MoveSeconds).Ease(Ease::InQuad);
        }
        co_await Seconds{MoveSeconds};
        spark->SetActive(false);
        const auto view = PutOrb(*orb);
        view->PlayOrbAnimation("FeatureAppear");
        owner->TriggerOrbAnimation(orb->Col, orb->Row, "FeatureDisappear");
        co_await Seconds{0.5f};
        view->PlayOrbAnimation("Idle");
        scale.Next();
    }
    done();
}

void Stack::HoldCurrentOrb() {
    currentOrb->OwnerSceneObject().SetParentAndResetTransform(currentOrbTarget);
    currentOrb->PlayOrbAnimation("FeatureAppear");
    currentOrbAnimator->SetTrigger("PulseLoop");
    owner->UpdateKeyArtAnimation("OrbCollection", true, true);
}

Routine Stack::Pop(Delegate<void()> done) {
    currentOrb = orbsList.Last();
    currentOrb->PlayOrbAnimation("FeatureDisappear");
    AudioUtils::PlayAudioClip(GameSettings().FalconDiscOrbDissolveSoundId());
    co_await Seconds{0.5f};
    HoldCurrentOrb();
    co_await Seconds{0.15f}; // so the orb has nearly appeared when `done` starts the reels
    orbsList.TakeLast();
    MoveOrbs(0);
    done();
}

Routine Stack::Award(Delegate<void()> done) {
    const FalconDiscTransferSymbol orb = currentOrb->Orb();
    if (orb.Type == ORB_TYPE_CREDIT || orb.Type == ORB_TYPE_MULTIPLIER) {
        currentOrbAnimator->SetTrigger("Idle");
        currentOrb->PlayOrbAnimation("FeatureDisappear");
        if (orb.Credit > 0) {
            rewardText->SetText(Format(GetLocalizedString("PlusNumber"), FormatCount(orb.Credit)));
            currentOrbAnimator->SetTrigger("Pay");
        }
    } else if (const std::string jackpot = owner->UpdateJackpotMeter(orb.Jackpot); !jackpot.empty()) {
        currentOrb->PlayOrbAnimation(jackpot + "Appear");
        co_await Seconds{0.5f};
        currentOrb->PlayOrbAnimation(jackpot + "Disappear");
        co_await Seconds{0.5f};
    }
    co_await Seconds{0.5f};
    ReturnOrb(std::exchange(currentOrb, nullptr));
    ShowPlate();
    done();
}

void Stack::ResumeStackedOrbs(const FalconDiscOrbs& orbs) {
    for (const auto& orb : orbs)
        if (orb) PutOrb(*orb);
    MoveOrbs(0, 0);
}

void Stack::ResumePopOrb() {
    currentOrb = orbsList.TakeLast();
    HoldCurrentOrb();
    MoveOrbs(0);
}

void Stack::ReturnOrb(Ref<FalconDiscReelSymbolView> orb) { orb->OwnerReelView()->ReturnViewToThePool(orb); }

void Stack::ResetStack() {
    moves.Kill();
    for (const auto& orb : std::exchange(orbsList, {})) ReturnOrb(orb);
    if (currentOrb) ReturnOrb(std::exchange(currentOrb, nullptr));
    currentOrbAnimator->SetTrigger("Idle");
    ShowPlate();
}

const List<Ref<Animator>>& FalconDiscJackpotMetersView::LampsOf(int meter) const {
    return *std::array{&grandAnimators, &majorAnimators, &minorAnimators, &miniAnimators}[std::size_t(meter)];
}

bool FalconDiscJackpotMetersView::IsValidComponent() {
    for (int i = 0; i < int(counts.size()); ++i)
        if (!meters.At(i) || LampsOf(i).IsEmpty()) return false;
    return Base::IsValidComponent();
}

void FalconDiscJackpotMetersView::ToggleAllMetersVisibility(bool isShown) {
    for (const auto& meter : meters) meter->SetActive(isShown);
    column->SetBool("IsSpread", isShown);
}

void FalconDiscJackpotMetersView::ResetAllMetersState() {
    for (int i = 0; i < int(counts.size()); ++i)
        for (const auto& lamp : LampsOf(i)) lamp->SetTriggerIfActive("Neutral");
    counts = {};
}

std::string FalconDiscJackpotMetersView::LightNext(std::string_view jackpot) {
    for (std::size_t i = 0; i < counts.size(); ++i) {
        if (!Text::EqualsIgnoreCase(FalconDiscJackpots[i], jackpot)) continue;
        if (const auto lamp = LampsOf(int(i)).At(counts[i]++)) lamp->SetTrigger("Colored");
        return FalconDiscJackpots[i];
    }
    return {};
}

void FalconDiscJackpotMetersView::ResumeMeterState(std::string_view progress) {
    ResetAllMetersState();
    for (const std::string& part : Text::Split(progress, '&', Text::Empties::Drop)) {
        const List<std::string> pair = Text::Split(part, '~');
        const int count = std::min(Parse::Int(pair.At(1)).value_or(0), 100);
        for (int i = 0; i < count; ++i) LightNext(pair[0]);
    }
}

}
