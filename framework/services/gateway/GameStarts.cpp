/*
 * Keeps the ids of the latest starts as one preference, separated by spaces; `Begin` puts a new id
 * in front, and `Header` reads the list back, so `Begin` must run before the first request.
 */
#include "framework/services/gateway/GameStarts.h"

#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Preferences.h"

namespace Com::Velquor::Pelmont {
namespace {

constexpr const char* Key = "GameStarts";
// Some may have ended before the backend has heard of them.
constexpr int Remembered = 4;

}

void GameStarts::Begin() {
    List<std::string> starts = Text::Split(Preferences::GetString(Key).value_or(""), ' ', Text::Empties::Drop);
    starts.Insert(0, Digest::NewGuid());
    // With four ids stored, the new one makes five, and the oldest falls off.
    if (starts.Count() > Remembered) starts.Resize(Remembered);
    Preferences::SetString(Key, Text::Join(starts, " "));
}

HttpHeader GameStarts::Header() { return {GameStartsHeader, Preferences::GetString(Key).value_or("")}; }

}
