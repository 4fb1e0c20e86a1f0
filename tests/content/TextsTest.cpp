/*
 * Walks the game folder's .h and .cpp sources, takes each text id written whole inside a
 * GetLocalizedString call, and expects the localization manager to have a string for it.
 */
#include "engine/core/files/Files.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "tests/support/ProjectFolder.h"
#include "tests/support/UITest.h"

#include <filesystem>

namespace Com::Velquor::Pelmont {
namespace {

using TextsTest = UITest;

// StoredTemplatesTest checks the texts that templates name.
TEST_F(TextsTest, EveryTextThatTheCodeNamesIsWritten) {
    constexpr std::string_view call = "GetLocalizedString(\"";
    int named = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ProjectFolder() + "/game")) {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
        const std::string code = Files::Read(entry.path()).value();
        // The body moves `at` past the call first, so the next find can't meet the same match
        // again.
        for (auto at = code.find(call); at != code.npos; at = code.find(call, at)) {
            at += call.size();
            const auto end = code.find('"', at);
            if (code.substr(end, 2) != "\")") continue; // the code adds the rest of this id
            const std::string id = code.substr(at, end - at);
            EXPECT_TRUE(GameEngine::LocalizationManager()->HasString(id)) << entry.path() << " shows " << id;
            ++named;
        }
    }
    // A count of zero would mean that the search matched nothing and the loop proved nothing.
    EXPECT_GT(named, 0);
}

}
}
