/*
 * Draws SVGs with librsvg on Cairo surfaces, scales, blurs and joins the results, and packs them
 * either as lossless WebP strips or as a quick PNG that `FromDraft` reads back. Cairo keeps
 * colours multiplied by their alpha and PNG doesn't, so `ReadRow` and `WriteRow` convert between
 * the two. Code that reads pixels directly flushes the surface first, and code that writes them
 * marks it as dirty afterwards. Failures end in an ArtError.
 */
#include "tools/cook/art/Picture.h"

#include "tools/cook/art/Formula.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <libdeflate.h>
#include <librsvg/rsvg.h>
#include <numbers>
#include <vector>
#include <webp/encode.h>

namespace Com::Velquor::Cook {

namespace {

auto BrushFor(cairo_surface_t* surface) { return std::unique_ptr<cairo_t, decltype(&cairo_destroy)>(cairo_create(surface), cairo_destroy); }

[[noreturn]] void Throw(GError* error) {
    std::string message = error ? error->message : "cannot draw it";
    g_clear_error(&error);
    throw ArtError(message);
}

void AddNumber(std::string& bytes, std::uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) bytes += char(number >> shift);
}

// The length counts only `content`, while the checksum also covers `kind`. That is why `start` is
// taken after the length is written.
void AddChunk(std::string& png, std::string_view kind, std::string_view content) {
    AddNumber(png, content.size());
    const std::size_t start = png.size();
    png.append(kind).append(content);
    AddNumber(png, libdeflate_crc32(0, png.data() + start, png.size() - start));
}

// Copies a row of pixels from Cairo's form, with colours multiplied by their alpha, into that of a PNG. A table is quicker than dividing
// each colour.
void ReadRow(const unsigned char* pixels, std::vector<std::uint8_t>& row) {
    // Built at the first call and then shared. With alpha 128 and a stored value of 64 it holds
    // (64 * 255 + 64) / 128 = 128. The entries for alpha 0 stay zero, so fully transparent pixels
    // become black.
    static const std::vector<std::uint8_t> straight = [] {
        std::vector<std::uint8_t> byAlpha(256 * 256);
        for (int alpha = 1; alpha < 256; ++alpha)
            for (int value = 0; value <= alpha; ++value) byAlpha[alpha << 8 | value] = std::uint8_t((value * 255 + alpha / 2) / alpha);
        return byAlpha;
    }();
    for (std::size_t i = 4; i < row.size(); i += 4, pixels += 4) {
        std::uint32_t pixel;
        std::memcpy(&pixel, pixels, 4);
        const std::uint32_t alpha = pixel >> 24;
        const std::uint8_t* colors = &straight[alpha << 8];
        row[i] = colors[pixel >> 16 & 255];
        row[i + 1] = colors[pixel >> 8 & 255];
        row[i + 2] = colors[pixel & 255];
        row[i + 3] = std::uint8_t(alpha);
    }
}

// Undoes `ReadRow`, skipping the padding at the start of `row`. Reading four bytes as one number
// needs a little-endian machine, on which red is the lowest byte; Cairo's number has blue there.
void WriteRow(const std::vector<std::uint8_t>& row, unsigned char* pixels) {
    for (std::size_t i = 4; i < row.size(); i += 4, pixels += 4) {
        std::uint32_t bytes;
        std::memcpy(&bytes, &row[i], 4);
        const std::uint32_t alpha = bytes >> 24;
        const auto multiplied = [alpha](std::uint32_t color) {
            // With colour 200 and alpha 128 the product is 25728, and (25728 + 100) >> 8 gives
            // 100, as 200 * 128 / 255 is 100.4.
            const std::uint32_t product = color * alpha + 128;
            return (product + (product >> 8)) >> 8; // divided by 255 and rounded
        };
        const std::uint32_t pixel =
            alpha << 24 | multiplied(bytes & 255) << 16 | multiplied(bytes >> 8 & 255) << 8 | multiplied(bytes >> 16 & 255);
        std::memcpy(pixels, &pixel, 4);
    }
}

// The "Up" filter of PNG: stores how each byte of a row differs from the one above it. The first four bytes of both rows are only padding.
void AddChanges(const std::vector<std::uint8_t>& row, const std::vector<std::uint8_t>& rowAbove, std::uint8_t* out) {
    // The difference wraps around at 256: a 10 below a 250 is stored as 16, and `FromDraft` gets
    // 10 again from 250 + 16.
    for (std::size_t i = 4; i < row.size(); ++i) out[i - 4] = row[i] - rowAbove[i];
}

// The WebP settings for atlas pages. They are lossless, three times as quick as the usual ones, and make hardly larger files.
WebPConfig PageConfig() {
    WebPConfig config;
    WebPConfigInit(&config);
    config.lossless = config.exact = 1;
    config.method = 1;
    config.quality = 35;
    return config;
}

constexpr std::string_view PngStart = "\x89PNG\r\n\x1a\n";
// Made up of 8 bytes of signature, 25 of the IHDR chunk, and 4 each for the length and kind of
// IDAT. So that length lies at `PngContent - 8`, and width and height at 16 and 20.
constexpr std::size_t PngContent = 41; // the byte at which the compressed pixels start

}

// Takes over `made`, which is freed even if its status leads to an ArtError, as `surface` already
// holds it. A copied Picture shares the surface, so drawing into one changes the other.
Picture::Picture(cairo_surface_t* made) : surface(made, cairo_surface_destroy) {
    if (cairo_status_t status = cairo_surface_status(made)) throw ArtError(cairo_status_to_string(status));
}

Picture::Picture(int width, int height) : Picture(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)) {}

Picture Picture::FromSvg(std::string_view svg, int width, int height, int detail, const std::string& folder) {
    GError* error = nullptr;
    const auto release = [](auto* object) { g_object_unref(object); };
    // Nothing is read from this path. It tells librsvg the folder in which to look for the
    // pictures that the SVG names.
    const std::unique_ptr<GFile, decltype(release)> place(g_file_new_for_path((folder + "/drawing.svg").c_str()));
    const std::unique_ptr<GInputStream, decltype(release)> text(
        g_memory_input_stream_new_from_data(svg.data(), gssize(svg.size()), nullptr));
    const std::unique_ptr<RsvgHandle, decltype(release)> handle(
        rsvg_handle_new_from_stream_sync(text.get(), place.get(), RSVG_HANDLE_FLAGS_NONE, nullptr, &error));
    if (!handle) Throw(error);
    Picture large(width * detail, height * detail);
    RsvgRectangle viewport{0, 0, double(large.Width()), double(large.Height())};
    if (!rsvg_handle_render_document(handle.get(), BrushFor(large.surface.get()).get(), &viewport, &error)) Throw(error);
    return detail == 1 ? large : large.Reduced(detail);
}

// Reads PNGs laid out as `Draft` writes them: one IDAT chunk straight after IHDR, four bytes for
// each pixel, and the Up filter in every row, whose filter byte is skipped.
Picture Picture::FromDraft(std::string_view png) {
    const auto number = [&](std::size_t at) {
        std::uint32_t value = 0;
        for (std::size_t i = at; i < at + 4; ++i) value = value << 8 | std::uint8_t(png[i]);
        return value;
    };
    // The size is tested first, as `number` reads the length at byte 33 without a check of its
    // own.
    if (png.size() < PngContent || !png.starts_with(PngStart) || png.size() < PngContent + number(PngContent - 8))
        throw ArtError("a draft is cut short");
    Picture picture(int(number(16)), int(number(20)));
    const std::size_t line = 1 + 4 * std::size_t(picture.Width()), size = line * picture.Height();
    const auto lines = std::make_unique_for_overwrite<std::uint8_t[]>(size);
    const std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> unpacker(libdeflate_alloc_decompressor(),
                                                                                                     libdeflate_free_decompressor);
    // As no place for the real size is given, this also fails if the content fills less than
    // `size` bytes. So header and pixels must agree.
    if (libdeflate_zlib_decompress(unpacker.get(), &png[PngContent], number(PngContent - 8), lines.get(), size, nullptr) !=
        LIBDEFLATE_SUCCESS)
        throw ArtError("a draft is damaged");

    unsigned char* pixels = cairo_image_surface_get_data(picture.surface.get());
    // Holds the finished row above until the changes are added to it. It starts as zeros, which
    // PNG takes as the row above the first. As `line` includes the filter byte, `line + 3` makes
    // room for four bytes of padding and the pixels.
    std::vector<std::uint8_t> row(line + 3);
    for (int y = 0; y < picture.Height(); ++y) {
        const std::uint8_t* changes = &lines[y * line + 1];
        for (std::size_t i = 4; i < row.size(); ++i) row[i] += changes[i - 4];
        WriteRow(row, pixels + std::size_t(y) * cairo_image_surface_get_stride(picture.surface.get()));
    }
    cairo_surface_mark_dirty(picture.surface.get());
    return picture;
}

int Picture::Width() const { return cairo_image_surface_get_width(surface.get()); }

int Picture::Height() const { return cairo_image_surface_get_height(surface.get()); }

std::string Picture::Page() const {
    // The page is stored as strips of this many rows, so that the decoder needs less than a megabyte at a time, even for the widest page.
    // The game gets larger blocks of memory from the system anew each time (see the constructor of `Renderer`), which is slow.
    constexpr int StripHeight = 104;
    cairo_surface_flush(surface.get());
    const WebPConfig config = PageConfig();
    std::string page;
    // A page 250 rows high gives strips of 104, 104 and 42 rows. Each is a complete WebP file,
    // which states its own length.
    for (int top = 0; top < Height(); top += StripHeight) {
        WebPPicture strip;
        WebPPictureInit(&strip);
        strip.use_argb = 1;
        strip.width = Width(), strip.height = std::min(StripHeight, Height() - top);
        // The encoder counts the stride in pixels, Cairo in bytes. Both keep pixels as 32-bit
        // numbers with alpha on top, so the strip is read from Cairo's memory without a copy, and
        // its colours stay multiplied by alpha.
        strip.argb_stride = cairo_image_surface_get_stride(surface.get()) / 4;
        strip.argb =
            reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface.get())) + std::ptrdiff_t(top) * strip.argb_stride;
        strip.custom_ptr = &page;
        strip.writer = [](const std::uint8_t* bytes, std::size_t size, const WebPPicture* picture) {
            static_cast<std::string*>(picture->custom_ptr)->append(reinterpret_cast<const char*>(bytes), size);
            return 1;
        };
        if (!WebPEncode(&config, &strip)) throw ArtError("cannot pack a page");
    }
    return page;
}

// Writes the PNG without Cairo, which would take three times as long.
std::string Picture::Draft() const {
    constexpr std::uint8_t UpFilter = 2;
    cairo_surface_flush(surface.get());
    const unsigned char* pixels = cairo_image_surface_get_data(surface.get());
    const std::size_t width = 4 * Width(), size = Height() * (1 + width);
    std::vector<std::uint8_t> row(4 + width), above(row.size());
    const auto lines = std::make_unique_for_overwrite<std::uint8_t[]>(size);
    // Swapping turns the row just read into the one above the next, without a copy. For the first
    // row, `above` is all zeros.
    for (int y = 0; y < Height(); ++y, std::swap(row, above)) {
        ReadRow(pixels + std::size_t(y) * cairo_image_surface_get_stride(surface.get()), row);
        std::uint8_t* line = &lines[y * (1 + width)];
        *line = UpFilter;
        AddChanges(row, above, line + 1);
    }

    const std::unique_ptr<libdeflate_compressor, decltype(&libdeflate_free_compressor)> compressor(libdeflate_alloc_compressor(1),
                                                                                                   libdeflate_free_compressor);
    const std::size_t most = libdeflate_zlib_compress_bound(compressor.get(), size);
    const auto packed = std::make_unique_for_overwrite<char[]>(most);
    const std::string_view content(packed.get(), libdeflate_zlib_compress(compressor.get(), lines.get(), size, packed.get(), most));

    std::string png(PngStart), header;
    png.reserve(PngContent + content.size() + 16);
    AddNumber(header, Width());
    AddNumber(header, Height());
    header.append("\x08\x06\0\0\0", 5); // eight bits each of red, green, blue and alpha
    AddChunk(png, "IHDR", header);
    AddChunk(png, "IDAT", content);
    AddChunk(png, "IEND", "");
    return png;
}

Picture Picture::Reduced(int factor) const {
    Picture small(Width() / factor, Height() / factor);
    auto brush = BrushFor(small.surface.get());
    cairo_scale(brush.get(), 1.0 / factor, 1.0 / factor);
    cairo_set_source_surface(brush.get(), surface.get(), 0, 0);
    // Without this, the pixels at the edge would mix with the transparency outside the source. It
    // applies to the pattern that `cairo_set_source_surface` has just made, so it must come after
    // that call.
    cairo_pattern_set_extend(cairo_get_source(brush.get()), CAIRO_EXTEND_PAD);
    cairo_paint(brush.get());
    return small;
}

// First averages each row down to `width`, then makes each line of the result a weighted mean of
// the rows near it. `reach` must be above zero, as the radius is a divisor.
Picture Picture::Smeared(int width, int height, double reach) const {
    // The blur mixes colours, which makes them greyer. These factors make up for that.
    constexpr double Saturation = 1.36, Brightness = 1.06;
    cairo_surface_flush(surface.get());
    const unsigned char* pixels = cairo_image_surface_get_data(surface.get());
    const int rows = Height(), stride = cairo_image_surface_get_stride(surface.get());
    std::vector<std::array<float, 4>> narrow(std::size_t(rows) * width); // the rows of this picture, scaled to the width of the result
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < width; ++x) {
            // Scaling 10 pixels to 4, column 1 averages the pixels 2, 3 and 4. If the result is
            // wider than the source, the range could be empty, so it gets at least one pixel.
            const int first = x * Width() / width, end = std::max(first + 1, (x + 1) * Width() / width);
            std::array<float, 4>& mean = narrow[std::size_t(y) * width + x];
            for (int i = 4 * first; i < 4 * end; ++i)
                mean[i % 4] += float(pixels[std::size_t(y) * stride + i]) / float(255 * (end - first));
        }

    Picture smeared(width, height);
    unsigned char* out = cairo_image_surface_get_data(smeared.surface.get());
    const double radius = reach * rows;
    std::vector<std::array<float, 4>> sums(width);
    for (int line = 0; line < height; ++line) {
        std::ranges::fill(sums, std::array<float, 4>{});
        const double middle = (line + 0.5) / height * (rows + 2 * radius) - radius;
        for (int y = std::max(0, int(middle - radius)); y < std::min<double>(rows, middle + radius); ++y) {
            const double distance = std::min(1.0, std::abs(y + 0.5 - middle) / radius);
            // A cosine bell, highest at the middle and zero at the radius. The shares add up to
            // about 1 where the whole bell lies on the picture, and to less towards the ends,
            // which therefore fade out.
            const float share = float((1 + std::cos(distance * std::numbers::pi)) / (2 * radius));
            for (int x = 0; x < width; ++x)
                for (int i = 0; i < 4; ++i) sums[x][i] += share * narrow[std::size_t(y) * width + x][i];
        }
        for (int x = 0; x < width; ++x) {
            const auto& [blue, green, red, alpha] = sums[x];
            // Raises the alpha where the result is half transparent. Else the background would show where two blurred symbols meet.
            const float grey = 0.3f * red + 0.59f * green + 0.11f * blue, cover = std::min(1.0f, alpha * (2 - alpha));
            const auto byte = [&](double value) { return (unsigned char)(std::clamp(value, 0.0, double(cover)) * 255 + 0.5); };
            unsigned char* pixel = out + std::size_t(line) * cairo_image_surface_get_stride(smeared.surface.get()) + 4 * x;
            // Moves each colour away from the grey of the same brightness. The sums are still
            // multiplied by the old alpha, and `cover / alpha` fits them to the raised one, above
            // which `byte` lets no colour go.
            for (int i = 0; i < 3; ++i)
                pixel[i] = alpha > 0 ? byte((grey + (sums[x][i] - grey) * Saturation) * Brightness * cover / alpha) : 0;
            pixel[3] = byte(cover);
        }
    }
    cairo_surface_mark_dirty(smeared.surface.get());
    return smeared;
}

// A picture of 10 by 10 at 20, 30 with a bleed of 2 covers 14 by 14 pixels from 18, 28. Where it
// is transparent, what was drawn there before stays visible, as Cairo draws over it by default.
void Picture::Paste(const Picture& picture, int x, int y, int bleed) {
    auto brush = BrushFor(surface.get());
    cairo_set_source_surface(brush.get(), picture.surface.get(), x, y);
    cairo_pattern_set_extend(cairo_get_source(brush.get()), CAIRO_EXTEND_PAD);
    cairo_rectangle(brush.get(), x - bleed, y - bleed, picture.Width() + 2 * bleed, picture.Height() + 2 * bleed);
    cairo_fill(brush.get());
}

}
