#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Enum.h"

#include <optional>

namespace Com::Velquor::Pelmont {

// One parameter of an analytics event. It keeps the type it was given; without a value it is absent.
class AnalyticsValue {
public:
    enum class Type : std::uint8_t { Absent, Text, Int32, Int64, Float32, Float64, Bool, Enum };

    AnalyticsValue() = default;
    AnalyticsValue(std::nullopt_t) {}
    AnalyticsValue(std::string value) : type(Type::Text), text(std::move(value)) {}
    AnalyticsValue(std::string_view value) : type(Type::Text), text(value) {}
    AnalyticsValue(const char* value) : type(Type::Text), text(value) {}
    AnalyticsValue(std::int32_t value) : type(Type::Int32), whole(value) {}
    AnalyticsValue(std::int64_t value) : type(Type::Int64), whole(value) {}
    AnalyticsValue(float value) : type(Type::Float32), real(value) {}
    AnalyticsValue(double value) : type(Type::Float64), real(value) {}
    AnalyticsValue(bool value) : type(Type::Bool), whole(value) {}
    template <NamedEnum E> AnalyticsValue(E value) : type(Type::Enum), text(NameOf(value)) {}
    template <class T> AnalyticsValue(const std::optional<T>& value) : AnalyticsValue(value ? AnalyticsValue(*value) : AnalyticsValue()) {}

    Type GetType() const { return type; }
    bool IsAbsent() const { return type == Type::Absent; }
    // Each of these getters returns an empty text or 0 if the value is of another kind.
    const std::string& TextOrName() const { return text; }
    std::int64_t Whole() const { return whole; }
    double Real() const { return real; }
    // "True" or "False" for a flag; empty when absent.
    std::string ToString() const;

    bool operator==(const AnalyticsValue&) const = default;

private:
    Type type = Type::Absent;
    std::int64_t whole = 0;
    double real = 0;
    std::string text;
};

// The parameters of an event, or the properties of a user, in the order they were added.
using AnalyticsData = Dictionary<std::string, AnalyticsValue>;

struct AnalyticsAttribute {
    std::string ValueString() const { return Value.ToString(); }

    std::string Name;
    AnalyticsValue Value;
};

struct AnalyticsMetric {
    std::string Name;
    std::int64_t Value = 0;
};

}
