/*
 * Checks that a capital's outline is centred on y = 0 in each font of the list, by reading the
 * points back out of the path text.
 */
#include "tools/cook/art/Lettering.h"
#include "tests/support/ProjectFolder.h"
#include "tools/cook/art/Fonts.h"

#include <cctype>
#include <gtest/gtest.h>
#include <sstream>

namespace Com::Velquor::Cook {
namespace {

TEST(LetteringTest, CapitalsStandInTheMiddleInEveryFontWithSwashesOrWithout) {
    Lettering lettering(ProjectFolder() + "/node_modules");
    for (const Typeface& font : Fonts) {
        std::string path = lettering.Outline("E", std::string(font.name), 100, 1000);
        // With the command letters blanked, only pairs of numbers remain for the stream to read.
        for (char& each : path)
            if (std::isupper(static_cast<unsigned char>(each))) each = ' ';
        double top = 0, bottom = 0;
        std::istringstream points(path);
        for (double x, y; points >> x >> y;) top = std::min(top, y), bottom = std::max(bottom, y);
        EXPECT_NEAR(top + bottom, 0, 5) << font.name;
    }
}

}
}
