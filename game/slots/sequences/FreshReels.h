#pragma once

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Takes the old win off the reels, behind a message.
void EndOldWin(const BaseSlotsMachineView& machine);
// The same before a feature. Where it is played on the base game's own reels, they also show what they did when the machine opened.
void FreshenReels(const BaseSlotsMachineView& machine);

}
