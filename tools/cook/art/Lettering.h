#pragma once

#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <string_view>

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace Com::Velquor::Cook {

// Turns words into outlines, straight from the game's font files. So pictures don't depend on the fonts that a computer has.
class Lettering {
public:
    explicit Lettering(std::filesystem::path packages);
    ~Lettering();

    // Returns one line of text as the data of an SVG path. Its capitals are centred on the origin. If the line would be wider than `fit`,
    // it is made smaller. With an `arch`, it follows the top of a circle of that radius. `font` is a name in Fonts.h.
    std::string Outline(const std::string& text, const std::string& font, double size, double fit, double arch = 0);
    // How wide the line is at a font size of 1.
    double Breadth(const std::string& text, const std::string& font);

private:
    // A line of text in one font, with its sizes in the font's own units.
    struct Line {
        FT_FaceRec_* face;
        std::u32string letters;
        double width, capital, em;
    };

    Line Set(const std::string& text, const std::string& font);
    FT_FaceRec_* Face(const std::string& font);

    std::filesystem::path packages;
    std::mutex mutex;
    FT_LibraryRec_* library = nullptr;
    std::map<std::string, FT_FaceRec_*> faces;
};

}
