// Draws one SVG for the cook. It is a program of its own so that it stays free of the sanitizers, which make drawing five times slower.
#include "tools/cook/art/Picture.h"

#include <cstdlib>
#include <fstream>
#include <iostream>
#include <malloc.h>
#include <sstream>

int main(int count, char** arguments) {
    if (count != 6) {
        std::cerr << "Usage: painter <SVG to read> <PNG to write> <width> <height> <detail>\n";
        return 2;
    }
    // The cook has a painter at work on every core already.
    setenv("RAYON_NUM_THREADS", "1", false);
    // Filters take and drop canvas after canvas; memory that went back to the system would have to be paged in anew each time.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);
    try {
        std::ostringstream svg;
        svg << std::ifstream(arguments[1]).rdbuf();
        const auto number = [&](int place) { return std::stoi(arguments[place]); };
        std::ofstream png(arguments[2], std::ios::binary);
        png << Com::Velquor::Cook::Picture::FromSvg(svg.str(), number(3), number(4), number(5)).Png() << std::flush;
        return png ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
