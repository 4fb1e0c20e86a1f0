/*
 * Implements unrelated helpers for compression, versions, HTTP status lines, the keyboard, enum
 * names and weighted draws, which share no state. The header's templates rely on two of them:
 * TryParseEnum on ParseEnumValue, which reports failure as an empty optional, and
 * GetRandomWeightedItem on GetRandomWeightedIndex, which reports it as -1.
 */
#include "framework/core/extensions/MiscUtils.h"
#include "engine/core/files/Gzip.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/Random.h"
#include "engine/core/values/Saturate.h"
#include "engine/net/Http.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Scene.h"
#include <algorithm>
#include <istream>
#include <numeric>
#include <ostream>

namespace Com::Velquor::Pelmont::MiscUtils {

std::string Zip(std::string_view text) { return Gzip::Compress(text); }
std::string Unzip(std::string_view bytes) { return Text::Repair(Gzip::Decompress(bytes)); }

// The loop tests the byte count and not the stream's state, since the last, partly filled chunk
// already sets the stream to failed but still has to be written.
void CopyStream(std::istream& source, std::ostream& destination) {
    char chunk[4096];
    while (source.read(chunk, sizeof chunk).gcount() > 0) destination.write(chunk, source.gcount());
}

int CompareVersionString(std::string_view a, std::string_view b) {
    if (a == b) return 0;
    // An empty version ranks below every other one.
    if (a.empty() || b.empty()) return a.empty() ? -1 : 1;
    const List<std::string> partsOfA = Text::Split(a, '.'), partsOfB = Text::Split(b, '.');
    if (partsOfA.Count() != partsOfB.Count()) return partsOfA.Count() - partsOfB.Count();

    for (int i = 0; i < partsOfA.Count(); ++i) {
        const std::optional<int> ofA = Parse::Int(partsOfA[i]), ofB = Parse::Int(partsOfB[i]);
        // A part that is no number ranks below one that is.
        if (!ofA || !ofB) return ofA ? 1 : -1;
        // Parts compare as numbers, so "1.10" is above "1.9". The 64-bit subtraction keeps parts
        // of opposite sign from overflowing.
        if (*ofA != *ofB) return Saturate::ToInt(std::int64_t{*ofA} - *ofB);
    }
    return 0;
}

bool HasSceneInBuildSettings(const std::string& sceneName) { return Scene::Exists(sceneName); }

// The minus sign is not a digit: "-120" has four characters and gives 3.
int Digits(std::int64_t number) { return static_cast<int>(ToText(number).size()) - (number < 0); }

std::int64_t GetResponseCode(const HttpResponse& response) { return ParseResponseCode(response.Header("STATUS")); }

std::int64_t ParseResponseCode(std::string_view statusLine) {
    const List<std::string> parts = Text::Split(statusLine, ' ');
    // A code that isn't a number gives 0 as well, so 0 means that no code could be read.
    return parts.Count() > 2 ? Parse::Long(parts[1]).value_or(0) : 0;
}

std::string GetStackTrace() {
    const std::string stack = Device::CallStack();
    return stack.empty() ? "Could not get stack trace" : stack;
}

int GetKeyboardHeight(bool) { return std::max(0, Saturate::RoundToInt(Device::KeyboardHeight())); }

float GetKeyboardHeightRatio(bool includeInput) {
    // The lower limit of 1 avoids a division by zero if the screen reports no height.
    return std::min(1.0f, static_cast<float>(GetKeyboardHeight(includeInput)) / static_cast<float>(std::max(1, Screen::Height())));
}

std::optional<int> ParseEnumValue(std::string_view text, const EnumNames& names) {
    // A number is accepted as it is, without checking that the enum has a value for it.
    if (const std::optional<int> number = Parse::Int(text)) return number;
    int bits = 0;
    for (const std::string& name : Text::Split(text, ',')) {
        const EnumNames::Entry* entry = names.Find(Text::TrimView(name));
        if (!entry) return std::nullopt;
        // Joined names are combined as bits: names with the values 1 and 2 give 3. One unknown
        // name makes the whole text fail.
        bits |= static_cast<int>(entry->value);
    }
    return bits;
}

int GetRandomWeightedIndex(const List<int>& weights) {
    // The sum is 64-bit so that large weights can't overflow it. With weights 2 and 3 the draw is
    // 0 to 5: 0 to 2 picks index 0, and 3 to 5 picks index 1.
    std::int64_t left = Random::Shared().RangeLong(0, std::accumulate(weights.begin(), weights.end(), std::int64_t{0}));
    for (int i = 0; i < weights.Count(); ++i) {
        if ((left -= weights[i]) <= 0) return i;
    }
    return -1;
}

}
