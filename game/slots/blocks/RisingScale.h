#pragma once

namespace Com::Velquor::Corvane {

// A note for each prize that is counted. However many there are, they climb one scale, and the last is its highest tonic.
class RisingScale {
public:
    static constexpr const char* NoteSoundId = "countedNote";

    void Begin(int notes);
    // Silent once all have been heard.
    void PlayNext();
    // In semitones from the recorded note.
    static int PitchOf(int note, int notes);

private:
    int notes = 0, played = 0;
};

}
