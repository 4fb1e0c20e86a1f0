#include "engine/animation/Clip.h"
#include "tools/cook/Stage.h"

namespace Com::Velquor::Cook {
namespace {

// Turns each clip in a *.clips.jsonc file into a resource, and reports those with faults.
class ClipStage final : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".clips.jsonc"}; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        const JsonValue file = source.Json();
        for (const auto& [id, json] : file.Members()) {
            try {
                Clip().ReadJson(json);
                kitchen.AddEntry(source, json.Line(), Clip::Kind, id, json.ToText());
            } catch (const JsonError& error) {
                kitchen.Report(Fault(source, json.Line(), "\"" + id + "\": " + error.problem));
            }
        }
    }
};

}

COOK_STAGE(ClipStage)

}
