/*
 * Checks how command line arguments are read over preset options: named ones replace their value,
 * the rest keep theirs, and bad input throws.
 */
#include "engine/platform/Application.h"

#include <gtest/gtest.h>

namespace Com::Velquor {
namespace {

ApplicationOptions OptionsOf(const std::vector<const char*>& arguments) {
    ApplicationOptions options{.scene = "Start"};
    options.Read(arguments);
    return options;
}

TEST(ApplicationTest, OptionsChangeOnlyWhatTheyName) {
    const ApplicationOptions options = OptionsOf({"--size", "844x475", "--portrait", "--frames", "0"});
    EXPECT_EQ(std::tuple(options.width, options.height, options.isPortrait, options.frames, options.scene),
              std::tuple(844, 475, true, 0, "Start"));
}

TEST(ApplicationTest, WhatIsNotUnderstoodIsRefused) {
    // A size needs both numbers within limits, and a frame count takes neither a sign nor a
    // trailing letter, though 0 is valid above. The last argument labels a failing case.
    const std::vector<const char*> cases[] = {{"--fast"},         {"--show"},         {"--size", "844"},    {"--size", "9x99999"},
                                              {"--frames", "-1"}, {"--frames", "3s"}, {"--day", "someday"}, {"--off-screen"}};
    for (const auto& arguments : cases) EXPECT_THROW(OptionsOf(arguments), std::invalid_argument) << arguments.back();
}

}
}
