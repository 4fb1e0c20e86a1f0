#include "game/machines/wheels/ChimeraTrail/ChimeraTrailWheelView.h"

#include "game/machines/wheels/ChimeraTrail/ChimeraTrailSettings.h"

namespace Com::Velquor::Corvane::ChimeraTrail {

COMPONENT(ChimeraTrailWheelWedgeView)
COMPONENT(ChimeraTrailWheelView)

void ChimeraTrailWheelWedgeView::ShowRow(const Ptr<ChimeraTrailWedgesInfoVO>& row, const ChimeraTrailSpinsInfo& meters) {
    const auto& settings = GameSettings();
    shownTile = !row                      ? nullptr
                : row->Credits > 0        ? creditTile
                : row->FreeSpins > 0      ? freeSpinsTile
                : row->FreeSpinsLevel > 0 ? spinLevelTile
                                          : nullptr;
    for (const Tile& tile : {creditTile, freeSpinsTile, spinLevelTile}) tile->ToggleVisibility(tile == shownTile);

    if (shownTile == creditTile) {
        creditText->SetText(FormatCount(row->Credits) + " X");
    } else if (shownTile == freeSpinsTile) {
        freeSpinsText->SetText(FormatCount(row->FreeSpins));
    } else if (shownTile) {
        spinLevelTile->SetSkin(settings.ChimeraTrailWedgeWildSkinPrefix() + ToText(row->FreeSpinsLevel));
        for (int wild = 0; wild < spinLevelTexts.Count(); ++wild) {
            spinLevelTexts[wild]->OwnerSceneObject().SetActive(wild + 1 == row->FreeSpinsLevel);
            spinLevelTexts[wild]->SetText(ToText(meters.FreeSpinsCount(wild)) + settings.ChimeraTrailWildWedgeFreeSpinsText());
        }
    }
}

void ChimeraTrailWheelWedgeView::OnWin() {
    if (shownTile) shownTile->Play(GameSettings().ChimeraTrailWheelWedgeSkeletonWinAnimationName(), {}, {}, true);
}

void ChimeraTrailWheelView::StartSequence(int wonIndex, const ChimeraTrailSpinsInfo& ofBet, Delegate<void()> done) {
    meters = ofBet;
    Turn(wonIndex, GameSettings().ChimeraTrailWheelSpinElapsedTimeLimit(), std::move(done));
}

void ChimeraTrailWheelView::ShowRow(const Ref<BandWedgeView>& wedge, int index) {
    const std::string id = GameSettings().ChimeraTrailWheelWedgeIdPrefix() + ToText(index);
    Cast<ChimeraTrailWheelWedgeView>(wedge)->ShowRow(GameEngine::GetVO<ChimeraTrailWedgesInfoVO>(id), meters);
}

}
