#include "framework/services/gateway/GameLaunches.h"

#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Preferences.h"

namespace Com::Velquor::Pelmont {
namespace {

constexpr const char* Key = "GameLaunches";
// How many starts of the game each request names, the present one first. The backend then knows that the earlier ones are over, and refuses
// their requests if they arrive late.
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
