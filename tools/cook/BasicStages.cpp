#include "engine/assets/CookedContent.h"
#include "engine/core/text/Text.h"
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

namespace {

// Cooks files with rows of the configuration. Each key is a table, and its value a list of rows, or an object with rows or plain values by
// their ids.
class RowsStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".rows.jsonc"}; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        const JsonValue tables = JsonValue::ParseFile(MachineFile::TextOf(kitchen, source), source.path);
        for (const auto& [table, rows] : tables.Members()) {
            if (rows.IsArray())
                for (const auto& row : rows.Items()) kitchen.AddRow(source, row.Line(), table, row);
            else
                for (const auto& [id, value] : rows.Members()) kitchen.AddRow(source, value.Line(), table, RowOf(id, value));
        }
    }

private:
    static JsonValue RowOf(const std::string& id, const JsonValue& value) {
        JsonValue row = JsonValue::Object({{"Id", id}});
        row.SetPlace(value);
        if (value.IsObject()) row.Members().AddRange(value.Members());
        else row.Set("Value", RowText(value));
        return row;
    }
};

// For files with localized texts by their keys. Texts are kept in groups ("sheets"). A list in a file is a group of its own, all other
// texts are in the common one.
class TextsStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".texts.jsonc"}; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        const JsonValue texts = source.Json();
        for (const auto& [name, value] : texts.Members()) {
            if (value.IsArray())
                for (const auto& text : value.Items()) kitchen.AddText(source, text.Line(), text.AsText(), text.AsText(), name);
            else kitchen.AddText(source, value.Line(), name, value.AsText());
        }
    }
};

// The kinds of resource that are stored as they are written, and have no stage of their own.
constexpr std::string_view ResourceKinds[] = {"template", "style", "material"};

// Cooks templates, styles and materials: "gold.style.jsonc" becomes the resource "gold" of the kind "style". Keeps the file's lines, so
// that later error messages can name them.
class JsonResourceStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".jsonc"}; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        const auto parts = Text::Split(source.name, '.');
        if (parts.Count() != 3) throw Fault(source, 1, "the file's name must be <id>.<kind>.jsonc");
        if (std::ranges::count(ResourceKinds, parts[1]) == 0)
            throw Fault(source, 1, Format("there are no files of the kind \"{0}\"; check the ending", parts[1]));
        source.Json();
        kitchen.AddEntry(source, 1, parts[1], source.id, MachineFile::TextOf(kitchen, source));
    }
};

// Adds files to the game's resources as they are.
class CopyStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".json", ".txt", ".woff2"}; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        if (source.name.ends_with(".json")) source.Json();
        kitchen.AddEntry(source, 1, source.name.ends_with(".woff2") ? "font" : CookedContent::TextKind, source.id, source.bytes);
    }
};

}

COOK_STAGE(RowsStage)
COOK_STAGE(TextsStage)
COOK_STAGE(JsonResourceStage)
COOK_STAGE(CopyStage)

}
