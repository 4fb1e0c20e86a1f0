#pragma once
#include "engine/core/List.h"

namespace Com::Velquor {

class Sound;

// The device's loudspeakers. Only the application opens them. While they are closed, all calls here do nothing, and the game runs as usual.
// If they are unplugged, the sounds that are playing end, and new ones are heard as soon as there is a device again.
namespace AudioDevice {

// A sound that is playing; 0 is none. Calls for a voice that has ended do nothing.
using Voice = std::uint64_t;

// Opens the loudspeakers. Returns false if the computer has none.
bool Open();
// Opens a device whose output isn't heard, but read with Record.
bool OpenRecorder(int channels = 1);
// Returns the next seconds of the output of a device opened with OpenRecorder, with 44,100 samples a second for each channel.
List<float> Record(double seconds);
// Returns the sounds that have started since the last call, on a device opened with OpenRecorder.
List<Ptr<Sound>> TakeStarted();
void Close();
// Mutes all sounds while the game is in the background. They play on unheard: if they were paused, they would all be heard later.
void SetSilent(bool isSilent);

Voice Start(const Ptr<Sound>& sound, bool loops, float gain, float pitch);
// Changes a sound that is playing. Returns false if it has ended.
bool Adjust(Voice voice, float gain, float pitch);
void Stop(Voice voice);
void StopAll();
// Feeds long sounds, frees the voices that have ended and looks after the device; once a frame.
void Update();

}
}
