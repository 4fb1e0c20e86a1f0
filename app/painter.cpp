// Draws SVGs for the cook, and puts sprites together into atlas pages; `Painter.h` starts it and sends it orders. It is a program of its
// own so that it is never built with the sanitizers, which make work on pixels several times slower.
#include "tools/cook/art/Formula.h"
#include "tools/cook/art/Picture.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <malloc.h>
#include <vector>

using namespace Com::Velquor::Cook;

namespace {

std::string Read(std::size_t size) {
    std::string bytes(size, '\0');
    std::cin.read(bytes.data(), std::streamsize(size));
    return bytes;
}

// A temporary folder for the PNGs that an SVG refers to. Embedded in the SVG's text they would take longer to read than to draw.
struct PictureFolder {
    PictureFolder() {
        if (!mkdtemp(path.data())) throw ArtError("no folder can be made");
    }
    ~PictureFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }

    std::string path = std::filesystem::temp_directory_path() / "corvane-XXXXXX";
};

// Draws an SVG. The command is "draw WIDTH HEIGHT DETAIL SIZE COUNT", a new line and the SVG, and for each picture in it "NAME SIZE", a new
// line and the PNG.
std::string Draw() {
    const PictureFolder folder;
    int width = 0, height = 0, detail = 0, count = 0;
    std::size_t size = 0;
    std::cin >> width >> height >> detail >> size >> count;
    std::cin.get();
    const std::string svg = Read(size);
    for (std::string name; count > 0; --count) {
        std::cin >> name >> size;
        std::cin.get();
        std::ofstream(folder.path + "/" + name, std::ios::binary) << Read(size);
    }
    return Picture::FromSvg(svg, width, height, detail, folder.path).Draft();
}

// Blurs a picture as if it moved fast up and down, by REACH times its height. The command is "smear WIDTH HEIGHT REACH SIZE", a new line
// and the PNG, which has SIZE bytes.
std::string Smear() {
    int width = 0, height = 0;
    double reach = 0;
    std::size_t size = 0;
    std::cin >> width >> height >> reach >> size;
    std::cin.get();
    return Picture::FromDraft(Read(size)).Smeared(width, height, reach).Draft();
}

// Puts sprites onto a page of an atlas. The command is "page WIDTH HEIGHT BLEED COUNT", and for each sprite "X Y SIZE", a new line and its
// PNG.
std::string Page() {
    int width = 0, height = 0, bleed = 0;
    std::size_t count = 0, size = 0;
    std::cin >> width >> height >> bleed >> count;
    struct Sprite {
        int x = 0, y = 0;
        std::string png;
    };
    std::vector<Sprite> sprites(count);
    for (Sprite& sprite : sprites) {
        std::cin >> sprite.x >> sprite.y >> size;
        std::cin.get();
        sprite.png = Read(size);
    }

    Picture page(width, height);
    for (const Sprite& sprite : sprites) page.Paste(Picture::FromDraft(sprite.png), sprite.x, sprite.y, bleed);
    return page.Page();
}

void Send(std::size_t number) {
    const auto bytes = std::uint32_t(number);
    std::cout.write(reinterpret_cast<const char*>(&bytes), sizeof bytes);
}

// `text` is the finished picture if `isDone`, and the error's message if not.
void Answer(bool isDone, std::string_view text) {
    Send(isDone);
    Send(text.size());
    std::cout << text << std::flush;
}

}

int main() {
    // Keeps freed memory instead of returning it to the system, as each filter allocates and frees a whole canvas.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);
    std::ios::sync_with_stdio(false);

    for (std::string order; std::cin >> order;) {
        try {
            Answer(true, order == "page" ? Page() : order == "smear" ? Smear() : Draw());
        } catch (const std::exception& error) {
            Answer(false, error.what());
        }
    }
}
