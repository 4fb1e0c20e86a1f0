#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/SlotMachine.h"

#include <array>

namespace Com::Velquor::Corvane {

ENUM(MachineStates, Idle, Spin, Win)

// Plays animations on groups of lamps and figures as the machine's state changes.
class Lights {
public:
    // The triggers or animations for the states Idle, Spin and Win. With a null, the lamps and figures go on with what they play.
    using Names = std::array<const char*, 3>;
    static constexpr Names StateNames{"Idle", "Spin", "Win"};

    // `All`: animators on inactive scene objects get the triggers too, and play them once they are active.
    enum class Reach { All, OnlyActive };

    void Add(const List<Ref<Animator>>& animators, Names triggers = StateNames, Reach reach = Reach::All);
    void Add(Ref<BaseSkeletonAnimationControllerComponent> skeleton, Names animations = StateNames, bool loopsInSpin = true);
    template <std::derived_from<BaseSkeletonAnimationControllerComponent> T>
    void Add(const List<Ref<T>>& group, Names animations = StateNames, bool loopsInSpin = true) {
        for (const Ref<T>& skeleton : group) Add(skeleton, animations, loopsInSpin);
    }

    void Show(MachineStates state) const;

private:
    struct Light {
        Ref<Animator> animator;
        Ref<BaseSkeletonAnimationControllerComponent> skeleton;
        Names names;
        bool loopsInSpin = true;
        Reach reach = Reach::All;
    };
    List<Light> lights;
};

// While the reels turn, makes the music quieter and the sound `reelLoopId` audible. That loop runs all the time, but is muted otherwise.
struct MusicDuck {
    std::string musicId, reelLoopId;
    float duckedVolume = 0, musicFadeSeconds = 0, loopFadeSeconds = 0;

    // Fades the sound to `volume`, where 1 is the sound's own volume.
    static void Fade(const std::string& soundId, float volume, float seconds);

    void Start() const;
    void OnSpinStarted() const;
    void OnResultReady() const;
    void OnReelsStopped() const;
};

// A machine whose `lights` change as it is idle, spins or has won. A subclass adds further groups to `lights` in OnComponentReady.
class LitMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    void StartBaseGameAudio() override;
    void StartSpin() override;
    void SetReelsSpinData() override;
    void OnAllReelsStopped() override;
    void SwitchToFeatureEnded() override;

    MachineStates LightsState() const { return lightsState; }

protected:
    void OnComponentReady() override;
    virtual void SetMachineState(MachineStates state);
    // Whether the lights show a win: one of the pay table or, with `celebratesAnyWin`, also any other, such as a jackpot.
    virtual bool HasWin() const { return Data() && (celebratesAnyWin ? Data()->AllWinnings() : Data()->MatchesWins) > 0; }
    bool AreLightsStill() const { return isStillOnSlowDevices && GameEngine::IsSdPerformance(); }

    Lights lights;

private:
    MachineStates lightsState = MachineStates::Idle;
    std::optional<MusicDuck> duck;

    // The animators that show the machine's state. They need the triggers "Idle", "Spin" and "Win".
    List<Ref<Animator>> animators;
    bool celebratesAnyWin = false, isStillOnSlowDevices = false;
    // The name, without the machine's title, of the setting for a sound that plays while the reels turn. Meanwhile the music is quieter. If
    // the name is empty, there is no such sound, and the music keeps its volume.
    std::string reelLoopSetting;

    OPTIONAL(animators)
    FIELDS(LitMachineView, BaseSlotsMachineView, animators, celebratesAnyWin, isStillOnSlowDevices, reelLoopSetting)
};

}
