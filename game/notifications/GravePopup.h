#pragma once

namespace Com::Velquor::Corvane {

// The message box for what can't be taken back: YES is red there, and NO green.
inline constexpr const char* GravePopup = "GravePopup";

}
