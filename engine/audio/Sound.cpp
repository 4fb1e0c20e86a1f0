/*
 * Replaces a sound that can't be loaded with silence, and makes a Sound of Ogg Vorbis bytes only
 * once their length has been measured.
 */
#include "engine/audio/Sound.h"
#include "engine/audio/VorbisReader.h"

namespace Com::Velquor {

Ptr<Sound> Sound::Load(std::string_view id) {
    const Ptr<Sound> sound = Resources::Load<Sound>(id);
    return sound ? sound : Silence(id);
}

Ptr<Sound> Sound::Decode(std::string_view id, const ResourceBytes& bytes) {
    constexpr double LongestSeconds = 3600;
    const double seconds = VorbisReader::LengthOf(bytes.view);
    // A negative length means that LengthOf rejected the bytes.
    if (seconds < 0 || seconds > LongestSeconds) Throw("it is no whole Ogg Vorbis file");
    return Create<Sound>(id, bytes, seconds);
}

Ptr<Sound> Sound::Silence(std::string_view id, double seconds) { return Create<Sound>(id, ResourceBytes(), seconds); }

}
