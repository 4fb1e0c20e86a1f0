#pragma once

// The precompiled header of the tests.
#include "engine/Prelude.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
