#pragma once
#include "engine/core/List.h"
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

namespace Com::Velquor::Pelmont {

// One value in a service's address, as text: a missing one is "null", flags are "true" and "false".
struct ServiceField {
    ServiceField(std::string text = {}) : text(std::move(text)) {}
    ServiceField(std::string_view text) : text(text) {}
    ServiceField(const char* text) : text(text ? text : "null") {}
    template <std::same_as<bool> T> ServiceField(T flag) : text(flag ? "true" : "false") {}
    template <std::integral T> requires(!std::same_as<T, bool>) ServiceField(T number) : text(std::to_string(number)) {}
    template <class T> ServiceField(const std::optional<T>& value) : ServiceField(value ? ServiceField(*value) : ServiceField("null")) {}
    ServiceField(std::nullopt_t) : text("null") {}

    // Marks a field as secret, such as a token, code or receipt. It is sent as it is, but masked in logs and reports.
    static ServiceField Secret(ServiceField field) {
        field.isSecret = true;
        return field;
    }

    std::string text;
    bool isSecret = false;
};

// The values that follow the method in a service's address. `WithPlayer` puts the player's id and the configuration's version before them,
// and `WithConfig` only the version. Both are read when the call is sent.
struct ServiceFields {
    static ServiceFields WithPlayer(List<ServiceField> values = {}) { return {true, true, std::move(values)}; }
    static ServiceFields WithConfig(List<ServiceField> values = {}) { return {false, true, std::move(values)}; }
    static ServiceFields Only(List<ServiceField> values) { return {false, false, std::move(values)}; }

    bool addPlayerId = false, addGameConfigVersion = false;
    List<ServiceField> values;
};

namespace ServiceUtils {

// Joins the escaped fields with "/". The first one must not be empty: it would be left out, and the backend would take the next one for it.
std::string PrepFields(bool addPlayerId, bool addGameConfigVersion, const List<ServiceField>& fields, bool maskSecrets = false);

std::string PlayerIdField();
std::string GameConfigVersionField();
std::string PlayerIdAndConfigFields();

}
}
