#pragma once
#include "backend/slots/Spin.h"

// The bars in the state of a spin's bet. A `table` is the machine's own, of their kinds.
namespace Com::Velquor::Server::WalkingBars {

// Each moves one row down, or leaves.
void Walk(Spin& spin);
// One enters at the top.
void Add(Spin& spin, const std::string& kind);
List<Cell> Cells(Spin& spin, std::string_view table);

}
