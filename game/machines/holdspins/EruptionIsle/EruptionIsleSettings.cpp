#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "engine/core/text/Parse.h"
#include <stdexcept>

namespace Com::Velquor::Corvane::EruptionIsle {

Vec2 EruptionIsleSettings::GetEruptionIsleBlockSize(std::string_view blockType) const {
    for (std::string_view known : {"One", "TwoXTwo", "TwoXThree", "ThreeXTwo", "ThreeXThree", "FourXThree", "FiveXThree"}) {
        if (blockType == known) return GetVectorFromString(TextAt(Format("EruptionIsle{0}BlockSize", Text::Replace(known, "X", ""))));
    }
    return {};
}

Vec2 EruptionIsleSettings::GetVectorFromString(std::string_view vectorStr, Vec2 sizeVector) {
    constexpr float AlmostZero = 9.99999944e-11f;
    if (sizeVector.x * sizeVector.x + sizeVector.y * sizeVector.y >= AlmostZero) return sizeVector;
    const List<std::string> pieces = StringExtensions::TrimSplit(vectorStr, '&');
    const std::optional<float> x = Parse::Float(pieces[0]), y = Parse::Float(pieces[1]);
    if (!x || !y) throw std::invalid_argument(Format("[{0}] is not a pair of numbers.", vectorStr));
    return {*x, *y};
}

}
