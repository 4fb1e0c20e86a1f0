/*
 * Takes each machine file through its checks and then through the courses, which do the actual
 * cooking. The checks build on one another: the machine is read first, then its keys and file
 * names are checked, and last its pictures, whose result decides whether the courses run at all.
 * The courses list the keys that they accept, so the key check needs no change when a course is
 * added. A second, independent stage hands server files to the backend's plans as they are.
 */
#include "backend/slots/MachinePlanRecords.h"
#include "engine/core/text/Format.h"
#include "tools/cook/art/Formula.h"
#include "tools/cook/art/IconSet.h"
#include "tools/cook/machines/MachineFile.h"
#include "tools/cook/machines/SymbolLook.h"

namespace Com::Velquor::Cook {

namespace {

// Cooks the machine files: checks each, and then runs every `MachineCourse` on it.
class MachineStage : public Stage {
public:
    // Outcomes files are claimed only to find those without a machine. CookFile produces nothing
    // from them.
    std::vector<std::string> Endings() const override { return {MachineFile::Ending, ".outcomes.jsonc"}; }
    bool Expands() const override { return true; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        if (!MachineFile::IsMachine(source)) return;
        // The machine is looked up by the id of the outcomes file, so both files must share that
        // id.
        if (!source.name.ends_with(MachineFile::Ending)) {
            if (!kitchen.FindSource(source.id + MachineFile::Ending)) throw Fault(source, 1, "there is no machine for these outcomes");
            return;
        }
        const MachineFile machine(kitchen, source);
        CookReporting(kitchen, source, [&] { CheckAllKeys(machine); });
        CheckFileNames(kitchen, machine);
        // Wrong file names don't stop the cooking, but an unknown picture does, before any course
        // can use it.
        if (!KnowsPictures(kitchen, machine)) return;
        // Each course has its own CookReporting call, so that a fault is reported for that course
        // and the others still run.
        for (const MachineCourse* course : MachineCourse::All()) CookReporting(kitchen, source, [&] { course->cook(kitchen, machine); });
    }

private:
    // Reports files in the machine's folder whose names don't begin with its title or prefix, as no two files of the project may have the
    // same name.
    static void CheckFileNames(Kitchen& kitchen, const MachineFile& machine) {
        // Without a prefix this stays empty, and CheckFileNames must then ignore it: every name
        // starts with an empty string, so no file would be reported.
        const std::string prefix = machine.json["prefix"].IsText() ? machine.json["prefix"].AsText() : "";
        for (const Source* file : kitchen.Sources("")) {
            if (file->name.starts_with(machine.title) || (!prefix.empty() && file->name.starts_with(prefix))) continue;
            if (MachineFile::TitleOfFolder(file->folder) == machine.title && file->path.find('#') == std::string::npos)
                kitchen.Report(Fault(*file, 1, "a machine's files begin with its title: " + machine.title + "…"));
        }
    }

    // Whether all icons and the landscape that the machine file names exist. Reports a misspelt one here, as otherwise every sprite and
    // template that uses it would be reported.
    static bool KnowsPictures(Kitchen& kitchen, const MachineFile& machine) {
        const JsonValue& landscape = machine.json["theme"]["landscape"];
        // Only a landscape that the file names is checked here. The default that MachineTheme
        // fills in is not.
        if (landscape.IsText() && !kitchen.FindSource(landscape.AsText() + ".svg")) {
            CookReporting(kitchen, machine.source, [&] { landscape.Fail(Format("there is no landscape \"{0}\"", landscape.AsText())); });
            return false;
        }
        List<JsonValue> icons;
        AddIcons(machine.json["theme"], icons);
        CookReporting(kitchen, machine.source, [&] {
            for (const MachineSymbol& symbol : machine.symbols) {
                const SymbolLook look(machine, symbol);
                for (const JsonValue& part : look.sprite["parts"].Items()) icons.Add(part["icon"]);
            }
        });
        bool areKnown = true;
        for (const JsonValue& icon : icons) {
            // An icon that the project draws itself, as "icon-<name>.svg", needs no entry in the
            // icon set.
            if (!icon.IsText() || icon == "" || kitchen.FindSource("icon-" + icon.AsText() + ".svg")) continue;
            try {
                // The icon set is built when the first name has to be looked up, and then kept for
                // all later ones. The name is part of the cache key, so each name has its own
                // result.
                kitchen.Cached({"icon's name 1", icon.AsText()}, [&] {
                    static IconSet all(kitchen.Packages());
                    all.Require(icon.AsText());
                    return std::string("known");
                });
            } catch (const ArtError& error) {
                // The loop goes on after an unknown icon, so that one run reports all of them.
                CookReporting(kitchen, machine.source, [&] { icon.Fail(error.what()); });
                areKnown = false;
            }
        }
        return areKnown;
    }

    // Adds all icons that are named anywhere inside `value`.
    static void AddIcons(const JsonValue& value, List<JsonValue>& icons) {
        // An array is searched here and then leaves at the next check, as it isn't an object.
        if (value.IsArray())
            for (const JsonValue& item : value.Items()) AddIcons(item, icons);
        if (!value.IsObject()) return;
        for (const auto& [key, member] : value.Members())
            if (key == "icon") icons.Add(member);
            else if (key == "icons") icons.AddRange(member.Items());
            else AddIcons(member, icons);
    }

    static void CheckAllKeys(const MachineFile& machine) {
        std::vector<std::string_view> keys{"base", "temper", "prefix", "reels", "rows", "symbols", "modes"}, symbolKeys{"id"};
        for (const MachineCourse* course : MachineCourse::All()) {
            keys.insert(keys.end(), course->keys.begin(), course->keys.end());
            symbolKeys.insert(symbolKeys.end(), course->symbolKeys.begin(), course->symbolKeys.end());
        }
        // A key is allowed in every mode as soon as one course lists it, whichever course that is.
        for (const MachineMode& mode : machine.modes) {
            AllowKeys(mode.json, keys);
            for (const auto& [name, symbol] : mode.json["symbols"].Members()) {
                if (!machine.FindSymbol(name)) symbol.Fail("a mode can change the machine's symbols, but add none");
                AllowKeys(symbol, symbolKeys);
            }
        }
    }
};

// Cooks the files that only the backend may read.
class ServerFileStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".server.json"}; }
    void CookFile(Kitchen& kitchen, const Source& source) override {
        // The bytes are stored unparsed, with the file's id as the entry's name.
        kitchen.AddEntry(source, 1, Server::MachinePlanFolder, source.id, source.bytes);
    }
};

}

COOK_STAGE(MachineStage)
COOK_STAGE(ServerFileStage)

}
