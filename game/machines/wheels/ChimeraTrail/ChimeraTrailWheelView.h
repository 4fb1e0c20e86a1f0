#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/kit/band/BandWheelView.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailRecords.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::ChimeraTrail {

// A wedge of the wheel. It shows what it wins: a multiple of the bet, a number of free spins, or a wild. Each kind of wild has a meter of
// free spins, and its wedge wins those.
class ChimeraTrailWheelWedgeView : public BandWedgeView {
public:
    void ShowRow(const Ptr<ChimeraTrailWedgesInfoVO>& row, const ChimeraTrailSpinsInfo& meters);
    void OnWin() override;

private:
    using Tile = Ref<SkeletonAnimationControllerComponent>;

    Tile shownTile;

    Tile creditTile, freeSpinsTile, spinLevelTile;
    Ref<Label> creditText, freeSpinsText;
    List<Ref<Label>> spinLevelTexts;

    FIELDS(ChimeraTrailWheelWedgeView, BandWedgeView, creditTile, freeSpinsTile, spinLevelTile, creditText, freeSpinsText, spinLevelTexts)
};

// The bonus wheel. Some wedges show a kind of wild, and win as many free spins as that wild's meter has. The wedge shows this number, so
// `StartSequence` gets the meters of the present bet.
class ChimeraTrailWheelView : public BandWheelView {
public:
    void StartSequence(int wonIndex, const ChimeraTrailSpinsInfo& ofBet, Delegate<void()> done);

protected:
    int WedgeCount() const override { return GameSettings().ChimeraTrailWheelWedgeCount() + 1; }
    void ShowRow(const Ref<BandWedgeView>& wedge, int index) override;

private:
    ChimeraTrailSpinsInfo meters;

    FIELDS(ChimeraTrailWheelView, BandWheelView)
};

}
