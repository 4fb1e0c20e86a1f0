// Turns puzzles and their milestones (docs/features.md) into rows and texts. A milestone brings the player pieces of the puzzle and other
// rewards. SizeStage then adds larger versions for players with larger bets.
#include "engine/core/text/Format.h"
#include "tools/cook/Stage.h"

namespace Com::Velquor::Cook {

namespace {

class PuzzleStage : public Stage {
    std::vector<std::string> Endings() const override { return {".puzzles.jsonc"}; }
    bool Expands() const override { return true; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        const JsonValue file = source.Json();
        AllowKeys(file, {"sizes", "puzzles", "milestones"});
        JsonValue sized = JsonValue::Object({{"sizes", file["sizes"]}}), texts;
        for (const auto& [id, puzzle] : file["puzzles"].Members()) {
            AllowKeys(puzzle, {"title", "gifts"});
            texts.Set(Format("Puzzle{0}Title", id), puzzle["title"]);
            sized.Ensure("Puzzles").Set(id, JsonValue::Object({{"Title", Format("Puzzle{0}Title", id)},
                                                               {"PuzzleAssetId", "puzzle" + id},
                                                               {"NumberOfPieces", PiecesIn(file["milestones"])}}));
            WriteMilestones(id, puzzle["gifts"], file["milestones"], sized.Ensure("PuzzleMilestones"));
        }
        kitchen.AddSource(source, source.id + ".sized.jsonc", sized);
        kitchen.AddSource(source, source.id + ".texts.jsonc", texts);
    }

    static int PiecesIn(const JsonValue& milestones) {
        return milestones.Items().Count([](const JsonValue& milestone) { return !milestone.Contains("title"); });
    }

    // Writes a row for each milestone of a puzzle. A milestone without a title brings a piece of the puzzle. Each of the others brings the
    // next one of the `gifts`.
    static void WriteMilestones(const std::string& id, const JsonValue& gifts, const JsonValue& milestones, JsonValue& rows) {
        int level = 0, pieces = 0, given = 0;
        for (const JsonValue& milestone : milestones.Items()) {
            AllowKeys(milestone, {"points", "title", "rewards"});
            const bool isPiece = !milestone.Contains("title");
            const JsonValue title = isPiece ? JsonValue(Format("PuzzlePiece{0}", ++pieces)) : milestone["title"];
            const std::string& shared = milestone["rewards"].AsText();
            const std::string rewards = isPiece ? "PuzzlePiece~1&" + shared : Format("{0}&{1}", shared, gifts[given++].AsText());
            ++level;
            rows.Set(Format("{0}{1}", id, level), JsonValue::Object({{"PuzzleId", id},
                                                                     {"Level", level},
                                                                     {"Title", title},
                                                                     {"TotalPointsRequired", milestone["points"]},
                                                                     {"Rewards", rewards}}));
        }
    }
};

COOK_STAGE(PuzzleStage)

}

}
