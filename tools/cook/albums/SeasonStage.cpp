// Turns the short table of a season of cards (docs/features.md) into its rows, texts, pictures, album and pages.
#include "engine/core/text/Format.h"
#include "engine/core/text/Text.h"
#include "tools/cook/Stage.h"

namespace Com::Velquor::Cook {

namespace {

// A card, as the season's table lists it: by the name of its icon, "spiral-shell". If the card is to be called otherwise, its name follows:
// "spiral-shell=Conch".
struct ListedCard {
    // Without a "=", `find` returns `npos` and the icon is the whole entry, so "spiral-shell" gets
    // the title "Spiral Shell". With "spiral-shell=Conch" the icon ends before the "=", and the
    // title starts one character after it.
    explicit ListedCard(const std::string& entry) : icon(entry.substr(0, entry.find('='))) {
        const auto capitalized = [](const std::string& word) { return Text::ToUpper(word.substr(0, 1)) + word.substr(1); };
        title = icon != entry ? entry.substr(icon.size() + 1) : Text::Join(Text::Split(icon, '-').Select(capitalized), " ");
    }

    std::string icon, title;
};

// Writes one season and is then done with. The methods collect rows, texts, pictures and book
// covers in the members at the end of the class, and `Write` hands over what has been collected
// when all of them have run. Only the templates are handed over at once, as each is complete by
// then.
class SeasonWriter {
public:
    SeasonWriter(Kitchen& kitchen, const Source& source)
        : kitchen(kitchen), source(source), season(WholeSeason(kitchen, source)), id(source.id) {}

    void Write() {
        AllowKeys(season, {"like", "title", "colors", "landscape", "row", "rarities", "scene", "books", "drops", "exchange"});
        if (season["books"].Count() > 10 || season["scene"].Count() != season["books"].Count())
            season["books"].Fail("a season has up to ten books, and a figure in its scene for each");

        // The row holds the key of the title, not the title itself: the season "Shells" gets
        // "AlbumShells". The asset is the id of the template from `WriteAlbum`.
        JsonValue row = JsonValue::Object({{"Id", id}, {"Title", AddText(id, season["title"].AsText())}, {"Asset", id + "Album"}});
        row.Merge(season["row"]);
        for (const auto& [bookId, book] : season["books"].Members()) {
            WriteBook(bookId, book);
            // `WriteBook` has just added a cover, so the count is the number of this book, from 1.
            // Called before it, this would start at 0.
            row.Set(Format("CollectionBook{0}", covers.Count()), bookId);
        }
        rows.Ensure("CardCollectionSeason").Add(row);
        WriteDrops();
        WriteExchange();
        // Must come after all books, since the album's shelf takes their covers, and before the
        // files below, since it still adds pictures.
        WriteAlbum();
        AddFile(id + ".rows.jsonc", rows);
        AddFile(id + ".texts.jsonc", texts);
        AddFile(id + ".art.jsonc", art);
    }

private:
    // The season's table. Keys that it lacks are taken from the season that it names as "like".
    static JsonValue WholeSeason(Kitchen& kitchen, const Source& source) {
        const JsonValue own = source.Json();
        if (!own.Contains("like")) return own;
        const Source* model = kitchen.FindSource(own["like"].AsText() + ".season.jsonc");
        if (!model) own["like"].Fail("there is no such season");
        const JsonValue theirs = model->Json();
        JsonValue whole = JsonValue::Object();
        // Only these four keys can be inherited; title, colors, scene and books must be the
        // season's own. The model is read as it is written, without following a "like" of its own,
        // so it must list these keys itself.
        for (const char* key : {"row", "rarities", "drops", "exchange"}) whole.Set(key, theirs[key]);
        // Merged last, so that the season's own values win. This also brings in "like", which is
        // why `Write` allows that key.
        whole.Merge(own);
        return whole;
    }

    void AddFile(const std::string& name, const JsonValue& content) { kitchen.AddSource(source, name, content); }

    // Stores a text under a key made from the row's id and returns that key, for use in a row or,
    // after an "@", in a template.
    std::string AddText(const std::string& rowId, const std::string& text) {
        texts.Set("Album" + rowId, text);
        return "Album" + rowId;
    }

    // Works for a season and for a book, as both have "landscape" and "colors".
    static JsonValue Backdrop(const JsonValue& place, double resolution) {
        return JsonValue::Object(
            {{"recipe", "backdrop"}, {"landscape", place["landscape"]}, {"theme", place["colors"]}, {"resolution", resolution}});
    }

    // Writes a book and its cards. The picture of each card is also a figure in the scene on the book's page. The picture of the rarest
    // card is on the book's cover, too.
    void WriteBook(const std::string& bookId, const JsonValue& book) {
        AllowKeys(book, {"title", "colors", "landscape", "prize", "cards"});
        // Cards and rarities are matched by their position, so the lists must be equally long.
        if (book["cards"].Count() != season["rarities"].Count()) book.Fail("a book has a card for each of the rarities");
        const std::string title = AddText(bookId, book["title"].AsText());
        const std::string ribbon = AddText(bookId + "Ribbon", Text::ToUpper(book["title"].AsText()));
        rows.Ensure("CardCollectionBook")
            .Add(JsonValue::Object(
                {{"Id", bookId}, {"Title", title}, {"Asset", bookId + "Page"}, {"RewardId1", "Coins"}, {"RewardAmount1", book["prize"]}}));
        art.Set(bookId + "Landscape", Backdrop(book, 0.4));

        JsonValue parts = JsonValue::Object();
        // Lives outside the loop because the cover needs it afterwards. It then holds the last
        // card's picture, so the rarities must be listed with the rarest at the end.
        std::string picture;
        for (int i = 0; i < book["cards"].Count(); ++i) {
            const ListedCard card(book["cards"][i].AsText());
            // Card ids count from 1, but figures and zones from 0: the first card of "Shore" is
            // "Shore1", with "figure0" and "zoneItems0".
            const std::string cardId = Format("{0}{1}", bookId, i + 1), figure = Format("figure{0}", i);
            picture = cardId + "Picture";
            art.Set(picture, JsonValue::Object({{"icon", card.icon}, {"size", 170}, {"detail", 2}}));
            rows.Ensure("CollectionCard")
                .Add(JsonValue::Object({{"Id", cardId},
                                        {"CollectionBookId", bookId},
                                        {"Title", AddText(cardId, card.title)},
                                        {"Asset", picture},
                                        {"Rarity", season["rarities"][i]}}));
            // The card's animator is named by a relative path, which must match the figure that is
            // added under "sceneItemParent" below.
            parts.Set(Format("zoneItems{0}", i), JsonValue::Object({{"picture", picture},
                                                                    {"card", JsonValue::Object({{"id", cardId}})},
                                                                    {"sceneItemAnimators", JsonValue::Array({"../" + figure})}}));
            parts.Set("sceneItemParent/" + figure, JsonValue::Object({{"picture", picture}}));
        }
        AddFile(bookId + "Page.template.jsonc",
                JsonValue::Object(
                    {{"base", "albumPage"}, {"heading", "@" + ribbon}, {"landscape", bookId + "Landscape"}, {"children", parts}}));
        // The count is taken before the cover is added, so the first book becomes "zoneTiles0".
        covers.Set(Format("zoneTiles{0}", covers.Count()), JsonValue::Object({{"base", "albumBook"},
                                                                              {"heading", "@" + title},
                                                                              {"landscape", bookId + "Landscape"},
                                                                              {"picture", picture},
                                                                              {"bookReference", JsonValue::Object({{"id", bookId}})}}));
    }

    // Writes which items a spin may drop during the season, and how likely each is. "drops" has one entry for each bet level, from the
    // first.
    void WriteDrops() {
        // The position in the list is the bet level: the third entry of "Shells" becomes the row
        // "Shells3" with level 3.
        for (int level = 1; const JsonValue& weights : season["drops"].Items()) {
            rows.Ensure("SlotSpinChestDrop")
                .Add(JsonValue::Object({{"Id", Format("{0}{1}", id, level)},
                                        {"CollectionSeasonId", id},
                                        {"SlotBetLevel", level},
                                        {"RewardDropWeight", weights},
                                        {"TotalWeight", 1000},
                                        {"PrestigeTotalWeight", 1250}}));
            ++level;
        }
    }

    void WriteExchange() {
        for (const auto& [chest, offer] : season["exchange"].Members()) {
            JsonValue row = JsonValue::Object({{"Id", Format("{0}Sells{1}", id, chest)},
                                               {"GroupId", id},
                                               {"Cost1Item", "Star"},
                                               {"AdditionalDropProbability", 100},
                                               {"AdditionalRewardDropWeight", chest + "~1~1"}});
            // Merged after the defaults, so an offer can add columns, such as its price, or
            // replace those above.
            row.Merge(offer);
            rows.Ensure("CatalogItems").Add(row);
        }
    }

    // Writes the album's template. Each icon in the season's "scene" becomes a figure, at the `place1`, `place2` … of the base template
    // "album".
    void WriteAlbum() {
        art.Set(id + "Sky", Backdrop(season, 0.75));
        art.Set(id + "Logo", JsonValue::Object({{"recipe", "titleLogo"}, {"layout", "arched"}, {"title", LogoLines()}}));

        JsonValue scene = JsonValue::Object(), skeleton = JsonValue::Object();
        // The clip in which all figures unlocked so far stand in the scene. It starts with the
        // treasure alone and grows by one figure in each round of the loop.
        std::string standing = "breathe@treasure";
        skeleton.Ensure("clips").Set("Unlocked00Idle", standing);
        for (int number = 1; const JsonValue& icon : season["scene"].Items()) {
            const std::string place = Format("place{0}", number), figure = place + "/figure", picture = Format("{0}Figure{1}", id, number);
            art.Set(picture, JsonValue::Object({{"icon", icon}, {"size", 220}, {"detail", 2}}));
            art.Set(picture + "Gold", JsonValue::Object({{"recipe", "statue"}, {"icon", icon}, {"size", 220}, {"detail", 2}}));
            scene.Set(place, JsonValue::Object({{"active", true}, {"picture", picture}}));
            // Both skins fill the same places, so the clips work with either; "Prestige" merely
            // shows the golden pictures.
            skeleton.Ensure("skins").Ensure("Regular").Set(figure, picture);
            skeleton.Ensure("skins").Ensure("Prestige").Set(figure, picture + "Gold");

            const std::string name = Format("Unlocked{0:00}", number);
            // Set before `standing` grows, so that a figure doesn't stand and arrive at once.
            // "Unlocked02" is "breathe@treasure + figureStands@place1 + figureArrives@place2", and
            // "Unlocked02Idle" has the second figure standing as well.
            skeleton.Ensure("clips").Set(name, Format("{0} + figureArrives@{1}", standing, place));
            standing += Format(" + figureStands@{0}", place);
            skeleton.Ensure("clips").Set(name + "Idle", standing);
            ++number;
        }
        // After the loop, `standing` contains all figures, so the treasure opens in the complete
        // scene.
        skeleton.Ensure("clips").Set("VaultComplete", standing + " + treasureOpens@treasure");
        skeleton.Ensure("clips").Set("VaultCompleteIdle", standing + " + treasureShines@treasure");

        const JsonValue children = JsonValue::Object({{"sceneAnimation", JsonValue::Object({{"Skeleton", skeleton}, {"children", scene}})},
                                                      {"shelf", JsonValue::Object({{"children", covers}})}});
        AddFile(id + "Album.template.jsonc",
                JsonValue::Object({{"base", "album"}, {"sky", id + "Sky"}, {"logo", id + "Logo"}, {"children", children}}));
    }

    // Puts each word of the title on a line of its own: "Sea Shells" becomes "SEA" and "SHELLS".
    JsonValue LogoLines() const {
        JsonValue lines = JsonValue::Array();
        for (const std::string& word : Text::Split(season["title"].AsText(), ' ')) lines.Add(Text::ToUpper(word));
        return lines;
    }

    Kitchen& kitchen;
    const Source& source;
    const JsonValue season;
    const std::string id;
    // What the methods collect: rows by table, texts by key, pictures by name, and covers by their
    // place on the album's shelf.
    JsonValue rows = JsonValue::Object(), texts = JsonValue::Object(), art = JsonValue::Object(), covers = JsonValue::Object();
};

// Keeps no state itself, since several threads may use one stage at once; each file gets a writer
// of its own. `Expands` must be true, as the writer adds files that other stages then cook.
class SeasonStage : public Stage {
    std::vector<std::string> Endings() const override { return {".season.jsonc"}; }
    bool Expands() const override { return true; }
    void CookFile(Kitchen& kitchen, const Source& source) override { SeasonWriter(kitchen, source).Write(); }
};

COOK_STAGE(SeasonStage)

}

}
