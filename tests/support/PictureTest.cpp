/*
 * Draws the engine into an off-screen window and reads the result back as pixels. The constructor
 * opens the window and sets the painter to draw on demand; a test adds fonts and sprites as
 * resources and then calls `Look`, which stores the picture. `ColorAt`, `SeenAt` and `Ink` only
 * read that stored picture, so they see a change to the scene only after another `Look`.
 */
#include "tests/support/PictureTest.h"

#include "engine/assets/Resources.h"
#include "engine/core/files/Files.h"
#include "engine/platform/Screen.h"
#include "engine/ui/graphics/Painter.h"
#include "tests/support/ProjectFolder.h"

#include <dlfcn.h>
#include <link.h>

#include <cstdlib>

namespace Com::Velquor {
namespace {

constexpr std::pair<char, Color> Letters[] = {
    {'R', {1, 0, 0}}, {'G', {0, 1, 0}}, {'B', {0, 0, 1}}, {'W', {1, 1, 1}}, {'.', Color::Clear()}};

// Without this, what the graphics driver keeps in its globals would be reported as leaked once the driver is unloaded.
void KeepLibrariesLoaded() {
    std::vector<std::string> names;
    // The callback returns 0 because any other value would end the walk over the loaded libraries.
    dl_iterate_phdr(
        [](dl_phdr_info* library, std::size_t, void* all) { return static_cast<decltype(names)*>(all)->push_back(library->dlpi_name), 0; },
        &names);
    // RTLD_NOLOAD loads nothing new; it only lets RTLD_NODELETE be added to a library that is
    // already in memory.
    for (const std::string& name : names) dlopen(name.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
}

}

PictureTest::PictureTest() {
    const DriverLeaks areNoFault;
    window = std::make_unique<Window>(Window::Options{.width = 960, .height = 540, .isOffScreen = true});
    // Comes after the window, so that libraries loaded while it opens are in the list too.
    KeepLibrariesLoaded();
    Painter::SetOnDemand(true);
}

void PictureTest::AddDisplayFont() {
    const std::string path = ProjectFolder() + "/node_modules/@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2";
    Resources::Add("font", "display", Files::Read(path).value());
}

void PictureTest::AddSprite(const std::string& id, const List<std::string>& rows, int cell, const std::string& more) {
    // The first row sets the width, so the other rows must be at least as long. With rows "RG" and
    // "B." and a cell of 4, the page is 8 by 8 pixels, and pixel (5, 2) takes row 0, column 1:
    // green.
    Picture page{int(rows.First().size()) * cell, rows.Count() * cell, {}};
    for (int y = 0; y < page.height; ++y)
        for (int x = 0; x < page.width; ++x) {
            const Color color = std::ranges::find(Letters, rows[y / cell][x / cell], &std::pair<char, Color>::first)->second;
            for (const float channel : {color.r, color.g, color.b, color.a}) page.rgba.push_back(std::uint8_t(channel * 255));
        }
    const std::string path = TemporaryFolder() + "/page.png";
    ASSERT_TRUE(page.SavePng(path));
    Resources::Add("texture", id, Files::Read(path).value());
    const JsonValue size = JsonValue::Object({{"width", page.width}, {"height", page.height}});
    JsonValue record = size;
    record.Set("frame", size).Set("page", id);
    record.Merge(JsonValue::Parse("{" + more + "}"));
    Resources::Add("sprite", id, record.ToText());
}

const Picture& PictureTest::Look() {
    window->FitPicture();
    return picture = Painter::TakePicture();
}

Color PictureTest::ColorAt(Vec2 place) const {
    const Vec2 point = Screen::FromWorld(place / CanvasUnitsPerWorldUnit);
    // Screen places count upwards from the bottom, picture rows downwards from the top. At a
    // height of 540, a y of 0.5 is row 539.
    return picture.At(int(point.x), picture.height - 1 - int(point.y));
}

char PictureTest::SeenAt(Vec2 place) const {
    const Color seen = ColorAt(place);
    for (const auto& [letter, color] : Letters)
        if (std::abs(seen.r - color.r) + std::abs(seen.g - color.g) + std::abs(seen.b - color.b) < 0.1f) return letter;
    return '?';
}

Rect PictureTest::Ink() const {
    std::optional<Rect> ink;
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            const std::uint8_t* pixel = &picture.rgba[(y * picture.width + x) * 4];
            // The channels run to 255 each, so a very dark pixel such as (30, 30, 30), with a sum
            // of 90, still counts as black.
            if (pixel[0] + pixel[1] + pixel[2] < 100) continue;
            // Takes the pixel's centre and reverses the flip in `ColorAt`: row 0 of 540 becomes
            // 539.5.
            const Vec2 place = Screen::ToWorld({x + 0.5f, picture.height - y - 0.5f}) * CanvasUnitsPerWorldUnit;
            ink = ink ? ink->Including(place) : Rect{place, place};
        }
    return ink.value_or(Rect());
}

}
