// Turns the short table of the year's holidays (docs/features.md) into their rows, texts, pictures, tiles and windows.
#include "engine/core/text/Format.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "tools/cook/Stage.h"

#include <cmath>

namespace Com::Velquor::Cook {

namespace {

// Collects in memory first: `WriteHoliday` fills `rows`, `texts`, `icons` and `scenes` month by
// month, and `Write` hands them to the kitchen as four files at the end. Tiles and windows are
// handed over on the way, one file each. The class keeps references, so the kitchen, both sources
// and `year` must outlive it.
class HolidayWriter {
public:
    // Tiles and icons go into the bundle of `source`, and windows with their scenes into the bundle of `windows`.
    HolidayWriter(Kitchen& kitchen, const Source& source, const Source& windows, const JsonValue& year)
        : kitchen(kitchen), source(source), windows(windows), year(year) {}

    void Write() {
        if (year["months"].Count() != 12) year["months"].Fail("there is a holiday for each month");
        int month = 0;
        // The month comes from the place in the table, not from the id: the first entry is month
        // 1. The check for 12 entries keeps the number within what `DaysInMonth` can take.
        for (const auto& [id, holiday] : year["months"].Members()) WriteHoliday(id, holiday, ++month);
        kitchen.AddSource(source, source.id + ".rows.jsonc", rows);
        kitchen.AddSource(source, source.id + ".texts.jsonc", texts);
        kitchen.AddSource(source, source.id + "Icons.art.jsonc", icons);
        kitchen.AddSource(windows, source.id + "Scenes.art.jsonc", scenes);
    }

private:
    void WriteHoliday(const std::string& id, const JsonValue& holiday, int month) {
        AllowKeys(holiday, {"title", "kind", "icon", "landscape", "sky", "weather", "color", "colors", "row"});
        const JsonValue* kind = year["kinds"].Find(holiday["kind"].AsText());
        if (!kind) holiday["kind"].Fail("there is no such kind");
        AllowKeys(*kind, {"popup", "row", "trades", "luck", "catalog", "drops", "largeBetDrops", "week", "bonuses"});

        const std::string name = "Holiday" + id;
        WriteLooks(name, holiday, (*kind)["popup"]);
        JsonValue event = JsonValue::Object({{"Month", month},
                                             {"BottomBarIcon", name + "Icon"},
                                             {"TileAssetId", name + "Tile"},
                                             {"PopupAssetId", name + "Popup"},
                                             {"CalendarAssetId", name + "Calendar"}});
        // Merged from the general to the particular: the row for the whole year, then that of the
        // kind, and last the holiday's own.
        event.Merge(year["row"]);
        event.Merge((*kind)["row"]);
        if (const JsonValue* own = holiday.Find("row")) event.Merge(*own);
        // Several holidays can have the same kind, so its items get the holiday's id: the first
        // item of a holiday `Spring` is `SpringItem1`, which the event names in `CatalogItem1`.
        // These columns must be set before the event goes to `AddRow`, which takes a copy.
        for (int i = 0; i < (*kind)["catalog"].Count(); ++i) {
            const std::string itemId = Format("{0}Item{1}", id, i + 1);
            event.Set(Format("CatalogItem{0}", i + 1), itemId);
            AddRow("CatalogItems", itemId, (*kind)["catalog"][i]).Set("GroupId", id);
        }
        AddRow("HolidayEvents", id, event);
        WriteTrades(id, *kind);
        WriteDrops(id, *kind);
        WriteCalendar(id, *kind, month);
    }

    void WriteLooks(const std::string& name, const JsonValue& holiday, const JsonValue& popup) {
        texts.Set(name, holiday["title"]);
        icons.Set(name + "Icon", JsonValue::Object({{"icon", holiday["icon"]}, {"size", 220}}));
        const JsonValue theme =
            JsonValue::Object({{"colors", holiday["colors"]}, {"sky", holiday.Contains("sky") ? holiday["sky"] : "day"}});
        scenes.Set(name + "Scene", JsonValue::Object({{"recipe", "holidayScene"}, {"landscape", holiday["landscape"]}, {"theme", theme}}));

        const JsonValue tile =
            JsonValue::Object({{"base", "holidayTile"}, {"color", holiday["color"]}, {"icon", name + "Icon"}, {"text", "@" + name}});
        kitchen.AddSource(source, name + "Tile.template.jsonc", tile);

        const JsonValue weather = JsonValue::Object({{"base", holiday["weather"].AsText() + "Weather"}});
        JsonValue window = JsonValue::Object({{"base", popup},
                                              {"heading", "@" + name},
                                              {"icon", name + "Icon"},
                                              {"scene", name + "Scene"},
                                              {"children", JsonValue::Object({{"sky/weather", weather}})}});
        kitchen.AddSource(windows, name + "Popup.template.jsonc", window);
        const JsonValue news = JsonValue::Object({{"base", "NewGamesModal"}, {"figure", name + "Icon"}});
        kitchen.AddSource(windows, name + "News.template.jsonc", news);
        // The calendar is the popup with another base, and keeps its heading, icon, scene and
        // weather. So this change has to come after the popup is handed over.
        window.Set("base", "holidayCalendar");
        kitchen.AddSource(windows, name + "Calendar.template.jsonc", window);
    }

    // Each key of "trades" is a number of points, from which nine bundles are made. Key 10 at 500
    // coins a point gives bundles for 10 to 90 points, and the one for 20 points has 10000 coins.
    // Powers of ten as keys keep the ids apart, while 10 and 20 would both make a bundle for 20.
    void WriteTrades(const std::string& id, const JsonValue& kind) {
        for (const auto& [least, coinsEach] : kind["trades"].Members())
            for (int digit = 1; digit <= 9; ++digit) {
                const std::int64_t points = digit * JsonValue::Parse(least).AsInt64(), coins = points * coinsEach.AsInt64();
                // A key of "luck" is a factor for the coins, and its value the weight. For 10000
                // coins, a factor of 1.5 with weight 30 gives "15000~30".
                const auto draws = kind["luck"].Members().Select([&](const JsonValue::Member& luck) {
                    return Format("{0}~{1}", std::llround(JsonValue::Parse(luck.key).AsDouble() * double(coins)), luck.value.AsInt());
                });
                AddRow("HolidayEventBundles", Format("{0}Bundle{1}", id, points),
                       JsonValue::Object({{"EventId", id},
                                          {"Cost", points},
                                          {"StaticCoinReward", coins},
                                          {"RandomCoinRewardsWeightStr", Text::Join(draws, "&")}}));
            }
    }

    // Writes for each bet level how often a spin drops each holiday item. "dropChances" gives the level's chance of any item in
    // thousandths, and "drops" each item's share of that in percent.
    void WriteDrops(const std::string& id, const JsonValue& kind) {
        int level = 0;
        for (const JsonValue& chance : year["dropChances"].Items()) {
            ++level;
            // Levels count from 1. A kind without "largeBetDrops" uses "drops" for large bets too.
            const bool isLarge = level >= year["largeBetsFrom"].AsInt() && kind.Contains("largeBetDrops");
            // Percent times thousandths gives parts of 100000, which is the `TotalWeight`: a
            // chance of 40 and a share of 25 give 1000, so one spin in 100.
            const auto weights = kind[isLarge ? "largeBetDrops" : "drops"].Members().Select(
                [&](const JsonValue::Member& item) { return Format("{0}~{1}", item.key, item.value.AsInt() * chance.AsInt()); });
            AddRow("SlotSpinHolidayRewards", Format("{0}Level{1}", id, level),
                   JsonValue::Object({{"HolidayEventId", id},
                                      {"SlotBetLevel", level},
                                      {"RewardDropWeight", Text::Join(weights, "&")},
                                      {"TotalWeight", 100'000}}));
        }
    }

    // Writes a reward for each day of the month: those of "week", over and over. February has 28 days, as the same rows serve every year.
    void WriteCalendar(const std::string& id, const JsonValue& kind, int month) {
        constexpr int CommonYear = 2001;
        for (int day = 1; day <= DateTime::DaysInMonth(CommonYear, month); ++day) {
            // With a week of seven, day 8 gives the index 7 % 7 = 0 and starts again with the
            // first reward. `row` refers to the stored row, so the calls below change it in place.
            JsonValue& row =
                AddRow("CalendarRewards", Format("{0}Day{1}", id, day), RewardOf(id, kind["week"][(day - 1) % kind["week"].Count()]));
            row.Set("CalendarIndex", day);
            // The year stays as the letters "yyyy": 14 February becomes "02-14-yyyy".
            row.Set("Date", Format("{0:D2}-{1:D2}-yyyy", month, day));
        }
        // The key is the number of days as text. It is parsed so that the row holds a number.
        for (const auto& [days, reward] : kind["bonuses"].Members())
            AddRow("CalendarRewardsBonus", Format("{0}Bonus{1}", id, days), RewardOf(id, reward))
                .Set("ConsecutiveCollectionNeeded", JsonValue::Parse(days));
    }

    static JsonValue RewardOf(const std::string& id, const JsonValue& itemAndAmount) {
        return JsonValue::Object({{"CalendarId", id}, {"RewardItem", itemAndAmount[0]}, {"Amount", itemAndAmount[1]}});
    }

    // Returns the row as stored in `rows`, so that callers can add further columns to it.
    JsonValue& AddRow(std::string_view table, const std::string& id, JsonValue row) { return rows.Ensure(table).Set(id, std::move(row)); }

    Kitchen& kitchen;
    const Source &source, &windows;
    const JsonValue& year;
    JsonValue rows, texts, icons, scenes;
};

class HolidayStage : public Stage {
public:
    std::vector<std::string> Endings() const override { return {".holidays.jsonc"}; }
    bool Expands() const override { return true; }

    // Finds the file for the windows before anything is written, as the writer needs both sources.
    // The writer keeps a reference to the local `year`, which holds because it is gone at the end
    // of its statement.
    void CookFile(Kitchen& kitchen, const Source& source) override {
        const JsonValue year = source.Json();
        AllowKeys(year, {"windows", "months", "row", "dropChances", "largeBetsFrom", "kinds"});
        const Source* windows = kitchen.FindSource(year["windows"].AsText());
        if (!windows) year["windows"].Fail("there is no such file");
        HolidayWriter(kitchen, source, *windows, year).Write();
    }
};

}

COOK_STAGE(HolidayStage)

}
