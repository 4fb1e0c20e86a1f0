#include "tools/cook/art/Picture.h"

#include "tools/cook/art/Formula.h"

#include <cstring>
#include <librsvg/rsvg.h>

namespace Com::Velquor::Cook {

namespace {

auto BrushFor(cairo_surface_t* surface) { return std::unique_ptr<cairo_t, decltype(&cairo_destroy)>(cairo_create(surface), cairo_destroy); }

[[noreturn]] void Throw(GError* error) {
    std::string message = error ? error->message : "cannot draw it";
    g_clear_error(&error);
    throw ArtError(message);
}

}

Picture::Picture(cairo_surface_t* made) : surface(made, cairo_surface_destroy) {
    if (cairo_status_t status = cairo_surface_status(made)) throw ArtError(cairo_status_to_string(status));
}

Picture::Picture(int width, int height) : Picture(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)) {}

Picture Picture::FromSvg(std::string_view svg, int width, int height, int detail) {
    GError* error = nullptr;
    std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error), g_object_unref);
    if (!handle) Throw(error);
    Picture large(width * detail, height * detail);
    RsvgRectangle viewport{0, 0, double(large.Width()), double(large.Height())};
    if (!rsvg_handle_render_document(handle.get(), BrushFor(large.surface.get()).get(), &viewport, &error)) Throw(error);
    return detail == 1 ? large : large.Reduced(detail);
}

Picture Picture::FromPng(std::string_view png) {
    auto read = [](void* closure, unsigned char* data, unsigned length) {
        std::string_view& rest = *static_cast<std::string_view*>(closure);
        if (rest.size() < length) return CAIRO_STATUS_READ_ERROR;
        std::memcpy(data, rest.data(), length);
        rest.remove_prefix(length);
        return CAIRO_STATUS_SUCCESS;
    };
    return Picture(cairo_image_surface_create_from_png_stream(read, &png));
}

int Picture::Width() const { return cairo_image_surface_get_width(surface.get()); }

int Picture::Height() const { return cairo_image_surface_get_height(surface.get()); }

std::string Picture::Png() const {
    std::string png;
    auto write = [](void* closure, const unsigned char* data, unsigned length) {
        static_cast<std::string*>(closure)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
    };
    if (cairo_status_t status = cairo_surface_write_to_png_stream(surface.get(), write, &png))
        throw ArtError(cairo_status_to_string(status));
    return png;
}

Picture Picture::Reduced(int factor) const {
    Picture small(Width() / factor, Height() / factor);
    auto brush = BrushFor(small.surface.get());
    cairo_scale(brush.get(), 1.0 / factor, 1.0 / factor);
    cairo_set_source_surface(brush.get(), surface.get(), 0, 0);
    cairo_pattern_set_extend(cairo_get_source(brush.get()), CAIRO_EXTEND_PAD);
    cairo_paint(brush.get());
    return small;
}

void Picture::Paste(const Picture& picture, int x, int y, int bleed) {
    auto brush = BrushFor(surface.get());
    cairo_set_source_surface(brush.get(), picture.surface.get(), x, y);
    cairo_pattern_set_extend(cairo_get_source(brush.get()), CAIRO_EXTEND_PAD);
    cairo_rectangle(brush.get(), x - bleed, y - bleed, picture.Width() + 2 * bleed, picture.Height() + 2 * bleed);
    cairo_fill(brush.get());
}

}
