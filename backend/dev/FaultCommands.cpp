#include "backend/dev/DevCommand.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {
namespace {

using Words = DevCommand::Words;

Fault FaultNamed(const std::string& word) {
    using Kind = Fault::Kind;
    static constexpr std::pair<std::string_view, Kind> kinds[] = {{"http", Kind::Http}, {"silence", Kind::Silence}, {"lose", Kind::Lose},
                                                                  {"cut", Kind::Cut},   {"damage", Kind::Damage},   {"echo", Kind::Echo}};
    for (const auto& [name, kind] : kinds)
        if (name == word) return {kind};
    return {Kind::Code, Parse::Int(word).value()};
}

std::string Fail(Call& call, const Words& words) {
    Fault fault = FaultNamed(words[0]);
    for (int i = 1; i < words.Count(); ++i) {
        if (const auto times = Parse::Int(words[i])) fault.times = *times;
        else fault.match = words[i];
    }
    call.Core().Faults().pending.Add(fault);
    return "ok";
}

std::string Delay(Call& call, const Words& words) {
    call.Core().Faults().delaySeconds = Parse::Int(words[0]).value() / 1000.0;
    return "ok";
}

// Makes all clients load this version of the configuration or the texts. The CDN must have it, or they would restart for ever.
std::string Require(Call& call, const Words& words) {
    const bool isConfig = words[0] == "config";
    if (!isConfig && words[0] != "texts") Throw("Neither config nor texts");
    const std::string file = Format(isConfig ? "ClientConfigs/game_config_{0}.bytes" : "ClientConfigs/Localization/EN-US_{0}.bytes",
                                    Text::Replace(words[1], ".", "_"));
    if (!Files::IsSafePath(file) || !Files::Exists(Files::Combine(call.Core().CdnFolder(), file))) Throw(file + " is not served");
    Faults& faults = call.Core().Faults();
    (isConfig ? faults.requiredConfigVersion : faults.requiredLocalizationVersion) = words[1];
    return "ok";
}

std::string Kill(Call& call, const Words&) {
    call.Core().CloseSockets("Closed on command");
    return "ok";
}

template <bool Faults::*Switch> std::string TurnOn(Call& call, const Words&) {
    call.Core().Faults().*Switch = true;
    return "ok";
}

std::string Heal(Call& call, const Words&) {
    call.Core().Faults() = {};
    return "ok";
}

const DevCommand faultCommands[] = {{"fail <result code|http|silence|lose|cut|damage|echo> [part of a method or path] [times]", Fail},
                                    {"delay <ms>", Delay},
                                    {"require <config|texts> <version>", Require},
                                    {"kill socket", Kill},
                                    {"refuse socket", TurnOn<&Faults::refusesSockets>},
                                    {"mute pong", TurnOn<&Faults::mutesPong>},
                                    {"heal", Heal}};

}
}
