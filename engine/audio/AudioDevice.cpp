/*
 * Plays sounds through OpenAL on a fixed set of sources, held in `speakers`, which is null while
 * no device is open. Start claims a free output, Attach gives its source a whole decoded buffer or
 * a queue of short pieces, and Adjust sets its volume before it plays. Update must then run once a
 * frame: it refills the queues, releases outputs that have ended and tries to reopen a lost
 * device.
 */
#include "engine/audio/AudioDevice.h"
#include "engine/audio/Sound.h"
#include "engine/audio/VorbisReader.h"
#include "engine/core/Log.h"
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace Com::Velquor::AudioDevice {
namespace {

// The game plays at most 63 sounds at a time. But a sound that it counts as ended may still be heard for some milliseconds, and needs its
// voice until then.
constexpr int VoiceCount = 80;
constexpr int RecorderRate = 44100;
// Shorter sounds are decoded once and kept; longer ones are decoded piece by piece, about a second ahead.
constexpr double LongestKept = 2;
constexpr std::size_t KeptBytesLimit = 16 << 20;
constexpr int PieceCount = 8, PiecesPerSecond = 8;
constexpr float LoudestGain = 4;
constexpr int FramesBetweenAttempts = 60; // before the next search for a device

struct Kept {
    Ptr<Sound> sound;
    ALuint buffer = 0;
    std::size_t bytes = 0;
};

// One OpenAL source and what it plays. It is free while `voice` is 0. `stream` and `pieces` are
// used only for long sounds.
struct Output {
    Voice voice = 0;
    ALuint source = 0;
    Ptr<Sound> sound;
    std::unique_ptr<VorbisReader> stream;
    std::array<ALuint, PieceCount> pieces{};
    // The value -1 makes the first Adjust send both to the source, which still has the settings of
    // its previous sound.
    float gain = -1, pitch = -1;
    float share = 1;
    bool loops = false, isNew = true; // `isNew`: started since the last update
};

struct Speakers {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::array<Output, VoiceCount> outputs;
    std::vector<Kept> kept; // the decoded short sounds, the longest unused first
    std::vector<std::int16_t> samples;
    int recorderChannels = 0;
    List<Ptr<Sound>> started; // what `TakeStarted` will return; only filled on a device opened with OpenRecorder
};

Speakers* speakers = nullptr;
// `areWanted` lets Update reopen a lost device; `areSilent` outlives the device, and Adopt applies
// it to the next one.
bool areWanted = false, areSilent = false;
int framesWithoutDevice = 0;
// Isn't reset with the device, so a voice from before the loss of a device can't match a new one.
Voice startCount = 0;

ALint Query(const Output& output, ALenum what) {
    ALint value = 0;
    alGetSourcei(output.source, what, &value);
    return value;
}

Output* Find(Voice voice) {
    if (!speakers || voice == 0) return nullptr;
    // The remainder is the output's index: voice 245 is 3 * 80 + 5, the third start, in output 5.
    // Once that output is released or reused, its number differs and the old voice finds nothing.
    Output& output = speakers->outputs[voice % VoiceCount];
    return output.voice == voice ? &output : nullptr;
}

// Decodes up to `seconds` into the buffer and returns the bytes that it now holds.
std::size_t Fill(ALuint buffer, VorbisReader& reader, double seconds, bool loops) {
    speakers->samples.resize(std::size_t(seconds * reader.Rate() + 1) * reader.Channels());
    const std::size_t bytes = reader.Read(speakers->samples, loops) * sizeof(std::int16_t);
    const ALenum format = reader.Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16;
    if (bytes > 0) alBufferData(buffer, format, speakers->samples.data(), ALsizei(bytes), reader.Rate());
    return bytes;
}

// How loud the next copy of this sound is if others have started in the same frame. Each copy is quieter than the one before, so that four
// together are only twice as loud as one.
float ShareOfNext(const Ptr<Sound>& sound) {
    const auto copies = float(std::ranges::count_if(
        speakers->outputs, [&](const Output& output) { return output.voice != 0 && output.isNew && output.sound == sound; }));
    // Gives 1, 0.41, 0.32 and 0.27 for the first four copies, which add up to 2.
    return std::sqrt(copies + 1) - std::sqrt(copies);
}

void QueuePiece(Output& output, ALuint piece) {
    // At the end of a stream that doesn't loop, nothing is read and the piece stays out of the
    // queue. The queue thus empties, which tells Update that the sound is over.
    if (Fill(piece, *output.stream, 1.0 / PiecesPerSecond, output.loops) > 0) alSourceQueueBuffers(output.source, 1, &piece);
}

void TrimKept() {
    std::size_t total = 0;
    for (const Kept& kept : speakers->kept) total += kept.bytes;
    // Goes from the longest unused on and deletes no more once the total fits. Sounds in use are
    // passed over, as OpenAL doesn't delete a buffer that is attached to a source, so the total
    // may stay above the limit.
    std::erase_if(speakers->kept, [&](const Kept& kept) {
        const auto playsIt = [&](const Output& output) { return output.sound == kept.sound; };
        if (total <= KeptBytesLimit || std::ranges::any_of(speakers->outputs, playsIt)) return false;
        total -= kept.bytes;
        alDeleteBuffers(1, &kept.buffer);
        return true;
    });
}

// The buffer with the whole decoded sound, or 0 if it can't be decoded.
ALuint KeptBuffer(const Ptr<Sound>& sound) {
    auto& all = speakers->kept;
    if (const auto found = std::ranges::find(all, sound.Get(), [](const Kept& kept) { return kept.sound.Get(); }); found != all.end()) {
        // Moves the sound to the end as the latest used: A B C becomes B C A when A is played.
        std::rotate(found, found + 1, all.end());
        return all.back().buffer;
    }
    VorbisReader reader(sound->Bytes());
    if (!reader.IsOpen()) return 0;
    TrimKept();
    Kept kept{sound};
    alGenBuffers(1, &kept.buffer);
    kept.bytes = Fill(kept.buffer, reader, sound->Length(), false);
    all.push_back(kept);
    return kept.buffer;
}

bool Attach(Output& output) {
    if (output.sound->Length() <= LongestKept) {
        const ALuint buffer = KeptBuffer(output.sound);
        alSourcei(output.source, AL_BUFFER, ALint(buffer));
        alSourcei(output.source, AL_LOOPING, output.loops);
        return buffer != 0;
    }
    auto stream = std::make_unique<VorbisReader>(output.sound->Bytes());
    if (!stream->IsOpen()) return false;
    output.stream = std::move(stream);
    // The reader does the looping, in Fill. A looping source would not report its pieces as
    // processed, and they wouldn't be refilled.
    alSourcei(output.source, AL_LOOPING, AL_FALSE);
    alGenBuffers(PieceCount, output.pieces.data());
    for (ALuint piece : output.pieces) QueuePiece(output, piece);
    return true;
}

void Release(Output& output) {
    alSourceStop(output.source);
    alSourcei(output.source, AL_BUFFER, 0);
    // Must follow the two calls above, as OpenAL refuses to delete buffers that are still queued.
    if (output.stream) alDeleteBuffers(PieceCount, output.pieces.data());
    output = {.source = output.source};
}

void ApplySilence() { alListenerf(AL_GAIN, areSilent ? 0.0f : 1.0f); }

bool Adopt(ALCdevice* device, const ALCint* attributes) {
    ALCcontext* context = device ? alcCreateContext(device, attributes) : nullptr;
    if (!context) {
        if (device) alcCloseDevice(device);
        return false;
    }
    alcMakeContextCurrent(context);
    speakers = new Speakers{device, context};
    for (Output& output : speakers->outputs) {
        alGenSources(1, &output.source);
        // OpenAL's own default is 1, which would cut off groups louder than 0 dB. A gain of 10,
        // from a group at 20 dB, is played at 4.
        alSourcef(output.source, AL_MAX_GAIN, LoudestGain);
    }
    ApplySilence();
    return true;
}

bool IsConnected() {
    ALCint isConnected = ALC_TRUE;
    if (speakers) alcGetIntegerv(speakers->device, ALC_CONNECTED, 1, &isConnected);
    return speakers && isConnected;
}

// Leaves `areWanted` as it is, so that after a loss Update can open a new device. Sources go
// before the buffers they may use, and both before the context.
void Shut() {
    if (!speakers) return;
    StopAll();
    for (Output& output : speakers->outputs) alDeleteSources(1, &output.source);
    for (Kept& kept : speakers->kept) alDeleteBuffers(1, &kept.buffer);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(speakers->context);
    alcCloseDevice(speakers->device);
    delete std::exchange(speakers, nullptr);
}

}

bool Open() {
    areWanted = true;
    return speakers || Adopt(alcOpenDevice(nullptr), nullptr);
}

bool OpenRecorder(int channels) {
    // Also clears `areWanted`; otherwise Update might replace the recorder by real loudspeakers.
    Close();
    const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                             channels == 1 ? ALC_MONO_SOFT : ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,
                             RecorderRate,
                             0};
    if (!Adopt(alcLoopbackOpenDeviceSOFT(nullptr), format)) return false;
    speakers->recorderChannels = channels;
    return true;
}

List<Ptr<Sound>> TakeStarted() { return speakers ? std::exchange(speakers->started, {}) : List<Ptr<Sound>>(); }

List<float> Record(double seconds) {
    const int frames = int(seconds * RecorderRate);
    List<float> samples;
    samples.Resize(frames * (speakers ? speakers->recorderChannels : 1));
    if (speakers) alcRenderSamplesSOFT(speakers->device, samples.data(), frames);
    return samples;
}

void Close() {
    areWanted = false;
    Shut();
}

void SetSilent(bool isSilent) {
    areSilent = isSilent;
    if (speakers) ApplySilence();
}

Voice Start(const Ptr<Sound>& sound, bool loops, float gain, float pitch) {
    if (!speakers || sound->Bytes().empty()) return 0;
    const auto output = std::ranges::find(speakers->outputs, Voice(0), &Output::voice);
    if (output == speakers->outputs.end()) return 0;
    // Must come before `voice` is set, or the sound would count itself as a copy.
    output->share = ShareOfNext(sound);
    output->voice = ++startCount * VoiceCount + Voice(output - speakers->outputs.begin());
    output->sound = sound;
    output->loops = loops;
    if (!Attach(*output)) {
        Log::Error("The sound \"" + sound->Id() + "\" can't be decoded.");
        Release(*output);
        return 0;
    }
    Adjust(output->voice, gain, pitch);
    if (speakers->recorderChannels > 0) speakers->started.Add(sound);
    alSourcePlay(output->source);
    return output->voice;
}

bool Adjust(Voice voice, float gain, float pitch) {
    Output* output = Find(voice);
    if (!output) return false;
    if (std::exchange(output->gain, gain) != gain) alSourcef(output->source, AL_GAIN, gain * output->share);
    if (std::exchange(output->pitch, pitch) != pitch) alSourcef(output->source, AL_PITCH, pitch);
    return true;
}

void Stop(Voice voice) {
    if (Output* output = Find(voice)) Release(*output);
}

void StopAll() {
    if (!speakers) return;
    for (Output& output : speakers->outputs) Stop(output.voice);
}

void Update() {
    if (areWanted && !IsConnected()) {
        Shut();
        if (++framesWithoutDevice % FramesBetweenAttempts == 0) Open();
    }
    if (!speakers) return;
    for (Output& output : speakers->outputs) {
        if (output.voice == 0) continue;
        output.isNew = false;
        // Read before the pieces are refilled. A stopped source has played its whole queue, so the
        // loop below replaces all of it. If the state were read after the loop, a source that
        // stopped in between could keep played pieces, and alSourcePlay would repeat them.
        const bool hasRunOut = Query(output, AL_SOURCE_STATE) != AL_PLAYING;
        for (int played = output.stream ? Query(output, AL_BUFFERS_PROCESSED) : 0; played > 0; --played) {
            ALuint piece = 0;
            alSourceUnqueueBuffers(output.source, 1, &piece);
            QueuePiece(output, piece);
        }
        if (!hasRunOut) continue;
        // Resumes the stream if it had stopped only because a long frame delayed its next pieces.
        if (output.stream && Query(output, AL_BUFFERS_QUEUED) > 0) alSourcePlay(output.source);
        else Release(output);
    }
}

}
