// Draws SVGs for the cook, one after another; Painter.h speaks with it. It is a program of its own so that it stays free of the
// sanitizers, which make drawing five times slower.
#include "tools/cook/art/Picture.h"

#include <iostream>
#include <malloc.h>

int main() {
    // Filters take and drop canvas after canvas; memory that went back to the system would have to be paged in anew each time.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);

    int width = 0, height = 0, detail = 0;
    std::size_t size = 0;
    while (std::cin >> width >> height >> detail >> size && std::cin.get() == '\n') {
        std::string svg(size, '\0'), answer;
        std::cin.read(svg.data(), std::streamsize(size));
        try {
            answer = "+" + Com::Velquor::Cook::Picture::FromSvg(svg, width, height, detail).Png(1);
        } catch (const std::exception& error) {
            answer = std::string("!") + error.what();
        }
        const auto length = std::uint32_t(answer.size());
        std::cout.write(reinterpret_cast<const char*>(&length), sizeof length) << answer << std::flush;
    }
}
