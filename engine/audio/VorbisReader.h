#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

namespace Com::Velquor {

// Decodes mono or stereo Ogg Vorbis. It keeps only a view of the bytes, which must outlive it.
class VorbisReader {
public:
    // The length in seconds, read from the first and the last page alone; negative if the bytes are no whole Ogg Vorbis file.
    static double LengthOf(std::string_view bytes);

    explicit VorbisReader(std::string_view bytes);
    ~VorbisReader();

    bool IsOpen() const { return channels > 0; }
    int Channels() const { return channels; }
    int Rate() const { return rate; }
    // Fills `samples`, in which the channels take turns, and returns how many it has filled. These are fewer at the end of the sound. With
    // `loops`, the sound begins again instead.
    std::size_t Read(std::span<std::int16_t> samples, bool loops);

private:
    struct File;
    std::unique_ptr<File> file;
    int channels = 0, rate = 0;
};

}
