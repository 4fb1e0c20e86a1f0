#include "framework/services/gateway/GameLaunches.h"

#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Preferences.h"

namespace Com::Velquor::Pelmont {
namespace {

constexpr const char* Key = "GameLaunches";
// Each start of the game has an id. This is how many of the latest ids each request sends in its header. One isn't enough: if the game ends
// before it has sent anything, the backend never hears of that start.
constexpr int Remembered = 4;

}

void GameLaunches::Begin() {
    List<std::string> launches = Text::Split(Preferences::GetString(Key).value_or(""), ' ', Text::Empties::Drop);
    launches.Insert(0, Digest::NewGuid());
    if (launches.Count() > Remembered) launches.Resize(Remembered);
    Preferences::SetString(Key, Text::Join(launches, " "));
}

HttpHeader GameLaunches::Header() { return {GameLaunchesHeader, Preferences::GetString(Key).value_or("")}; }

}
