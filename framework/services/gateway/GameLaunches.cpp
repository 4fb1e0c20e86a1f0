#include "framework/services/gateway/GameLaunches.h"

#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Preferences.h"

namespace Com::Velquor::Pelmont {
namespace {

constexpr const char* Key = "GameLaunches";
// How many launches the header lists. The backend may not have heard of the latest ones, as the game can end before it has sent anything.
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
