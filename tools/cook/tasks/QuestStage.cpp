// Turns quests as their author writes them (docs/features.md) into rows, texts and pictures. SizeStage then adds larger versions for
// players with larger bets.
#include "engine/core/text/Format.h"
#include "engine/core/text/Text.h"
#include "tools/cook/Stage.h"

namespace Com::Velquor::Cook {

namespace {

// Gathers the rows, texts and art of one file's quests in four objects and hands them to the
// kitchen as new sources once all quests are written. It keeps references to the kitchen and both
// sources, which must outlive it.
class QuestWriter {
public:
    // Icons go into the bundle of `source`, and pictures that only the quests' window shows into the bundle of `window`.
    QuestWriter(Kitchen& kitchen, const Source& source, const Source& window)
        : kitchen(kitchen), source(source), window(window), file(source.Json()) {}

    void Write() {
        AllowKeys(file, {"sizes", "isForClans", "vipPoints", "quests"});
        sized.Set("sizes", file["sizes"]);
        for (const auto& [id, quest] : file["quests"].Members()) WriteQuest(id, quest);
        kitchen.AddSource(source, source.id + ".sized.jsonc", sized);
        kitchen.AddSource(source, source.id + ".texts.jsonc", texts);
        kitchen.AddSource(source, source.id + "Icons.art.jsonc", icons);
        kitchen.AddSource(window, source.id + "Window.art.jsonc", pictures);
    }

private:
    void WriteQuest(const std::string& id, const JsonValue& quest) {
        AllowKeys(quest, {"title", "line", "icons", "colors", "card", "row", "tasks"});
        // These ids tie the row to its texts and pictures, so each is used both where the thing is
        // defined and in the row.
        const std::string name = "Quest" + id, thumb = "questThumb" + id, banner = "questBanner" + id;
        texts.Set(name, quest["title"]);
        texts.Set(name + "Description", quest["line"]);
        icons.Set(thumb, JsonValue::Object({{"icon", quest["icons"][0]}, {"size", 150}}));
        pictures.Set(banner, JsonValue::Object({{"recipe", "heroGroup"}, {"icons", quest["icons"]}, {"resolution", 0.65}}));

        JsonValue lines = JsonValue::Array();
        bool hasChain = false;
        for (const auto& [key, task] : quest["tasks"].Members()) {
            hasChain |= task.IsArray();
            // `lines` holds the tasks before this one, so at the third of three tasks it counts 2.
            const bool isLast = lines.Count() == quest["tasks"].Count() - 1;
            // A chain is an array, and its key names the machine: under `Lion` in quest `Q` it
            // plays at `LionSlots`, and its tasks are `QLion1`, `QLion2` and so on. Either way one
            // id is added to the quest.
            lines.Add(task.IsArray() ? WriteChain(id + key, key + "Slots", task, isLast) : WriteTask(id + key, task));
        }
        JsonValue& row = sized.Ensure("Quests").Set(id, JsonValue::Object({{"Type", hasChain ? "Chained" : "Regular"},
                                                                           {"IsClanQuest", !file["isForClans"].IsNull()},
                                                                           {"Title", name},
                                                                           {"Description", name + "Description"},
                                                                           {"ThumbId", thumb},
                                                                           {"BannerId", banner},
                                                                           {"Color", quest["colors"]},
                                                                           {"VIPPoints", ""},
                                                                           {"QuestItems", lines}}));
        AddCard(row, quest["card"]);
        // The points are looked up by the name of the quest's card. Without an entry the field
        // keeps the empty text from above.
        if (const JsonValue* points = file["vipPoints"].Find(quest["card"].AsText())) row.Set("VIPPoints", *points);
        // Comes last, so that the author's own fields meet a finished row, with card and points in
        // place.
        if (quest.Contains("row")) row.Merge(quest["row"]);
    }

    // Writes a chain of tasks at one machine, each of which unlocks the next. The inbox brings their rewards. But if the chain ends the
    // quest, the player collects the last reward in the quest's window.
    std::string WriteChain(const std::string& id, const std::string& machine, const JsonValue& tasks, bool endsQuest) {
        for (int i = 0; i < tasks.Count(); ++i) {
            const std::string taskId = WriteTask(Format("{0}{1}", id, i + 1), tasks[i]);
            // WriteTask has stored the row under this id. What is set here goes on top of it and
            // replaces the machine and the way of reward that WriteTask chose.
            JsonValue& row = sized.Ensure("QuestsItems").Ensure(taskId);
            row.Set("TargetGame", machine);
            row.Set("GroupId", id);
            const bool isEnd = i == tasks.Count() - 1;
            // Ids count from 1 and `i` from 0, so this task is `i + 1` and the next `i + 2`.
            if (!isEnd) row.Set("NextQuestItemId", Format("{0}{1}", id, i + 2));
            // In a chain of three that ends the quest, the values are true, true and false. In a
            // chain elsewhere in the quest, all three are true.
            row.Set("SendRewardToInbox", !isEnd || !endsQuest);
        }
        // The quest lists only the first task. The others are reached from it through
        // `NextQuestItemId`.
        return id + "1";
    }

    // Writes the row of one task of a quest. A task without a title, text or icon of its own gets the usual one for its goal, such as
    // winning free games.
    std::string WriteTask(const std::string& id, const JsonValue& task) {
        AllowKeys(task,
                  {"goal", "amount", "machine", "symbols", "title", "text", "icon", "minutes", "clanPoints", "coins", "gems", "card"});
        const std::string& goal = task["goal"].AsText();
        // Starts with the usual fields for the goal. The lines below replace those for which the
        // task brings its own.
        JsonValue& row = sized.Ensure("QuestsItems")
                             .Set(id, JsonValue::Object({{"TriggerSubtype", goal},
                                                         {"TriggerAmount", task["amount"]},
                                                         {"Title", "QuestGoal" + goal},
                                                         {"Description", (task["amount"] == 1 ? "QuestTaskOne" : "QuestTask") + goal},
                                                         {"ThumbId", "questGoal" + goal},
                                                         {"ShowProgress", true},
                                                         {"SendRewardToInbox", !file["isForClans"].IsNull()}}));
        // The row holds the id of a text and not the text itself: a title of task `Q1` is stored
        // as `QuestTaskQ1Title`.
        for (const auto& [key, field] : {std::pair("title", "Title"), {"text", "Description"}}) {
            if (!task.Contains(key)) continue;
            row.Set(field, Format("QuestTask{0}{1}", id, field));
            texts.Set(row[field].AsText(), task[key]);
        }
        if (task.Contains("icon")) {
            // The colors take turns by the number of pictures so far, which includes the banners.
            // The first quest's banner is already there, so its first icon is green. A picture
            // added in front therefore shifts the colors of those after it.
            constexpr const char* Colors[] = {"Blue", "Green", "Purple", "Gold", "Red"};
            row.Set("ThumbId", "questGoal" + id);
            pictures.Set("questGoal" + id, JsonValue::Object({{"recipe", "medallion"},
                                                              {"size", 116},
                                                              {"icon", task["icon"]},
                                                              {"color", Colors[pictures.Count() % std::size(Colors)]}}));
        }
        if (task.Contains("machine")) row.Set("TargetGame", task["machine"].AsText() + "Slots");
        if (task.Contains("symbols")) row.Set("TriggerTargetItemId", task["symbols"]);
        if (task.Contains("minutes")) row.Set("TimeLimitMinutes", task["minutes"]);
        // Rewards are numbered without gaps, in the order of the list below and not that of the
        // task. With coins and gems alone, coins are number 1 and gems number 2.
        int rewards = 0;
        for (const auto& [key, item] : {std::pair("clanPoints", "ClanXP"), {"coins", "Coins"}, {"gems", "Gems"}}) {
            if (!task.Contains(key)) continue;
            row.Set(Format("RewardId{0}", ++rewards), item);
            row.Set(Format("RewardAmount{0}", rewards), task[key]);
        }
        AddCard(row, task["card"]);
        return id;
    }

    // Serves quests and tasks alike. Without a card the row gets neither field.
    static void AddCard(JsonValue& row, const JsonValue& card) {
        if (card.IsNull()) return;
        row.Set("ScratcherType", card);
        row.Set("ScratcherWinType", "MatchThree");
    }

    Kitchen& kitchen;
    const Source &source, &window;
    const JsonValue file;
    // `pictures` goes to the window's bundle, the other three to that of the quests' file.
    JsonValue sized = JsonValue::Object(), texts = JsonValue::Object(), icons = JsonValue::Object(), pictures = JsonValue::Object();
};

class QuestStage : public Stage {
    std::vector<std::string> Endings() const override { return {".quests.jsonc"}; }
    bool Expands() const override { return true; }

    void CookFile(Kitchen& kitchen, const Source& source) override {
        const Source* window = kitchen.FindSource("questWindow.bundle.jsonc");
        // Checked before anything is written, since the writer needs the window's bundle for its
        // banners and medallions.
        if (!window) throw Fault(source, 0, "the quests' window has no bundle");
        QuestWriter(kitchen, source, *window).Write();
    }
};

COOK_STAGE(QuestStage)

}

}
