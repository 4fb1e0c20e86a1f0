/*
 * Measures and decodes Ogg Vorbis held in memory. LengthOf does without the decoder: it parses
 * pages itself and divides the last sample position by the rate. For decoding, the constructor
 * gives libvorbisfile callbacks that treat the bytes as a file, and Read then pulls 16-bit samples
 * through them. If opening fails, channels stays 0 and Read returns 0.
 */
#include "engine/audio/VorbisReader.h"
#include <algorithm>
#include <bit>
#include <cstring>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace Com::Velquor {
namespace {

constexpr std::string_view PageMark = "OggS", Identification = "\x01vorbis";
constexpr std::size_t PageHeaderSize = 27, GranuleAt = 6, RateAt = 12;

std::uint64_t LittleEndian(std::string_view bytes) {
    std::uint64_t value = 0;
    // The cast to uint8_t keeps bytes from 0x80 up from spreading their sign over the higher ones.
    // 44 AC 00 00 gives 0xAC44 = 44100.
    for (std::size_t i = 0; i < bytes.size(); ++i) value |= std::uint64_t(std::uint8_t(bytes[i])) << 8 * i;
    return value;
}

// An Ogg file consists of pages. Returns the size of a page's header, including its table of segment sizes.
std::size_t HeaderSize(std::string_view page) { return PageHeaderSize + std::uint8_t(page[PageHeaderSize - 1]); }

// The size of the page at the beginning of `rest`. 0 if there is no page, or only a part of one.
std::size_t PageSize(std::string_view rest) {
    if (rest.size() < PageHeaderSize || !rest.starts_with(PageMark) || rest.size() < HeaderSize(rest)) return 0;
    std::size_t size = HeaderSize(rest);
    // Two segments of 255 and 10 bytes make a page of 27 + 2 + 265 = 294 bytes.
    for (char segment : rest.substr(PageHeaderSize, size - PageHeaderSize)) size += std::uint8_t(segment);
    return size <= rest.size() ? size : 0;
}

}

struct VorbisReader::File {
    std::string_view bytes;
    std::size_t at = 0;
    OggVorbis_File vorbis{};

    static std::size_t Read(void* to, std::size_t size, std::size_t count, void* self) {
        File& file = *static_cast<File*>(self);
        const std::size_t items = std::min(count, (file.bytes.size() - file.at) / size);
        file.at += file.bytes.copy(static_cast<char*>(to), items * size, file.at);
        return items;
    }
    static int Seek(void* self, ogg_int64_t offset, int from) {
        File& file = *static_cast<File*>(self);
        const ogg_int64_t to = offset + ogg_int64_t(from == SEEK_SET ? 0 : from == SEEK_CUR ? file.at : file.bytes.size());
        // The end itself is a valid position. Beyond it, the subtraction in Read would wrap
        // around.
        if (to < 0 || to > ogg_int64_t(file.bytes.size())) return -1;
        file.at = std::size_t(to);
        return 0;
    }
    static long Tell(void* self) { return long(static_cast<File*>(self)->at); }
};

double VorbisReader::LengthOf(std::string_view bytes) {
    if (PageSize(bytes) == 0) return -1;
    const std::string_view first = bytes.substr(0, PageSize(bytes)).substr(HeaderSize(bytes));
    if (!first.starts_with(Identification) || first.size() < RateAt + 4) return -1;
    const std::uint64_t rate = LittleEndian(first.substr(RateAt, 4));

    // The mark can also occur by chance inside a page's data, so it counts only if its page ends
    // exactly where the bytes end. A file of a single page leaves `last` at 0 and is rejected.
    std::size_t last = bytes.rfind(PageMark);
    while (last > 0 && last + PageSize(bytes.substr(last)) != bytes.size()) last = bytes.rfind(PageMark, last - 1);
    const bool endsStream = bytes[last + 5] & 4;
    // 66150 samples at a rate of 44100 last 1.5 seconds.
    const auto samples = std::int64_t(LittleEndian(bytes.substr(last + GranuleAt, 8)));
    return last > 0 && endsStream && rate > 0 ? double(samples) / double(rate) : -1;
}

VorbisReader::VorbisReader(std::string_view bytes) : file(std::make_unique<File>()) {
    file->bytes = bytes;
    // The library keeps the pointer to the File, which therefore must not move while it is open.
    if (ov_open_callbacks(file.get(), &file->vorbis, nullptr, 0, {File::Read, File::Seek, nullptr, File::Tell}) != 0) return;
    const vorbis_info& info = *ov_info(&file->vorbis, -1);
    if (info.channels > 2 || ov_streams(&file->vorbis) != 1) return;
    channels = info.channels;
    rate = int(info.rate);
}

VorbisReader::~VorbisReader() { ov_clear(&file->vorbis); }

std::size_t VorbisReader::Read(std::span<std::int16_t> samples, bool loops) {
    std::size_t count = 0;
    // ov_read may deliver less than asked, so it is called until `samples` is full. After a hole
    // in the data, reading goes on. `hasRewound` ends the loop if a rewound sound still yields
    // nothing.
    for (bool hasRewound = false; IsOpen() && count < samples.size();) {
        const std::span rest = samples.subspan(count);
        const long got = ov_read(&file->vorbis, reinterpret_cast<char*>(rest.data()), int(rest.size_bytes()),
                                 std::endian::native == std::endian::big, sizeof(std::int16_t), 1, nullptr);
        if (got > 0) {
            count += std::size_t(got) / sizeof(std::int16_t);
            hasRewound = false;
        } else if (got == 0 && loops && !hasRewound && ov_pcm_seek(&file->vorbis, 0) == 0) {
            hasRewound = true;
        } else if (got != OV_HOLE) {
            break;
        }
    }
    return count;
}

}
