/*
 * Turns a parameter into text from the one field that its type uses; texts, enum names and absent
 * values share `text`.
 */
#include "framework/services/analytics/AnalyticsData.h"

#include "engine/core/text/Format.h"

namespace Com::Velquor::Pelmont {

std::string AnalyticsValue::ToString() const {
    switch (type) {
    case Type::Int32:
    case Type::Int64: return ToText(whole);
    // The float was stored as a double. Narrowing it again gives back the exact original, so 0.1f
    // isn't written as 0.10000000149.
    case Type::Float32: return ToText(float(real));
    case Type::Float64: return ToText(real);
    case Type::Bool: return ToText(whole != 0);
    default: return text;
    }
}

}
