#pragma once
#include "engine/core/Dictionary.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/Corvane.h"
#include "game/casino/config/SlotsEnum.h"

namespace Com::Velquor::Corvane {

// The texts on symbols that are worth money: an amount, or the name of a jackpot. Symbols about which the reply says nothing, such as those
// that roll past on a turning reel, get a random text.
class Values {
public:
    // The texts for symbols without an entry in the reply, with their weights in the random draw. A text is a jackpot's name, or a number
    // that stands for that many times the bet: { "2": 30, "Gold": 1 }.
    using Fillers = Dictionary<std::string, int>;

    // Returns the text on a symbol. `entry` is what the reply says about the symbol: a jackpot, whose name is returned, or an amount, which
    // is returned in digits. If it is null, as for a symbol that only rolls past, returns a random text from `fillers`.
    template <class Entry> static std::string TextOf(const Entry* entry, const Fillers& fillers, std::int64_t bet) {
        if (!entry) return Draw(fillers, bet);
        if (const auto jackpot = entry->JackpotEnum(); jackpot != JackpotTypeEnum::None) return std::string(NameOf(jackpot));
        return entry->Value > 0 ? std::to_string(entry->Value) : "";
    }
    static std::string Draw(const Fillers& fillers, std::int64_t bet);
    // The text as a label shows it: "1500000" becomes 1.5M, and a name stays as it is.
    static std::string Shown(const std::string& text);
    // Shows the text on the label. If the label's scene object also has a JackpotLooks, that styles a jackpot's name.
    static void Write(Label& label, const std::string& text);
};

// Says how a money symbol's label shows jackpots: for each jackpot's name a text style, the picture of a medal, and the key of the text
// that the player reads. Put it on the label's scene object.
class JackpotLooks : public Component {
public:
    // Shows the jackpot's name on the label, in that jackpot's style and with its medal. `text` may be the name that replies use, or the
    // one that the player reads.
    void Dress(Label& label, const std::string& text);
    // The name that the player reads for that jackpot: from the JackpotLooks on the label's scene object, or else the usual one.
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
