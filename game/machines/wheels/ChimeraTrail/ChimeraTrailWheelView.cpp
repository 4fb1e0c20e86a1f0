#include "game/machines/wheels/ChimeraTrail/ChimeraTrailWheelView.h"

#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane::ChimeraTrail {

COMPONENT(ChimeraTrailWheelWedgeView)
COMPONENT(ChimeraTrailWheelView)

namespace {

// Heights on the band. A wedge that falls below the bottom comes back at the top.
constexpr float Pitch = 700, Top = 900, Bottom = -1120, NearCentre = 400;
// For each frame, however long it is.
constexpr float Speed = 80;
constexpr float SettleSeconds = 0.5f, RestSeconds = 0.2f;
constexpr int StartMS = 2000, LeaveMS = 1500, CompleteMS = 2000;

float HeightOf(const Ref<ChimeraTrailWheelWedgeView>& wedge) { return wedge->OwnerSceneObject().AnchoredPosition().y; }
float RestingHeight(int place) { return Pitch - Pitch * float(place); }

}

void ChimeraTrailWheelWedgeView::SetWedgeIndex(int value, const WheelStakes& stakes) {
    const auto& settings = GameSettings();
    index = value;
    const auto row = GameEngine::GetVO<ChimeraTrailWedgesInfoVO>(settings.ChimeraTrailWheelWedgeIdPrefix() + ToText(index));
    shownTile = !row                      ? nullptr
                : row->Credits > 0        ? creditTile
                : row->FreeSpins > 0      ? freeSpinsTile
                : row->FreeSpinsLevel > 0 ? spinLevelTile
                                          : nullptr;
    for (const Tile& tile : {creditTile, freeSpinsTile, spinLevelTile}) tile->ToggleVisibility(tile == shownTile);

    if (shownTile == creditTile) {
        creditText->SetText(FormatCount(Saturate::Multiply(row->Credits, stakes.betMultiplier)) + " X");
    } else if (shownTile == freeSpinsTile) {
        freeSpinsText->SetText(FormatCount(row->FreeSpins));
    } else if (shownTile) {
        spinLevelTile->SetSkin(settings.ChimeraTrailWedgeWildSkinPrefix() + ToText(row->FreeSpinsLevel));
        for (int wild = 0; wild < spinLevelTexts.Count(); ++wild) {
            spinLevelTexts[wild]->OwnerSceneObject().SetActive(wild + 1 == row->FreeSpinsLevel);
            spinLevelTexts[wild]->SetText(ToText(stakes.meters.FreeSpinsCount(wild)) + settings.ChimeraTrailWildWedgeFreeSpinsText());
        }
    }
}

void ChimeraTrailWheelWedgeView::IncrementIndex(const WheelStakes& stakes) {
    SetWedgeIndex(index < GameSettings().ChimeraTrailWheelWedgeCount() ? index + 1 : 0, stakes);
}

void ChimeraTrailWheelWedgeView::OnWin() {
    if (shownTile) shownTile->Play(GameSettings().ChimeraTrailWheelWedgeSkeletonWinAnimationName(), {}, {}, true);
}

void ChimeraTrailWheelView::OnComponentDestroyed() {
    GameEngine::RemoveOnUpdateListener({this, &ChimeraTrailWheelView::OnSpinFrame});
    nextStep.Cancel();
    leaving.Cancel();
    Base::OnComponentDestroyed();
}

void ChimeraTrailWheelView::StartSequence(int wonIndex, WheelStakes newStakes, Delegate<void()> done) {
    targetIndex = wonIndex;
    stakes = newStakes;
    onSpinComplete = std::move(done);
    Show();
    GenerateWedges();
    wheelAnimator->SetBoolIfActive("IsVisible", true);
    AudioUtils::PlayAudioClip(GameSettings().ChimeraTrailWheelAppearSoundId());
    nextStep.Start(StartMS, {this, &ChimeraTrailWheelView::StartSpin});
}

void ChimeraTrailWheelView::GenerateWedges() {
    wedgesParent->RemoveAllChildren();
    wedgesList.Clear();
    const int first = Random::Shared().Index(14);
    for (int place = 0; place < 3; ++place) {
        const auto wedge = wedgesList.Add(wedgeTemplate->Instantiate<ChimeraTrailWheelWedgeView>(wedgesParent));
        wedge->OwnerSceneObject().SetAnchoredPosition({0, RestingHeight(place)});
        wedge->SetWedgeIndex(first + place, stakes);
    }
}

void ChimeraTrailWheelView::StartSpin() {
    isWinningIndexSet = false;
    elapsedTime = 0;
    GameEngine::AddOnUpdateListener({this, &ChimeraTrailWheelView::OnSpinFrame});
    AudioUtils::PlayAudioClip(GameSettings().ChimeraTrailWheelStartSoundId());
    AudioUtils::PlayAudioClip(GameSettings().ChimeraTrailWheelLoopSoundId());
}

void ChimeraTrailWheelView::OnSpinFrame(float seconds) {
    elapsedTime += seconds;
    for (const auto& wedge : wedgesList) {
        const float height = HeightOf(wedge) - Speed;
        wedge->OwnerSceneObject().SetAnchoredPosition({0, height < Bottom ? Top : height});
        if (height >= Bottom) continue;
        wedge->IncrementIndex(stakes);
        wheelAnimator->SetTrigger("Tick");
        AudioUtils::PlayAudioClip("wheelTickSound");
    }
    if (elapsedTime <= GameSettings().ChimeraTrailWheelSpinElapsedTimeLimit()) return;

    wedgesList.Sort([](const auto& a, const auto& b) { return HeightOf(a) > HeightOf(b); });
    if (std::abs(HeightOf(CentreWedge())) >= NearCentre) return;
    if (CentreWedge()->Index() != targetIndex) {
        if (!std::exchange(isWinningIndexSet, true)) wedgesList.First()->SetWedgeIndex(targetIndex, stakes);
        return;
    }
    GameEngine::RemoveOnUpdateListener({this, &ChimeraTrailWheelView::OnSpinFrame});
    const Sequence settle = Sequence::New(this);
    for (int place = 0; place < wedgesList.Count(); ++place)
        settle.Insert(0, Tween::MoveAnchoredY(&wedgesList[place]->OwnerSceneObject(), RestingHeight(place), SettleSeconds));
    settle.AppendInterval(RestSeconds).AppendCallback({this, &ChimeraTrailWheelView::WinAnimation});
}

void ChimeraTrailWheelView::WinAnimation() {
    const auto& settings = GameSettings();
    CentreWedge()->OnWin();
    wheelAnimator->SetTrigger("Win");
    AudioUtils::StopAudioClip(settings.ChimeraTrailWheelLoopSoundId());
    AudioUtils::PlayAudioClip(settings.ChimeraTrailWheelStopSoundId());
    AudioUtils::PlayAudioClip(settings.ChimeraTrailWheelWinSoundId());
    leaving.Start(LeaveMS, {this, [this] {
                                AudioUtils::PlayAudioClip(GameSettings().ChimeraTrailWheelDisappearSoundId());
                                wheelAnimator->SetBoolIfActive("IsVisible", false);
                            }});
    nextStep.Start(CompleteMS, {this, [this] {
                                    std::exchange(onSpinComplete, nullptr)();
                                    Hide();
                                }});
}

}
