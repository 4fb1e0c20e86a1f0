// The settings of single machines that are computed from several keys.
#include "engine/core/text/Parse.h"
#include "framework/core/extensions/ListExtensions.h"
#include "game/settings/SettingsConfigController.h"
#include <stdexcept>

namespace Com::Velquor::Corvane {

using SettingKind::Keep;
using TextMap = SettingsConfigController::TextMap;

// The pairs are the middles of the keys <title>…SymbolId and <title>…LandingSoundId.
const TextMap& SettingsConfigController::LandingSounds(const std::string& title, Keep when, const TextMap& soundsBySymbol) const {
    // The map is remembered under a name made from the title, such as "KittyCrownLandingSounds",
    // so a title should stand for a single set of pairs.
    return Remember<TextMap>(title + "LandingSounds", when, [&](TextMap& sounds) {
        for (const auto& [symbol, sound] : soundsBySymbol) {
            // Throws if two symbols have the same id in the settings. Two symbols may share a
            // sound, though.
            SettingKind::AddOnce(sounds, TextAt(title + symbol + "SymbolId"), TextAt(title + sound + "LandingSoundId"));
        }
    });
}

const TextMap& SettingsConfigController::KittyCrownLandingSoundDict() const {
    // The names of symbol and sound can differ: the sound for KittyCrownScatterSymbolId is read
    // from KittyCrownMoonLandingSoundId.
    static const TextMap Sounds = {{"Wild", "Cat"}, {"Scatter", "Moon"}, {"Fish", "Fish"}};
    return LandingSounds("KittyCrown", Keep::AtOnce, Sounds);
}

const TextMap& SettingsConfigController::MoonLampMaxLandingSoundsDic() const {
    static const TextMap Sounds = {{"Ingot", "GoldIngot"}, {"Wild", "Wild"}, {"Lantern", "Lantern"}};
    // Stored only when complete, so an error halfway leaves no partial map behind, unlike with
    // Keep::AtOnce above.
    return LandingSounds("MoonLampMax", Keep::WhenComplete, Sounds);
}

const TextMap& SettingsConfigController::MooseMaxTroveLandingSoundDict() const {
    // Both moose symbols use MooseMaxTroveMooseLandingSoundId, and both scatters share a sound
    // too, but the five symbol ids must differ.
    static const TextMap Sounds = {
        {"Wild", "Wild"}, {"Moose", "Moose"}, {"GoldenMoose", "Moose"}, {"ScatterStatue", "Scatter"}, {"ScatterEagle", "Scatter"}};
    return LandingSounds("MooseMaxTrove", Keep::AtOnce, Sounds);
}

std::string SettingsConfigController::StormCofferMultSoundId(int index) const {
    // `index` counts from 0 and the keys from 1, so index 0 reads StormCofferMult1SoundId.
    return TextAt(Format("StormCofferMult{0}SoundId", index + 1L));
}

std::string SettingsConfigController::MagmaQueenGetRandomReplacementSymbolId() const {
    // Draws anew on each call, so a caller that needs the same symbol again has to keep the
    // result.
    return ListExtensions::GetRandomItem(MagmaQueenReplacementSymbolsArray());
}

std::string SettingsConfigController::MaskedRiderGetRandomReplacementSymbolId() const {
    return ListExtensions::GetRandomItem(MaskedRiderReplacementSymbolsArray());
}

std::string SettingsConfigController::GetMirrorGardenDoubleSymbolsId(std::string_view symbolId) const {
    using Doubles = SettingKind::MapOf<SettingKind::Text, SettingKind::Text>;
    // A symbol without an entry stands for itself: with "a~b" in the setting, "a" gives "b" and
    // "c" gives "c".
    return Get<Doubles::CachedAtOnce>("MirrorGardenDoubleSymbols").Get(symbolId, std::string(symbolId));
}

Vec2 SettingsConfigController::GetEruptionIsleBlockSize(std::string_view blockType) const {
    // The keys are written without the X, so "TwoXThree" reads EruptionIsleTwoThreeBlockSize. An
    // unknown type gives a default Vec2 instead of an error.
    for (std::string_view known : {"One", "TwoXTwo", "TwoXThree", "ThreeXTwo", "ThreeXThree", "FourXThree", "FiveXThree"}) {
        if (blockType == known) return GetVectorFromString(TextAt(Format("EruptionIsle{0}BlockSize", Text::Replace(known, "X", ""))));
    }
    return {};
}

Vec2 SettingsConfigController::GetVectorFromString(std::string_view vectorStr, Vec2 sizeVector) {
    constexpr float AlmostZero = 9.99999944e-11f;
    // A size that is already set is returned without looking at the text. The limit applies to the
    // squared length, so a vector counts as unset below a length of about 0.00001.
    if (sizeVector.x * sizeVector.x + sizeVector.y * sizeVector.y >= AlmostZero) return sizeVector;
    // "2&3" gives {2, 3}. Pieces after the second are ignored.
    const List<std::string> pieces = StringExtensions::TrimSplit(vectorStr, '&');
    const std::optional<float> x = Parse::Float(pieces[0]), y = Parse::Float(pieces[1]);
    if (!x || !y) throw std::invalid_argument(Format("[{0}] is not a pair of numbers.", vectorStr));
    return {*x, *y};
}

}
