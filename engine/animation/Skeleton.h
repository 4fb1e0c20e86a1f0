#pragma once
#include "engine/animation/Clip.h"
#include "engine/animation/Moving.h"
#include "engine/core/Color.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

class CanvasGroup;
class ClipPlayer;
class Graphic;

// A figure made of child sprites, with named animations and skins (docs/content.md). Each track plays one animation, and all tracks play at
// the same time. Track 0 always exists. If the skeleton is hidden, an animation that `SetAnimation` has started still plays to its end, as
// code may wait for `Completed`. After that, the skeleton stands still.
class Skeleton : public Component, public Moving {
public:
    // Raised with the number of a track when its animation, or one loop of it, has ended.
    Listeners<int> Completed;
    // Raised when an animation reaches one of its events, with the event's name and text.
    Listeners<const std::string&, const std::string&> Event;

    Skeleton();
    ~Skeleton() override;

    bool HasAnimation(const std::string& name) const { return clips.Contains(name); }
    // Plays the animation, and shows its first pose at once. If there is none of that name, logs an error and raises `Completed` after half
    // a second.
    void SetAnimation(int track, const std::string& name, bool loops = false);
    // Ends the track's animation and returns to the template's pose.
    void SetEmptyAnimation(int track);
    int TrackCount();
    std::string AnimationName(int track = 0);
    // Jumps to that time of the animation, which then plays on, even if it had ended.
    void SetTrackTime(int track, float seconds);

    void SetTimeScale(float value) { timeScale = value; }
    bool IsFrozen() const { return isFrozen; }
    void SetFrozen(bool value) { isFrozen = value; }

    bool HasSkin(const std::string& name) const { return skins.Contains(name); }
    const std::string& Skin() const { return skin; }
    // Shows another skin. An unknown name is logged and changes nothing.
    void SetSkin(const std::string& name);

    Color GetColor() const { return color; }
    void SetColor(Color value);
    float Alpha() const { return color.a; }
    void SetAlpha(float value) { SetColor({color.r, color.g, color.b, value}); }

    // The clips and children that its animations and skins name, but that don't exist.
    List<std::string> Faults();

protected:
    void OnTemplateBuilt() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Track;
    struct Tinted {
        Ref<Graphic> graphic;
        Color own;
    };

    void Prepare();
    Ptr<Track> TrackAt(int track);
    void ShowAlpha();
    void AdvanceTrack(int index, double seconds, bool isShown);
    bool Advance(double seconds) override;
    std::string Activity() const override;

    Ptr<ClipPlayer> player;
    List<Ptr<Track>> tracks;
    List<Tinted> tinted;
    Ref<CanvasGroup> group;
    Color color{1, 1, 1, 1};
    bool isFrozen = false;

    Clips clips;
    std::string animation;
    bool loop = true;
    float timeScale = 1;
    Dictionary<std::string, Dictionary<std::string, std::string>> skins;
    std::string skin;

    FIELDS(Skeleton, Component, clips, animation, loop, timeScale, skins, skin)
};

}
