#include "tools/cook/machines/MachineAims.h"

#include "engine/core/text/Format.h"
#include "engine/core/text/Text.h"
#include "tools/cook/machines/WordPicture.h"

namespace Com::Velquor::Cook {

namespace {

constexpr int MostSteps = 3, MostWordsOfALine = 8;
// The room for the cards that tell the player what to play for, on a landscape and on a portrait screen. With `isColumn`, they lie one
// below the other.
struct Sheet {
    Box page, steps, trick;
    double hintY;
    bool isColumn;
};
constexpr Sheet WideSheet{{0, -45, 1648, 690}, {0, 99, 1648, 440}, {0, -290, 1648, 262}, -360, false};
constexpr Sheet UprightSheet{{0, -30, 850, 1560}, {0, 180, 850, 1140}, {0, -610, 850, 380}, -530, true};
constexpr double Gap = 38, WidestCard = 800, TallestCard = 520;
// The largest size of a card that shows, without words, how to win a jackpot.
constexpr double WidestWay = 740, TallestWay = 300;

// These must equal the values in the templates "aimTrick" and "jackpotMeter".
constexpr double TrickWordsX = 425, MeterWidth = 310;
// The jackpots' colours, the highest jackpot last. They must be those of the template "jackpotMeters".
constexpr const char* JackpotColors[] = {"Gold", "Green", "Blue", "Purple", "Red"};

class Aims {
public:
    Aims(Kitchen& kitchen, const MachineFile& machine) : kitchen(kitchen), machine(machine) {
        AllowKeys(aims, {"hint", "freeHint", "title", "steps", "trick", "jackpots"});
    }

    void Cook(JsonValue& sceneChildren) {
        if (aims.Contains("hint")) sceneChildren.Set("restHint", Hint(TextOf(aims["hint"], "Hint")));
        if (aims.Contains("freeHint")) {
            JsonValue hint = Hint(TextOf(aims["freeHint"], "FreeHint"));
            hint.Set("OnlyIn", JsonValue::Object({{"modes", JsonValue::Array({"Free"})}}));
            sceneChildren.Set("freeHint", hint);
        }
        if (!aims.Contains("steps")) return;
        JsonValue pages = JsonValue::Object();
        AddFirstPage(pages);
        AddJackpotsPage(pages);
        sceneChildren.Set("infoScreenView", JsonValue::Object({{"children", pages}}));
    }

private:
    JsonValue Hint(const std::string& text) const {
        return JsonValue::Object({{"base", "restHint"}, {"text", text}, {"at", JsonValue::Array({0, sheet.hintY})}});
    }

    void AddFirstPage(JsonValue& pages) {
        const JsonValue& steps = aims["steps"];
        if (steps.Count() > MostSteps) steps.Fail(Format("there is room for {0} steps", MostSteps));
        JsonValue cards = CardsIn(aims.Contains("trick") ? sheet.steps : sheet.page, steps.Items(), "Step");
        if (steps.Count() > 1)
            for (int i = 0; i < steps.Count(); ++i)
                cards.Members()[i]
                    .value.Ensure("children")
                    .Set("number", JsonValue::Object({{"base", "aimNumber"}, {"text", ToText(i + 1)}}));
        if (aims.Contains("trick"))
            cards.Set("trick", CardOf(aims["trick"], "Trick", sheet.trick, sheet.isColumn ? "aimCard" : "aimTrick"));
        AddPage(pages, "aims", "Aims", TextOf(aims["title"], "Title"), cards);
        pages.Set("rules", JsonValue::Object({{"before", "payTable"}}));
    }

    // Adds a page that shows how to win each jackpot, except those that a step on the first page already shows.
    void AddJackpotsPage(JsonValue& pages) {
        const JsonValue jackpots = aims.Contains("jackpots") ? aims["jackpots"] : Medals();
        List<JsonValue> ways;
        for (const auto& [name, way] : jackpots.Members()) ways.Add(way).Set("jackpot", name);
        for (const auto& [name, jackpot] : machine.json["jackpots"].Members())
            if (!told.Contains(name) && !jackpots.Contains(name))
                aims.Fail(Format("the aims don't say how to win the jackpot \"{0}\"", name));
        if (ways.IsEmpty()) return;
        const bool haveWords = ways.Any([](const JsonValue& way) { return way.Contains("title"); });
        AddPage(pages, "jackpots", "Jackpots", "@JackpotsPageTitle", haveWords ? CardsIn(sheet.page, ways, "Jackpot") : SmallCards(ways));
    }

    // On a machine with a "pick", the player turns over medals, and three equal ones win a jackpot. Returns for each jackpot a card that
    // shows its three medals, the highest jackpot first. Empty for other machines.
    JsonValue Medals() const {
        JsonValue medals = JsonValue::Object();
        if (!machine.json.Contains("pick")) return medals;
        const auto& jackpots = machine.json["jackpots"].Members();
        for (int i = jackpots.Count() - 1; i >= 0; --i)
            medals.Set(jackpots[i].key, JsonValue::Object({{"show", Format("medalOf{0}Tier^×3", jackpots[i].key)}}));
        return medals;
    }

    // Adds a page to the machine's info screen, before the pay table. `./play --show` can show the page alone.
    void AddPage(JsonValue& pages, const char* name, const char* ending, const std::string& heading, const JsonValue& cards) {
        const JsonValue page = JsonValue::Object(
            {{"base", sheet.isColumn ? "aimsColumn" : "aimsPage"}, {"title", heading}, {"machine", machine.title}, {"children", cards}});
        kitchen.AddSource(machine.source, machine.title + ending + ".template.jsonc", page);
        pages.Set(name, JsonValue::Object({{"base", machine.title + ending}, {"before", "payTable"}}));
    }

    JsonValue CardsIn(const Box& room, const List<JsonValue>& cards, const std::string& name) {
        JsonValue children = JsonValue::Object();
        const int count = cards.Count();
        const double length = sheet.isColumn ? room.height : room.width, most = sheet.isColumn ? TallestCard : WidestCard;
        const double size = std::min(most, (length - (count - 1) * Gap) / count);
        for (int i = 0; i < count; ++i) {
            const double along = Along(i, count, size);
            const Box box = sheet.isColumn ? Box{room.x, room.y - along, room.width, size} : Box{room.x + along, room.y, size, room.height};
            children.Set(Format("card{0}", i), CardOf(cards[i], Format("{0}{1}", name, i + 1), box, "aimCard"));
        }
        return children;
    }

    // Lays out cards without words in rows. Each card has a picture of how a jackpot is won, and the jackpot's meter beside it.
    JsonValue SmallCards(const List<JsonValue>& ways) {
        const int count = ways.Count(), inRow = sheet.isColumn ? 1 : count == 4 ? 2 : 3, rows = (count + inRow - 1) / inRow;
        const double width = std::min(WidestWay, (sheet.page.width + Gap) / inRow - Gap);
        const double height = std::min(TallestWay, (sheet.page.height + Gap) / rows - Gap);
        JsonValue children = JsonValue::Object();
        for (int i = 0; i < count; ++i) {
            const int row = i / inRow;
            const double x = Along(i % inRow, std::min(inRow, count - row * inRow), width), y = -Along(row, rows, height);
            children.Set(Format("card{0}", i), SmallCardOf(ways[i], {sheet.page.x + x, sheet.page.y + y, width, height}));
        }
        return children;
    }

    JsonValue SmallCardOf(const JsonValue& way, const Box& box) {
        AllowKeys(way, {"show", "jackpot"});
        const double pictureWidth = box.width - MeterWidth - 60;
        JsonValue children = PictureOf(machine, way, {(pictureWidth - box.width) / 2 + 22, 0, pictureWidth, box.height - 44}, false);
        children.Set("jackpot", MeterOf(way["jackpot"]));
        children.Ensure("jackpot").Merge(
            JsonValue::Object({{"anchor", "right"}, {"at", WholePair(-MeterWidth / 2 - 20, 0)}, {"scale", 1}}));
        JsonValue keys = JsonValue::Object(
            {{"base", "aimCard"}, {"at", WholePair(box.x, box.y)}, {"size", WholePair(box.width, box.height)}, {"children", children}});
        keys.SetPlace(way);
        return keys;
    }

    // The distance of a thing from the middle of a row in which `count` things of that size stand side by side.
    static double Along(int index, int count, double size) { return (index - (count - 1) / 2.0) * (size + Gap); }

    JsonValue CardOf(const JsonValue& card, const std::string& name, const Box& box, const char* base) {
        AllowKeys(card, {"show", "reels", "rows", "title", "line", "jackpot"});
        const bool isTrick = name == "Trick", isWide = isTrick && !sheet.isColumn;
        JsonValue keys = JsonValue::Object({{"base", base},
                                            {"at", WholePair(box.x, box.y)},
                                            {"size", WholePair(box.width, box.height)},
                                            {"title", TextOf(card["title"], name + "Title")}});
        keys.SetPlace(card);
        if (isTrick) keys.Set("plate", "trickThemed");
        if (card.Contains("line")) keys.Set("line", TextOf(card["line"], name + "Line"));

        // The height that the card's title needs, with its line of text and its jackpot's meter if it has them. The picture gets the rest.
        const double words = card.Contains("jackpot") ? 214 : card.Contains("line") ? 146 : 112;
        JsonValue children = isWide ? PictureOf(machine, card, {-375, 0, 780, 214}, true)
                                    : PictureOf(machine, card, {0, words / 2 - 10, box.width - 44, box.height - words - 40}, false);
        if (card.Contains("jackpot")) {
            children.Set("jackpot", MeterOf(card["jackpot"]));
            if (isWide) children.Ensure("jackpot").Merge(JsonValue::Object({{"anchor", "center"}, {"at", WholePair(TrickWordsX, -50)}}));
        }
        if (!card.Contains("line"))
            keys.Set("titleAt", isWide ? WholePair(TrickWordsX, card.Contains("jackpot") ? 62 : 0) : WholePair(0, words - 50));
        keys.Set("children", children);
        return keys;
    }

    JsonValue MeterOf(const JsonValue& jackpot) {
        const auto timesOf = [](const JsonValue& value) { return value.IsObject() ? value["times"].AsDouble() : value.AsDouble(); };
        const JsonValue& all = machine.json["jackpots"];
        if (!all.Contains(jackpot.AsText())) jackpot.Fail(Format("{0} has no jackpot \"{1}\"", machine.title, jackpot.AsText()));
        told.Add(jackpot.AsText());
        const int higher = all.Members().Count([&](const auto& other) { return timesOf(other.value) > timesOf(all[jackpot.AsText()]); });
        return JsonValue::Object({{"base", "aimJackpot"}, {"jackpot", jackpot}, {"color", JackpotColors[std::max(0, 4 - higher)]}});
    }

    // Adds a text of the machine and returns its key.
    std::string TextOf(const JsonValue& text, const std::string& name) {
        if (Text::Split(text.AsText(), ' ').Count() > MostWordsOfALine) text.Fail(Format("say it in {0} words", MostWordsOfALine));
        const std::string key = machine.title + "Aims" + name;
        kitchen.AddText(machine.source, text.Line(), key, text.AsText());
        return "@" + key;
    }

    Kitchen& kitchen;
    const MachineFile& machine;
    const JsonValue& aims = machine.json["aims"];
    const Sheet& sheet = machine.json["config"]["IsVertical"] == true ? UprightSheet : WideSheet;
    List<std::string> told; // the jackpots for which a card already shows how to win them
};

}

void CookAims(Kitchen& kitchen, const MachineFile& machine, JsonValue& sceneChildren) { Aims(kitchen, machine).Cook(sceneChildren); }

}
