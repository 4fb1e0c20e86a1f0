#include "tools/cook/sound/Synthesizer.h"

#include "tools/cook/sound/SoundRecipe.h"

#include <array>
#include <memory>

// The synthesizer's headers would bring those of five sound servers along, so what is used of its library is declared here. To start its
// program for each sound takes longer than to play most of them.
extern "C" {
struct fluid_settings_t;
struct fluid_synth_t;
struct fluid_player_t;
fluid_settings_t* new_fluid_settings();
void delete_fluid_settings(fluid_settings_t*);
int fluid_settings_setint(fluid_settings_t*, const char* name, int);
int fluid_settings_setnum(fluid_settings_t*, const char* name, double);
int fluid_settings_setstr(fluid_settings_t*, const char* name, const char*);
fluid_synth_t* new_fluid_synth(fluid_settings_t*);
void delete_fluid_synth(fluid_synth_t*);
int fluid_synth_sfload(fluid_synth_t*, const char* file, int resetPresets);
int fluid_synth_write_float(fluid_synth_t*, int frames, void* left, int leftOffset, int leftStep, void* right, int rightOffset,
                            int rightStep);
fluid_player_t* new_fluid_player(fluid_synth_t*);
void delete_fluid_player(fluid_player_t*);
int fluid_player_add_mem(fluid_player_t*, const void* midi, std::size_t size);
int fluid_player_play(fluid_player_t*);
int fluid_player_get_status(fluid_player_t*);
}

namespace Com::Velquor::Cook {

namespace {

constexpr const char* Instruments = "/usr/share/sounds/sf2/TimGM6mb.sf2";
constexpr int IsPlaying = 1;

}

std::string PlayMidi(const std::string& midi) {
    const std::unique_ptr<fluid_settings_t, decltype(&delete_fluid_settings)> settings(new_fluid_settings(), delete_fluid_settings);
    fluid_settings_setnum(settings.get(), "synth.sample-rate", 44100);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.4);
    fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1); // only of the instruments that play
    fluid_settings_setint(settings.get(), "synth.lock-memory", 0);
    fluid_settings_setstr(settings.get(), "player.timing-source", "sample");

    const std::unique_ptr<fluid_synth_t, decltype(&delete_fluid_synth)> synth(new_fluid_synth(settings.get()), delete_fluid_synth);
    if (fluid_synth_sfload(synth.get(), Instruments, true) < 0) throw SoundError("the instruments are missing: install timgm6mb-soundfont");
    const std::unique_ptr<fluid_player_t, decltype(&delete_fluid_player)> player(new_fluid_player(synth.get()), delete_fluid_player);
    fluid_player_add_mem(player.get(), midi.data(), midi.size());
    fluid_player_play(player.get());

    std::string played;
    std::array<float, 2 * 4096> frames;
    while (fluid_player_get_status(player.get()) == IsPlaying) {
        fluid_synth_write_float(synth.get(), int(frames.size() / 2), frames.data(), 0, 2, frames.data(), 1, 2);
        played.append(reinterpret_cast<const char*>(frames.data()), sizeof(frames));
    }
    return played;
}

}
