#pragma once
#include "engine/core/text/Parse.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/ui/debugging/IDebugConsole.h"
#include "game/Corvane.h"

#include <tuple>

namespace Com::Velquor::Corvane {

// The commands and shortcuts of one feature in the testers' console. `Destroy` removes them.
class BaseCheats : public Object {
public:
    explicit BaseCheats(Ref<IDebugConsole> console) : console(std::move(console)) {}

    void RegisterCheat(const std::string& cheat, CheatCommand command, const std::string& helpMsg);
    void CreateShortcut(const std::string& shortcut, const std::string& command, std::optional<Color> color = {});
    virtual void Destroy();

    // Converts a command's text into values. For one type, the whole text is converted; for several, its parts between commas. Throws if a
    // part is missing or has the wrong form.
    template <class First, class... Rest> static auto ExtractParams(std::string_view text) {
        if constexpr (sizeof...(Rest) == 0) return Convert<First>(text);
        else {
            List<std::string> parts = StringExtensions::TrimSplit(text, ',');
            return std::tuple{Take<First>(parts), Take<Rest>(parts)...};
        }
    }
    // Like ExtractParams, but also returns the text's remaining parts, as the last value.
    template <class... T> static std::tuple<T..., List<std::string>> ExtractParamsWithExtra(std::string_view text) {
        List<std::string> parts = StringExtensions::TrimSplit(text, ',');
        const std::tuple<T...> values{Take<T>(parts)...};
        return std::tuple_cat(values, std::tuple(parts));
    }

private:
    template <class T> static T Convert(std::string_view text) {
        if constexpr (std::is_same_v<T, bool>) return Parse::Bool(text).value();
        else if constexpr (std::is_same_v<T, int>) return Parse::Int(text).value();
        else if constexpr (std::is_same_v<T, std::int64_t>) return Parse::Long(text).value();
        else if constexpr (std::is_floating_point_v<T>) return T(Parse::Double(text).value());
        else return T(text);
    }
    template <class T> static T Take(List<std::string>& parts) { return Convert<T>(parts.TakeAt(0)); }

    Ref<IDebugConsole> console;
    List<std::string> shortcutsStrings, cheatsStrings;
};

}
