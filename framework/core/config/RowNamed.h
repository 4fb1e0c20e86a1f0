#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// The row of that id. Null, without an error, if the id is empty.
template <class Row> Ptr<Row> RowNamed(std::string_view id) { return id.empty() ? nullptr : GameEngine::GetVO<Row>(id); }

}
