#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/SlotMachine.h"

#include <array>

namespace Com::Velquor::Corvane {

ENUM(MachineStates, Idle, Spin, Win)

// The lamps and figures of a cabinet, in groups that follow the machine's state.
class Lights {
public:
    // What a group plays in each state; null leaves it as it is.
    using Names = std::array<const char*, 3>;
    static constexpr Names StateNames{"Idle", "Spin", "Win"};

    // Whether an animator whose object is switched off is told too, to show it later.
    enum class Reach { All, OnlyActive };

    // Animators get the name as a trigger.
    void Add(const List<Ref<Animator>>& animators, Names triggers = StateNames, Reach reach = Reach::All);
    // Skeletons play the animation of that name.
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

// Lets the music step back while the reels turn, for a loop of their own that runs muted through the whole visit.
struct MusicDuck {
    std::string musicId, reelLoopId;
    float duckedVolume = 0, musicFadeSeconds = 0, loopFadeSeconds = 0;

    // The volume is a share of the sound's place in the mix.
    static void Fade(const std::string& soundId, float volume, float seconds);

    void Start() const;
    void OnSpinStarted() const;
    void OnResultReady() const;
    void OnReelsStopped() const;
};

// A machine whose cabinet is idle, spins or celebrates. A subclass adds further groups to `lights` in OnComponentReady.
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
    // Here a line or ways win; with `celebratesAnyWin` also a jackpot alone.
    virtual bool HasWin() const { return Data() && (celebratesAnyWin ? Data()->AllWinnings() : Data()->MatchesWins) > 0; }
    bool AreLightsStill() const { return isStillOnSlowDevices && GameEngine::IsSdPerformance(); }

    Lights lights;

private:
    MachineStates lightsState = MachineStates::Idle;
    std::optional<MusicDuck> duck;

    // The animators get the states' names as triggers.
    List<Ref<Animator>> animators;
    bool celebratesAnyWin = false, isStillOnSlowDevices = false;
    // Names the reels' loop, without the title, on a machine whose music ducks.
    std::string reelLoopSetting;

    OPTIONAL(animators)
    FIELDS(LitMachineView, BaseSlotsMachineView, animators, celebratesAnyWin, isStillOnSlowDevices, reelLoopSetting)
};

}
