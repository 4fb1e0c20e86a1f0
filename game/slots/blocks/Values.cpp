#include "game/slots/blocks/Values.h"

#include "engine/core/text/Parse.h"
#include "engine/core/values/Random.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/extensions/IntegerExtensions.h"

namespace Com::Velquor::Corvane {

std::string Values::Draw(const Fillers& fillers, std::int64_t bet) {
    std::string drawn;
    double sum = 0;
    for (const auto& [text, weight] : fillers)
        if (weight > 0 && Random::Shared().Chance(weight / (sum += weight))) drawn = text;
    const std::optional<double> times = Parse::Double(drawn);
    return times ? std::to_string(Saturate::RoundToLong(*times * double(bet))) : drawn;
}

std::string Values::Shown(const std::string& text) {
    const std::optional<std::int64_t> amount = Parse::Long(text);
    return amount ? IntegerExtensions::FormatWithCommas(*amount, true) : text;
}

}
