// Gives quests and puzzles several sizes: a player who bets more is asked for more and gets more (docs/features.md).
#include "engine/core/text/Format.h"
#include "engine/core/text/Text.h"
#include "tools/cook/Stage.h"

#include <cmath>

namespace Com::Velquor::Cook {

namespace {

// Copies quests and puzzles for players who usually bet at least `usualBet`. The copies ask for more and give larger prizes.
class Enlarger {
public:
    Enlarger(const std::string& usualBet, const JsonValue& size) : usualBet(usualBet), size(size) {}

    std::string IdFor(const std::string& id) const { return Format("{0}From{1}", id, usualBet); }

    JsonValue Quest(const std::string& id, JsonValue quest) const {
        for (JsonValue& task : quest.Ensure("QuestItems").Items()) task = IdFor(task.AsText());
        ImproveCard(quest);
        return Puzzle(id, std::move(quest));
    }

    JsonValue Puzzle(const std::string& id, JsonValue puzzle) const {
        puzzle.Set("Original", id);
        puzzle.Set("MinUsualBet", JsonValue::Parse(usualBet));
        return puzzle;
    }

    JsonValue Task(const std::string&, JsonValue task) const {
        for (const char* link : {"GroupId", "NextQuestItemId"})
            if (JsonValue* other = task.Find(link)) *other = IdFor(other->AsText());
        Multiply(task, "TriggerAmount", UnitOf(task["TriggerSubtype"].AsText()));
        for (int i = 1; i <= 3; ++i)
            if (task[Format("RewardId{0}", i)] == Coins) Multiply(task, Format("RewardAmount{0}", i), "prizes");
        ImproveCard(task);
        return task;
    }

    JsonValue Milestone(const std::string&, JsonValue milestone) const {
        milestone.Set("PuzzleId", IdFor(milestone["PuzzleId"].AsText()));
        Multiply(milestone, "TotalPointsRequired", "points");
        List<std::string> rewards = Text::Split(milestone["Rewards"].AsText(), '&');
        const char* coins = rewards.Any([](const std::string& reward) { return reward.starts_with("PuzzlePiece"); }) ? "pieces" : "prizes";
        for (std::string& reward : rewards) {
            const List<std::string> parts = Text::Split(reward, '~');
            if (parts[0] == Coins) reward = Format("{0}~{1}", Coins, Enlarged(JsonValue::Parse(parts[1]).AsInt64(), coins));
            else if (parts[0].ends_with(Card))
                reward = Format("{0}{1}~{2}", Better(parts[0].substr(0, parts[0].size() - Card.size())), Card, parts[1]);
        }
        milestone.Set("Rewards", Text::Join(rewards, "&"));
        return milestone;
    }

private:
    static constexpr std::string_view Coins = "Coins", Card = "Scratcher";

    // Returns the name of the factor in `size` by which players with a higher bet must do more for this kind of goal. Empty if they must do
    // the same as others, because the goal depends on luck, as with big wins.
    static std::string_view UnitOf(std::string_view goal) {
        if (goal == "Bet" || goal == "CoinsWon") return "stakes";
        for (const char* counted : {"NumberOfSpins", "WinningSpins", "SymbolCount", "WildSymbolCount", "LandSymbols"})
            if (goal == counted) return "counts";
        return "";
    }

    // Players who usually bet more get better scratch cards. Returns the metal of their card: it is better than `metal` by as many steps as
    // "metals" says in the file. Two steps make Gold of Bronze.
    std::string Better(const std::string& metal) const {
        static const List<std::string> metals{"Bronze", "Silver", "Gold", "Platinum", "Diamond"};
        const int finer = metals.IndexOf(metal) + (size.Contains("metals") ? size["metals"].AsInt() : 0);
        return metals[std::min(finer, metals.Count() - 1)];
    }
    void ImproveCard(JsonValue& row) const {
        if (JsonValue* type = row.Find("ScratcherType")) *type = Better(type->AsText());
    }

    // Multiplies the amount of a goal or a prize, for players with a higher usual bet. `unit` names the factor in `size`; without this
    // factor, the amount stays the same. Rounds results from 20 on to a multiple of five, as no task should ask for 23 spins.
    std::int64_t Enlarged(std::int64_t amount, std::string_view unit) const {
        const double enlarged = double(amount) * (size.Contains(unit) ? size[unit].AsDouble() : 1);
        return enlarged < 20 ? std::llround(enlarged) : std::llround(enlarged / 5) * 5;
    }
    void Multiply(JsonValue& row, std::string_view amount, std::string_view unit) const {
        row.Set(amount, Enlarged(row[amount].AsInt64(), unit));
    }

    const std::string& usualBet;
    const JsonValue& size;
};

class SizeStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".sized.jsonc"}; }
    bool Expands() const override { return true; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        const JsonValue file = source.Json();
        AllowKeys(file, {"sizes", "Quests", "QuestsItems", "Puzzles", "PuzzleMilestones"});
        for (const auto& [usualBet, size] : file["sizes"].Members())
            AllowKeys(size, {"stakes", "counts", "points", "pieces", "prizes", "metals"});

        JsonValue rows;
        const auto write = [&](const char* table, JsonValue (Enlarger::*enlarged)(const std::string&, JsonValue) const) {
            for (const auto& [id, row] : file[table].Members()) {
                rows.Ensure(table).Set(id, row);
                for (const auto& [usualBet, size] : file["sizes"].Members()) {
                    const Enlarger enlarger(usualBet, size);
                    rows.Ensure(table).Set(enlarger.IdFor(id), (enlarger.*enlarged)(id, row));
                }
            }
        };
        write("Quests", &Enlarger::Quest);
        write("QuestsItems", &Enlarger::Task);
        write("Puzzles", &Enlarger::Puzzle);
        write("PuzzleMilestones", &Enlarger::Milestone);
        kitchen.AddSource(source, source.id + ".rows.jsonc", rows);
    }
};

}

COOK_STAGE(SizeStage)

}
