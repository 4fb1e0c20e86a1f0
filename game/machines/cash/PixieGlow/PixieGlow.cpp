#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/PixieGlow/PixieGlowSettings.h"
#include "game/machines/cash/PixieGlow/PixieGlowViews.h"
#include "game/machines/cash/queues/QueueLogic.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/blocks/StickyMap.h"

namespace Com::Velquor::Corvane::PixieGlow {

PLAIN_ROW(PixieGlowOrbMatrixVO, QueuePrizeVO)
CONFIG_TABLE(PixieGlowOrbsMatrix, PixieGlowOrbMatrixVO)
CONFIG_TABLE(PixieGlowAddedWildsWeights, PixieGlowAddedWildsWeightVO)

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
struct PixieGlowRevealWeightVO : BaseValueObject {
    std::string SymbolId;

    FIELDS(PixieGlowRevealWeightVO, BaseValueObject, SymbolId)
};
CONFIG_TABLE(PixieGlowRevealWeights, PixieGlowRevealWeightVO)

MACHINE(PixieGlow, QueueBaseLogic, QueueFreeLogic)
COMPONENT(PixieGlowMachineView)

void PixieGlowMachineView::OnPopulate() {
    pixieGlowInstantOrbSequence->Hide();
    TogglePixieHands(false);
    Base::OnPopulate();
}

void PixieGlowMachineView::ShowMode(MachineMode mode) {
    Base::ShowMode(mode);
    const int multiplier = mode == MachineMode::Free ? Record()->HyperBonusMultiplier : 0;
    winMultiplierParent->SetActive(multiplier > 1);
    winMultiplierText->SetText(Format(GetLocalizedString("PixieGlowMultiplierBadge"), multiplier));
}

List<Ptr<QueuePrizeVO>> PixieGlowMachineView::CreatePrizes() const { return PrizesOfTable<PixieGlowOrbMatrixVO>(); }

void PixieGlowMachineView::TogglePixieHands(bool isVisible) {
    if (std::exchange(isPixieVfxVisible, isVisible) == isVisible) return;
    for (const auto& hand : pixieHandVfx) Tween::Fade(hand, isVisible ? 1 : 0, isVisible ? 0.2f : 0.5f);
}

void PixieGlowMachineView::ShiftQueues() {
    TogglePixieHands(true);
    Base::ShiftQueues();
}

void PixieGlowMachineView::StartSpin() {
    if (!IsSpinning()) StickyMap(Reels()).TurnAway();
    Base::StartSpin();
}

List<Cell> PixieGlowMachineView::AddedWilds() const {
    return Rules::CellText::Read(Record()->AddedWildsPositions).Where([&](Cell cell) {
        const bool isInWindow = Reels().HasIndex(cell.col) && cell.row < Reels()[cell.col]->NumberOfDisplayedSymbols();
        if (!isInWindow) GameEngine::LogError("No reel has a place for the wild at [{0}@{1}]", cell.col, cell.row);
        return isInWindow;
    });
}

void PixieGlowMachineView::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    if (AddedWilds().IsEmpty()) return Base::OnSpinResultReadyEvent(event);
    dragon->ToggleFire(false);
    Start(BreatheWilds(AddedWilds(), Hold("the dragon's wilds", {this, [=, this] { Base::OnSpinResultReadyEvent(event); }})));
    AudioUtils::PlayAudioClip(GameSettings().PixieGlowAddWildSoundId());
}

// The dragon flies from reel to reel and breathes the wilds onto them, all wilds of a reel at once.
Routine PixieGlowMachineView::BreatheWilds(List<Cell> wilds, Delegate<void()> done) {
    constexpr float AimSeconds = 0.5f, FireSeconds = 0.3f, GlowSeconds = 0.7f;
    List<int> cols;
    for (const Cell wild : wilds)
        if (!cols.Contains(wild.col)) cols.Add(wild.col);
    RisingScale scale;
    scale.Begin(cols.Count());
    for (const int col : cols) {
        const auto reel = Reels()[col];
        const Rect topCell = reel->GetImageWorldRect(0);
        NoteProgress();
        dragon->FlyTo({topCell.Center().x, topCell.max.y});
        co_await Seconds{PixieGlowDragon::FlightSeconds};
        dragon->ToggleFire(true);
        co_await Seconds{AimSeconds};
        dragon->Breathe();
        co_await Seconds{FireSeconds};
        reel->Covers().Stick(wilds, "PG_WI");
        reel->Covers().Animate("Explode");
        co_await Seconds{GlowSeconds};
        dragon->ToggleFire(false);
        scale.Next();
    }
    dragon->FlyHome();
    co_await Seconds{PixieGlowDragon::FlightSeconds};
    done();
}

void PixieGlowMachineView::OnAllReelsStopped() {
    const auto instantOrb = Record()->InstantQueue() > 0 ? FrontOrb(Record()->InstantQueue()) : nullptr;
    if (instantOrb) {
        const auto showResults = Hold("the instant orb", {this, [this] {
                                                              dragon->Cheer(IsFreeGameTriggered());
                                                              Base::OnAllReelsStopped();
                                                          }});
        return pixieGlowInstantOrbSequence->StartSequence(dragon, instantOrb, showResults);
    }
    for (int queue = Backend::FirstQueue; queue < Backend::FirstQueue + Backend::Queues; ++queue)
        if (Record()->HasWon(queue) && FrontOrb(queue)) FrontOrb(queue)->OnWon();
    Base::OnAllReelsStopped();
}

void PixieGlowMachineView::StartFreeGameSequence() {
    Base::StartFreeGameSequence();
    PopulateQueues();
    TogglePixieHands(false); // they are shown only while the queues of orbs move
}

}
