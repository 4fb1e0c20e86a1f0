#pragma once

namespace Com::Velquor::Corvane {

// The message box for a question whose YES can't be undone. There YES is red, and NO is green.
inline constexpr const char* GravePopup = "GravePopup";

}
