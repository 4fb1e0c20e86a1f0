#pragma once

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Removes the highlights of the last win while a message hides the reels. At the end of a feature it also shows the base game again, with
// the symbols that have won the feature.
void EndOldWin(BaseSlotsMachineView& machine);
// Prepares the screen for a feature: removes the highlights of the last win, and shows the feature's reels and background. If the feature
// is played on the base game's reels, these show the symbols with which the machine opens.
void FreshenReels(BaseSlotsMachineView& machine);
// Shows the symbols of the last spin again, as after a restart. Changes the reels of the present game mode, even if they are spinning.
void ShowLastFace(const BaseSlotsMachineView& machine);

}
