#pragma once
#include "engine/core/Dictionary.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/Corvane.h"
#include "game/casino/config/SlotsEnum.h"

namespace Com::Velquor::Corvane {

// What money symbols say: the jackpot or the amount of their entry in the reply. Symbols without an entry, as on a turning reel, get a
// random filler.
class Values {
public:
    // Weights, by times the bet or by a text: { "2": 30, "Gold": 1 }.
    using Fillers = Dictionary<std::string, int>;

    // An entry is any record with JackpotEnum and Value. The text is a name or plain digits, and empty when there is nothing to say.
    template <class Entry> static std::string TextOf(const Entry* entry, const Fillers& fillers, std::int64_t bet) {
        if (!entry) return Draw(fillers, bet);
        if (const auto jackpot = entry->JackpotEnum(); jackpot != JackpotTypeEnum::None) return std::string(NameOf(jackpot));
        return entry->Value > 0 ? std::to_string(entry->Value) : "";
    }
    static std::string Draw(const Fillers& fillers, std::int64_t bet);
    // As a label shows it: "1500000" reads 1.5M, and a name stays as it is.
    static std::string Shown(const std::string& text);
    // Shows it on the label; a jackpot in the look that the JackpotLooks beside the label have for it.
    static void Write(Label& label, const std::string& text);
};

// Stands beside the label of a money symbol and knows, by a jackpot's name, its lettering, its medal and the key of what the
// player reads instead.
class JackpotLooks : public Component {
public:
    // The text may also be what another label reads.
    void Dress(Label& label, const std::string& text);
    // What the machine's players call that jackpot, also where its symbol has only a medal, or no label at all.
    static std::string NameOf(const Ref<Label>& label, const std::string& jackpot);

private:
    Ptr<TextStyle> plainStyle;

    Dictionary<std::string, Ptr<TextStyle>> styles;
    Dictionary<std::string, std::string> textKeys;
    Dictionary<std::string, Ptr<Sprite>> medals;
    Ref<Image> medal;

    OPTIONAL(medal)
    FIELDS(JackpotLooks, Component, styles, textKeys, medals, medal)
};

}
