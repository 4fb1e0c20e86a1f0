/*
 * Turns the sprites that art files declare into atlas pages, and into records that say where each
 * sprite lies on them. The first bundle to arrive fills a studio with recipes, palettes and icon
 * names, which later bundles share. Within a bundle, art files become a list of orders, each order
 * gets its drawing, and only then is the layout made, since it needs the drawings' pixel sizes.
 * Rendering goes through the kitchen's cache, with keys made from the drawings' text. From the
 * layout on, an order is known by its index, so the list must not change any more.
 */
#include "engine/core/Json.h"
#include "engine/core/files/Files.h"
#include "engine/render/SpriteRecords.h"
#include "tools/cook/Stage.h"
#include "tools/cook/art/AtlasLayout.h"
#include "tools/cook/art/Drawing.h"
#include "tools/cook/art/Painter.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <libxml/parser.h>
#include <optional>

namespace Com::Velquor::Cook {

namespace {

// Each icon is drawn once at this size and then used as a picture. Icons are full of filters, which take longer on a larger canvas.
constexpr int IconPixels = 640;
// On turning reels, sprites are blurred up and down by `Smear` canvas units. A blurred picture has `SmearedAcross` pixels for each canvas
// unit of its width, and `SmearedAlong` for each of its height.
constexpr double Smear = 120, SmearedAcross = 0.25, SmearedAlong = 0.09;

// A bool becomes 1 or 0, so formulas meet it as a number. Lists and objects are converted item by
// item through recursion.
ArtValue ValueOf(const JsonValue& json) {
    if (json.IsText()) return json.AsText();
    if (json.IsBool()) return double(json.AsBool());
    if (json.IsNumber()) return json.AsDouble();
    ArtValue value;
    if (json.IsArray()) {
        value.kind = ArtValue::Kind::List;
        for (const JsonValue& item : json.Items()) value.items.push_back(ValueOf(item));
    } else {
        for (const auto& [key, member] : json.Members()) value.Add(key, ValueOf(member));
    }
    return value;
}

// Adds to `theme` what an art file says: a list of five colours, or an object with that list as "colors" and further values.
void AddTheme(ArtValue& theme, const JsonValue& json) {
    // A missing theme adds nothing, so callers can pass the theme of a file or sprite without
    // looking whether there is one.
    if (json.IsNull()) return;
    if (json.IsObject()) {
        // "colors" goes through this function again, so its list gets the same check for five
        // items as a theme that is nothing but a list.
        for (const auto& [name, value] : json.Members())
            if (name == "colors") AddTheme(theme, value);
            else theme.Add(name, ValueOf(value));
        return;
    }
    if (!json.IsArray() || json.Count() != 5) json.Fail("a theme is five colours: glow, main, deep, ground, ink");
    int index = 0;
    for (const char* name : {"glow", "main", "deep", "ground", "ink"}) theme.Add(name, ValueOf(json[index++]));
}

SpriteEdges EdgesOf(const Drawing::Edges& edges) { return {float(edges[0]), float(edges[1]), float(edges[2]), float(edges[3])}; }

// A sprite that an art file declares, and what is needed to draw it and put it on an atlas page.
struct Order {
    // Not owned. The source must outlive the order, because errors and entries are reported with
    // it.
    const Source* source;
    int line;
    std::string id;
    ArtValue values;
    ArtValue theme;
    // Empty until CookBundle has made the drawing, and still empty if that failed. Such orders are
    // removed before packing, so everything from Pack on uses it without a check.
    std::optional<Drawing> drawing;
    bool isApart = false, isSmeared = false;

    // Names what the picture is made from and serves as its cache key. The id is left out, so two
    // sprites that look the same can share one rendering. A drawing of 200 by 100 pixels with
    // detail 2 gives "200x100x2", followed by its SVG text. `drawing` must be set.
    std::string Key() const {
        return std::to_string(drawing->pixelWidth) + "x" + std::to_string(drawing->pixelHeight) + "x" + std::to_string(drawing->detail) +
               drawing->body;
    }
};

// Draws the sprites that the art files of a bundle declare and packs them into its atlas.
class ArtStage : public Stage {
public:
    // Palettes and recipes are listed too, although CookBundle reads only the art files among its
    // sources. Stock asks the kitchen for the others, and a bundle without art files makes no
    // atlas.
    std::vector<std::string> Endings() const override { return {".art.jsonc", ".palette.jsonc", ".svg"}; }

    void CookBundle(Kitchen& kitchen, const std::string& bundle, const std::vector<const Source*>& sources) override {
        // Bundles that arrive while the first one is stocking wait here until it is done. If Stock
        // throws, the flag stays unset, and the next bundle starts again with a new studio.
        std::call_once(isStocked, [&] { Stock(kitchen); });
        std::vector<Order> orders;
        for (const Source* source : sources)
            if (source->name.ends_with(".art.jsonc")) CookReporting(kitchen, *source, [&] { ReadOrders(*source, orders); });

        // Each task fills only its own order, and the vector keeps its size meanwhile, so the
        // references stay valid.
        kitchen.ForEach(orders.size(), [&](std::size_t i) {
            Order& order = orders[i];
            try {
                order.drawing.emplace(*studio, order.values, &order.theme);
            } catch (const ArtError& error) {
                // An ArtError doesn't know which art file it came from, so the sprite's place and
                // id are added here.
                throw Fault(*order.source, order.line, order.id + ": " + error.what());
            }
        });
        // When the constructor throws, `emplace` leaves the optional empty. This drops those
        // sprites, and the rest of the bundle can still be packed.
        std::erase_if(orders, [](const Order& order) { return !order.drawing; });
        if (!orders.empty()) Pack(kitchen, bundle, orders);
    }

private:
    void Stock(Kitchen& kitchen) {
        // libxml2 needs its global state set up by one thread before several threads parse.
        xmlInitParser();
        studio.emplace(kitchen.Packages());
        // The list of names is cached under the text of package.json, so it is made anew when an
        // update of the package changes that file.
        if (const auto version = Files::Read(kitchen.Packages() / "@iconify-json/fluent-emoji/package.json"))
            studio->icons.Know(kitchen.Cached({"icons' names 1", *version}, [&] { return studio->icons.Names(); }));
        for (const Source* source : kitchen.Sources(".svg")) {
            CookReporting(kitchen, *source, [&] {
                // The name ends at the first dot, so "coin.svg" and "coin.old.svg" would both be
                // the recipe "coin" and clash.
                std::string name = source->name.substr(0, source->name.find('.'));
                if (!studio->recipes.try_emplace(name, *source).second) throw Fault(*source, 1, "another recipe is named \"" + name + "\"");
            });
        }
        for (const Source* source : kitchen.Sources(".palette.jsonc")) {
            CookReporting(kitchen, *source, [&] {
                // `file` is declared in the loop's head because it must live as long as the loop
                // goes through its members.
                for (const JsonValue file = ObjectOf(*source); const auto& [name, value] : file.Members()) {
                    // Names must be unique across all palette files, not just within one, as they
                    // all end up in one palette.
                    if (studio->palette.Find(name)) value.Fail("another palette has \"" + name + "\"");
                    studio->palette.Add(name, ValueOf(value));
                }
            });
        }
    }

    static JsonValue ObjectOf(const Source& source) {
        JsonValue file = source.Json();
        if (!file.IsObject()) file.Fail("the file must hold an object");
        return file;
    }

    // Adds one order for each sprite, or one for each value of its "each". The id "coin{n}" with
    // "each": {"n": [1, 2]} gives "coin1" and "coin2", which have `n` as 1 and 2 among their
    // values. Orders that were added before a faulty sprite stay in the list.
    static void ReadOrders(const Source& source, std::vector<Order>& orders) {
        const JsonValue file = ObjectOf(source);
        for (const auto& [id, sprite] : file.Members()) {
            if (id == "theme") continue;
            if (!sprite.IsObject()) sprite.Fail(id + ": a sprite is an object");
            Order order{&source, sprite.Line(), id, ValueOf(sprite)};
            // Only a real `true` counts. The number 1 leaves the flag off.
            order.isApart = sprite["apart"].IsBool() && sprite["apart"].AsBool();
            order.isSmeared = sprite["smeared"].IsBool() && sprite["smeared"].AsBool();
            AddTheme(order.theme, file["theme"]);
            AddTheme(order.theme, sprite["theme"]);
            const JsonValue& each = sprite["each"];
            if (each.IsNull()) {
                orders.push_back(std::move(order));
                continue;
            }
            // If "each" has the wrong form, the name stays empty. Then the check below looks for
            // "{}" in the id and for a list without a name, which ends in the error message.
            std::string name = each.IsObject() && each.Count() == 1 ? each.Members()[0].key : "";
            std::size_t gap = id.find("{" + name + "}");
            if (gap == id.npos || !each[name].IsArray())
                each.Fail(id + ": \"each\" lists the values of the name that the id has in braces");
            for (const JsonValue& value : each[name].Items()) {
                // `order` is a local variable and not an item of the vector, so it survives when
                // the vector grows. Each copy starts with the braces still in its id, which is why
                // `gap` fits all of them.
                Order& sibling = orders.emplace_back(order);
                sibling.id.replace(gap, name.size() + 2, ValueOf(value).AsText());
                sibling.values.Add(name, ValueOf(value));
            }
        }
    }

    // How many pixels a picture must have to get an atlas page of its own, so that it isn't loaded along with other pictures. Only bundles
    // that the game loads at its start have this limit. It is higher in content/, whose pictures are seen everywhere.
    static int FewestPixelsApart(const Kitchen& kitchen, const std::string& bundle) {
        // With INT_MAX, only `isApart` counts here. A drawing has at most 4096 by 4096 pixels, so
        // the product in Pack fits an int and stays below this.
        if (!kitchen.IsLoadedAtStart(bundle)) return INT_MAX;
        return bundle == "builtin" ? 350 * 350 : 180 * 180;
    }

    // Lays out the pages, adds a texture for each, and then adds the sprites' records and the
    // atlas record. `orders`, `sizes`, `layout.places` and `smeared` all have the same index. For
    // the bundle "reels", the pages are "reelsAtlas0" and so on, and the blurred ones
    // "reelsAtlasSmeared0" and so on.
    void Pack(Kitchen& kitchen, const std::string& bundle, const std::vector<Order>& orders) {
        const std::string atlas = bundle + "Atlas";
        const int fewestApart = FewestPixelsApart(kitchen, bundle);
        std::vector<AtlasLayout::Size> sizes;
        for (const Order& order : orders) {
            const int width = order.drawing->pixelWidth, height = order.drawing->pixelHeight;
            sizes.push_back({width, height, order.isApart || width * height >= fewestApart});
        }
        AtlasLayout layout(sizes);
        auto pageId = [&](std::size_t page) { return atlas + std::to_string(page); };

        const Order& first = orders.front();
        // A page holds sprites from several files, so its entry is put down to the first order.
        kitchen.ForEach(layout.pages.size(), [&](std::size_t page) {
            kitchen.AddEntry(*first.source, first.line, "texture", pageId(page), Page(kitchen, layout, int(page), orders));
        });

        const std::vector<SpriteFrame> smeared = PackSmeared(kitchen, atlas + "Smeared", orders);
        AtlasRecord record{atlas};
        for (std::size_t i = 0; i < orders.size(); ++i) {
            const Drawing& drawing = *orders[i].drawing;
            auto [page, x, y] = layout.places[i];
            // The sprite's size, overhang and border are in canvas units, while the frame on the
            // page is in pixels. A sprite without a blurred copy has a frame with an empty page
            // name, and its smear is 0.
            SpriteRecord sprite{atlas,
                                float(drawing.width),
                                float(drawing.height),
                                EdgesOf(drawing.overhang),
                                EdgesOf(drawing.border),
                                {pageId(page), x, y, sizes[i].width, sizes[i].height},
                                smeared[i],
                                smeared[i].page.empty() ? 0 : float(Smear)};
            kitchen.AddEntry(*orders[i].source, orders[i].line, "sprite", orders[i].id, ToJson(sprite));
            record.sprites.Add(orders[i].id);
        }
        kitchen.AddEntry(*first.source, first.line, "atlas", atlas, ToJson(record));
    }

    // Packs blurred copies of the sprites that are marked as "smeared", which reels show while they turn. Returns the copies' places in the
    // atlas. They have pages of their own, which small devices load in full size, as they have few pixels already.
    std::vector<SpriteFrame> PackSmeared(Kitchen& kitchen, const std::string& pageName, const std::vector<Order>& orders) {
        std::vector<const Order*> members;
        std::vector<AtlasLayout::Size> sizes;
        for (const Order& order : orders) {
            if (!order.isSmeared) continue;
            const Drawing& drawing = *order.drawing;
            // Edges come as left, bottom, right, top, so 0 and 2 add to the width, and 1 and 3 to
            // the height. The blur needs room at both ends. A sprite of 200 by 200 units without
            // overhang gets 200 * 0.25 = 50 pixels across and (200 + 240) * 0.09 = 39.6, so 40,
            // along.
            const double across = drawing.width + drawing.overhang[0] + drawing.overhang[2];
            const double along = drawing.height + drawing.overhang[1] + drawing.overhang[3] + 2 * Smear;
            members.push_back(&order);
            sizes.push_back({int(std::ceil(across * SmearedAcross)), int(std::ceil(along * SmearedAlong))});
        }
        const AtlasLayout layout(sizes);
        kitchen.ForEach(layout.pages.size(), [&](std::size_t page) {
            // The blurred size is part of the key, because the same sprite blurred to another size
            // is another picture.
            std::string key;
            for (std::size_t i = 0; i < members.size(); ++i)
                if (layout.places[i].page == int(page))
                    key += std::to_string(sizes[i].width) + "x" + std::to_string(sizes[i].height) + " " + members[i]->Key();
            kitchen.AddEntry(*orders[0].source, orders[0].line, "texture", pageName + std::to_string(page),
                             kitchen.Cached({"smears 3", key}, [&] { return SmearedPage(kitchen, layout, int(page), members, sizes); }));
        });

        // There is a frame for each order, and those of sprites that aren't smeared stay empty.
        // The members point into `orders`, so subtracting its start gives back the order's index.
        std::vector<SpriteFrame> frames(orders.size());
        for (std::size_t i = 0; i < members.size(); ++i) {
            const auto& [page, x, y] = layout.places[i];
            frames[members[i] - orders.data()] = {pageName + std::to_string(page), x, y, sizes[i].width, sizes[i].height};
        }
        return frames;
    }

    std::string SmearedPage(Kitchen& kitchen, const AtlasLayout& layout, int page, const std::vector<const Order*>& members,
                            const std::vector<AtlasLayout::Size>& sizes) {
        std::vector<std::string> pictures(members.size());
        kitchen.ForEach(members.size(), [&](std::size_t i) {
            if (layout.places[i].page != page) return;
            const Drawing& drawing = *members[i]->drawing;
            // Smear is in canvas units but the picture is in pixels, so the reach is given as a
            // share of the full height. For a sprite 240 units high it is 0.5.
            const double reach = Smear / (drawing.height + drawing.overhang[1] + drawing.overhang[3]);
            pictures[i] = Painter::Smear(Render(kitchen, *members[i]), sizes[i].width, sizes[i].height, reach);
        });
        std::vector<Painter::Piece> pieces;
        for (std::size_t i = 0; i < members.size(); ++i) {
            if (layout.places[i].page != page) continue;
            // A picture is still empty here if its task failed. Throwing keeps a page with a hole
            // from being returned as a finished one. Sprites of other pages are empty too, so they
            // must be skipped first.
            if (pictures[i].empty()) throw Fault(*members[i]->source, members[i]->line, "the page of " + members[i]->id + " is left out");
            pieces.push_back({layout.places[i].x, layout.places[i].y, pictures[i]});
        }
        return Painter::PutTogether(layout.pages[page].width, layout.pages[page].height, AtlasLayout::Bleed, pieces);
    }

    // The key holds each sprite's place as well as its picture, so a page is also put together
    // anew when a sprite has only moved.
    Bytes Page(Kitchen& kitchen, const AtlasLayout& layout, int page, const std::vector<Order>& orders) {
        std::vector<std::size_t> members;
        std::string key;
        for (std::size_t i = 0; i < orders.size(); ++i) {
            if (layout.places[i].page != page) continue;
            members.push_back(i);
            key += std::to_string(layout.places[i].x) + "," + std::to_string(layout.places[i].y) + " " + orders[i].Key();
        }
        return kitchen.Cached({"page 4", key}, [&] { return PutTogether(kitchen, layout, layout.pages[page], members, orders); });
    }

    std::string PutTogether(Kitchen& kitchen, const AtlasLayout& layout, const AtlasLayout::Size& size,
                            const std::vector<std::size_t>& members, const std::vector<Order>& orders) {
        std::vector<Bytes> sprites(members.size());
        // Each task writes to its own slot, so the pieces come in the order of `members`,
        // whichever task ends first.
        kitchen.ForEach(members.size(), [&](std::size_t i) { sprites[i] = Render(kitchen, orders[members[i]]); });
        std::vector<Painter::Piece> pieces;
        for (std::size_t i = 0; i < members.size(); ++i) {
            const Order& order = orders[members[i]];
            if (sprites[i].IsEmpty()) throw Fault(*order.source, order.line, "the page of " + order.id + " is left out");
            pieces.push_back({layout.places[members[i]].x, layout.places[members[i]].y, sprites[i]});
        }
        return Painter::PutTogether(size.width, size.height, AtlasLayout::Bleed, pieces);
    }

    // Returns the picture of one sprite. Both Page and SmearedPage come here, and the cache lets
    // them share the result.
    Bytes Render(Kitchen& kitchen, const Order& order) {
        try {
            const Drawing& drawing = *order.drawing;
            return kitchen.Cached({"sprite 2", order.Key()}, [&] {
                std::map<std::string, Bytes> pictures;
                for (const std::string& icon : drawing.icons) {
                    const std::string svg = studio->icons.Svg(icon);
                    // The key is the icon's SVG text, so sprites that use the same icon share one
                    // picture of it. `pictures` goes by the icon's name, since that is what
                    // Drawing::Svg writes as the link.
                    pictures[icon] = kitchen.Cached({"icon 2", svg}, [&] { return Painter::Draw(svg, IconPixels, IconPixels, 1); });
                }
                return Painter::Draw(drawing.Svg(), drawing.pixelWidth, drawing.pixelHeight, drawing.detail, pictures);
            });
        } catch (const ArtError& error) {
            throw Fault(*order.source, order.line, order.id + ": " + error.what());
        }
    }

    // Guards `studio`, which can't be made earlier because it needs the kitchen. Everything that
    // reads it runs after the call in CookBundle.
    std::once_flag isStocked;
    std::optional<Studio> studio;
};

}

COOK_STAGE(ArtStage)

}
