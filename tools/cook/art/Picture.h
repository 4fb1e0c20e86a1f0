#pragma once

#include <memory>
#include <string>
#include <string_view>

struct _cairo_surface;

namespace Com::Velquor::Cook {

// A picture in memory, with transparency. Only the program `painter` uses this class. The cook gives its orders to that program through a
// `Painter`.
class Picture {
public:
    Picture(int width, int height);
    // Draws the SVG `detail` times as large and scales it down, which smooths the edges that filters make. The pictures that the SVG names
    // lie in `folder`.
    static Picture FromSvg(std::string_view svg, int width, int height, int detail, const std::string& folder);
    static Picture FromDraft(std::string_view png);

    int Width() const;
    int Height() const;
    // The picture as the game reads it (engine/render/PageStrip.h).
    std::string Page() const;
    // A PNG that is soon read again and thrown away, so it is written quickly rather than made small.
    std::string Draft() const;
    Picture Reduced(int factor) const;
    // The picture blurred by fast movement up and down, by `reach` times its height. The result is higher than the picture, by that
    // distance at each end.
    Picture Smeared(int width, int height, double reach) const;
    // Draws `picture` into this one, with its top left corner at `x` and `y`. Its outermost pixels are repeated `bleed` times all around,
    // so that they never blend with a neighbouring picture.
    void Paste(const Picture& picture, int x, int y, int bleed);

private:
    explicit Picture(_cairo_surface* surface);

    std::shared_ptr<_cairo_surface> surface;
};

}
