#pragma once

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Takes the old win off the reels, behind a message. When a feature is over, the base game's reels also show again what has led to it, or
// what they did when the machine opened if the feature leaves its last record to the base game.
void EndOldWin(BaseSlotsMachineView& machine);
// The same before a feature. Where it is played on the base game's own reels, they also show what they did when the machine opened.
void FreshenReels(const BaseSlotsMachineView& machine);
// Shows again what the last spin has left on the reels of the game that is played, also while they spin.
void ShowLastFace(const BaseSlotsMachineView& machine);

}
