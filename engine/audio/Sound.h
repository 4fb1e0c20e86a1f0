#pragma once
#include "engine/assets/Resources.h"

namespace Com::Velquor {

// A recording, kept as Ogg Vorbis bytes; it is decoded only while a device plays it.
class Sound {
public:
    static constexpr const char* ResourceKind = "sound";
    static constexpr double StandInSeconds = 0.5;

    // Loads the sound with that id. If it is missing or broken, that is logged, and the sound is half a second of silence.
    static Ptr<Sound> Load(std::string_view id);
    // Makes a sound of an Ogg Vorbis file. Throws if the bytes aren't a whole one.
    static Ptr<Sound> Decode(std::string_view id, const ResourceBytes& bytes);
    static Ptr<Sound> Silence(std::string_view id, double seconds = StandInSeconds);

    Sound(std::string_view id, ResourceBytes bytes, double seconds) : id(id), bytes(std::move(bytes)), seconds(seconds) {}

    const std::string& Id() const { return id; }
    std::string_view Bytes() const { return bytes.view; }
    double Length() const { return seconds; }

private:
    std::string id;
    ResourceBytes bytes;
    double seconds;
};

}
