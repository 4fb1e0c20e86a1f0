#pragma once

// What nearly every source file needs; compiled once as the precompiled header.
#include "engine/core/Clock.h"
#include "engine/core/Color.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <chrono>
#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <variant>
#include <vector>
