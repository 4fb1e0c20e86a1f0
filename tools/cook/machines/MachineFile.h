#pragma once
#include "tools/cook/Stage.h"

namespace Com::Velquor::Cook {

struct MachineSymbol {
    std::string name; // as the machine's files call it: "Seven"
    std::string id;   // the id of the symbol's configuration row: "SP_Seven"
    JsonValue json;
    // Whether the machine has changed or added this symbol. If not, it uses the symbol's row, sprite and template from the file on which
    // the machine is based.
    bool isOwn = true;
};

// One game mode of a machine. `json` has the machine's keys, some of them replaced by the mode's own.
struct MachineMode {
    std::string name; // "" for the base game, "Free", "Bonus", …
    std::string id;   // the id of the mode's configuration row
    JsonValue json;
    List<int> rows; // how many rows each reel has
};

// A machine as its *.machine.jsonc and *.outcomes.jsonc describe it, together with the files on which they are based. Every ${…} is filled
// in. To report a mistake in a value, call its `Fail`, which names the file and line.
class MachineFile {
public:
    static constexpr const char* Ending = ".machine.jsonc";
    // The name of the file on which every machine is based, directly or through other files.
    static constexpr const char* Root = "plain";
    // Whether the file describes a machine. If its name starts with a small letter, it is only a base for others.
    static bool IsMachine(const Source& source);
    // The title of the machine to which the folder belongs: "PeakPrize" for game/machines/classic/PeakPrize and all below it. Empty for any
    // other folder.
    static std::string TitleOfFolder(const std::string& folder);
    // Returns the text of another file in a machine's folder, with every ${…} filled in from the machine. Line numbers stay the same, so
    // that an error names the right line.
    static std::string TextOf(const Kitchen& kitchen, const Source& source);

    MachineFile(const Kitchen& kitchen, const Source& source);

    // Finds a symbol by its name, and fails for an unknown one.
    const MachineSymbol& Symbol(const JsonValue& name) const;
    const MachineSymbol* FindSymbol(std::string_view name) const;
    std::string ReelTemplateId(int rows) const { return title + (rows == modes[0].rows[0] ? "Reel" : "ReelOf" + std::to_string(rows)); }
    // In respins, each cell of the grid is a reel. All cells of a column share one row of the configuration. The id of that row is this
    // prefix and the column's number.
    std::string CellReelPrefix() const {
        const JsonValue* given = json["respins"].Find("reelPrefix");
        return given ? given->AsText() : title + "Cell";
    }
    // The numbers of rows, besides the usual one, for which the machine has reel templates.
    List<int> FurtherHeights() const {
        return json["heights"].Items().Select([](const JsonValue& rows) { return rows.AsInt(); });
    }

    const Source& source;
    std::string title;
    List<std::string> family; // the machine's title and the names of all files that it is based on, the nearest first
    JsonValue own;            // the machine's file as it was written, without the files that it is based on
    JsonValue json, outcomes;
    List<MachineSymbol> symbols;
    List<MachineMode> modes; // the base game first

private:
    void FillIn(JsonValue& value) const;
    // Returns the JSON text with its placeholders filled in: ${Title} with the machine's title, ${Name} with a symbol's id, and
    // "$numbers.Name" or ${numbers.Name} with that value from the machine's files.
    std::string FilledIn(std::string text, const std::string& place) const;
    const JsonValue& ValueAt(const std::string& path, const std::string& place) const;
};

// Cooks one part of every machine file, such as its rows, its look or its lobby tile. Define it as a static object. `cook` may add rows,
// texts and further files. `keys` and `symbolKeys` are the keys that it reads, in the file itself and in each of its symbols. The cook
// reports keys that no MachineCourse reads.
struct MachineCourse {
    using Cooker = void (*)(Kitchen&, const MachineFile&);
    MachineCourse(Cooker cook, std::vector<std::string_view> keys, std::vector<std::string_view> symbolKeys = {});
    static const std::vector<const MachineCourse*>& All();

    Cooker cook;
    std::vector<std::string_view> keys, symbolKeys;
};

// Returns what `value` says for one reel. A list has an item for each reel; anything else counts for all reels.
const JsonValue& ForReel(const JsonValue& value, int reel);

}
