#include "tools/cook/sound/Synthesizer.h"

#include "tools/cook/sound/SoundRecipe.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <mutex>

// The functions of FluidSynth that are used here. They are declared by hand, as its development package needs those of several sound
// servers.
extern "C" {
struct fluid_settings_t;
struct fluid_synth_t;
struct fluid_sfont_t;
struct fluid_player_t;
void* fluid_set_log_function(int level, void (*function)(int level, const char* message, void* data), void* data);
fluid_settings_t* new_fluid_settings();
void delete_fluid_settings(fluid_settings_t*);
int fluid_settings_setint(fluid_settings_t*, const char* name, int);
int fluid_settings_setnum(fluid_settings_t*, const char* name, double);
int fluid_settings_setstr(fluid_settings_t*, const char* name, const char*);
fluid_synth_t* new_fluid_synth(fluid_settings_t*);
void delete_fluid_synth(fluid_synth_t*);
int fluid_synth_sfload(fluid_synth_t*, const char* file, int resetPresets);
fluid_sfont_t* fluid_synth_get_sfont(fluid_synth_t*, unsigned index);
int fluid_synth_add_sfont(fluid_synth_t*, fluid_sfont_t*);
int fluid_synth_remove_sfont(fluid_synth_t*, fluid_sfont_t*);
int fluid_synth_write_float(fluid_synth_t*, int frames, void* left, int leftOffset, int leftStep, void* right, int rightOffset,
                            int rightStep);
fluid_player_t* new_fluid_player(fluid_synth_t*);
void delete_fluid_player(fluid_player_t*);
int fluid_player_add_mem(fluid_player_t*, const void* midi, std::size_t size);
int fluid_player_play(fluid_player_t*);
int fluid_player_get_status(fluid_player_t*);
int fluid_player_get_current_tick(fluid_player_t*);
int fluid_player_get_total_ticks(fluid_player_t*);
}

namespace Com::Velquor::Cook {

namespace {

class Synthesizer {
public:
    Synthesizer() : settings(new_fluid_settings(), delete_fluid_settings), synth(nullptr, delete_fluid_synth) {
        fluid_settings_setnum(settings.get(), "synth.sample-rate", SampleRate);
        fluid_settings_setnum(settings.get(), "synth.gain", 0.4);
        fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
        fluid_settings_setint(settings.get(), "synth.lock-memory", 0);
        fluid_settings_setstr(settings.get(), "player.timing-source", "sample");
        synth.reset(new_fluid_synth(settings.get()));
    }

    operator fluid_synth_t*() const { return synth.get(); }

private:
    std::unique_ptr<fluid_settings_t, decltype(&delete_fluid_settings)> settings;
    std::unique_ptr<fluid_synth_t, decltype(&delete_fluid_synth)> synth;
};

// The instruments, which are loaded once and lent to one synthesizer after the other, as loading them takes longer than playing a short
// sound. Each sound needs a new synthesizer, or it would begin with an echo of the last.
class Instruments {
public:
    Instruments() {
        if (fluid_synth_sfload(keeper, "/usr/share/sounds/sf2/TimGM6mb.sf2", false) < 0)
            throw SoundError("the instruments are missing: install timgm6mb-soundfont");
        all = fluid_synth_get_sfont(keeper, 0);
    }

    void Give(const Synthesizer& player) { Move(keeper, player); }
    void TakeBack(const Synthesizer& player) { Move(player, keeper); }

private:
    void Move(const Synthesizer& from, const Synthesizer& to) {
        fluid_synth_remove_sfont(from, all);
        fluid_synth_add_sfont(to, all);
    }

    Synthesizer keeper;
    fluid_sfont_t* all = nullptr;
};

// A synthesizer, with a set of instruments that no other synthesizer uses at the same time.
class Player {
public:
    Player() {
        const std::scoped_lock lock(mutex);
        if (idle.empty()) {
            constexpr int Warning = 2; // muted, as each synthesizer warns that it has no instruments yet
            fluid_set_log_function(Warning, nullptr, nullptr);
            idle.push_back(std::make_unique<Instruments>());
        }
        instruments = std::move(idle.back());
        idle.pop_back();
        instruments->Give(synth);
    }
    Player(const Player&) = delete;
    ~Player() {
        instruments->TakeBack(synth);
        const std::scoped_lock lock(mutex);
        idle.push_back(std::move(instruments));
    }

    const Synthesizer synth;

private:
    static inline std::mutex mutex;
    static inline std::vector<std::unique_ptr<Instruments>> idle;

    std::unique_ptr<Instruments> instruments;
};

}

std::vector<float> PlayMidi(const std::string& midi, double seconds) {
    const Player player;
    const std::unique_ptr<fluid_player_t, decltype(&delete_fluid_player)> hands(new_fluid_player(player.synth), delete_fluid_player);
    fluid_player_add_mem(hands.get(), midi.data(), midi.size());
    fluid_player_play(hands.get());

    constexpr float Silence = 0.001f; // what is not louder than this part of the loudest moment counts as silence
    constexpr std::size_t FramesAtOnce = 4096;
    constexpr int IsPlaying = 1;
    const auto most = std::size_t(std::lround(seconds * SampleRate));
    std::vector<float> played;
    played.reserve(2 * (most + FramesAtOnce));
    float peak = 0;
    while (fluid_player_get_status(hands.get()) == IsPlaying && (most == 0 || played.size() < 2 * most)) {
        played.resize(played.size() + 2 * FramesAtOnce);
        float* frames = &played[played.size() - 2 * FramesAtOnce];
        fluid_synth_write_float(player.synth, FramesAtOnce, frames, 0, 2, frames, 1, 2);
        if (most > 0) continue;
        // The synthesizer would go on for seconds after the last sound, so this stops it once all is silent.
        const auto [lowest, highest] = std::minmax_element(frames, frames + 2 * FramesAtOnce);
        const float loudest = std::max(-*lowest, *highest);
        peak = std::max(peak, loudest);
        const bool isOver = fluid_player_get_current_tick(hands.get()) > fluid_player_get_total_ticks(hands.get());
        if (isOver && loudest <= Silence * peak) break;
    }
    return played;
}

}
