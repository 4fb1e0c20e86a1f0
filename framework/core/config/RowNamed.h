#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// The row of that id, and none for an empty one, which is no error here.
template <class Row> Ptr<Row> RowNamed(std::string_view id) { return id.empty() ? nullptr : GameEngine::GetVO<Row>(id); }

}
