#pragma once

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Takes the old win off the reels, behind a message. When a feature is over, the base game is shown again, with what has led to the
// feature, or as the machine opened if the feature leaves its last record to the base game.
void EndOldWin(BaseSlotsMachineView& machine);
// The same before a feature, which is shown from then on. On the base game's own reels it starts as the machine opened.
void FreshenReels(BaseSlotsMachineView& machine);
// Shows again what the last spin has left on the reels of the game that is played, also while they spin.
void ShowLastFace(const BaseSlotsMachineView& machine);

}
