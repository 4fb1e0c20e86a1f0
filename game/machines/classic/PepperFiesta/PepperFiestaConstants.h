#pragma once

// The machine's constants. Numbers of windows (sets of reels) include the main window, except `ADDITIONAL_WINDOWS_COUNT`. Names with `DUR`
// are in seconds.
namespace Com::Velquor::Corvane::PepperFiesta::PepperFiestaConstants {

inline constexpr int ADDITIONAL_WINDOWS_COUNT = 5, FG_INIT_WINDOWS_COUNT = 2, FG_MAX_WINDOWS_COUNT = 6;
inline constexpr float WINDOW_MOVE_Y = -280, INFO_TEXT_HEIGHT = 65;
inline constexpr float WINDOW_TRANSITION_DUR = 0.5f, INFO_TEXT_FADE_DUR = 1;
inline constexpr const char *SHERIFF_ANIM_IDLE = "Idle", *SHERIFF_ANIM_WIN = "Win", *SHERIFF_ANIM_TRAN = "Transition";
inline constexpr float SHERIFF_ANIM_TRAN_DUR = 1.8f, MONEY_BAG_LANDING_DUR = 0.35f;
inline constexpr const char* CHILI_COLLECT_ANIM = "Collect";
// How far a chili's flight curves, by the row of windows in which it starts.
inline constexpr float CHILI_PATH_HEGHTS[] = {1, 1.5f, 2};

}
