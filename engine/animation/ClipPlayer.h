#pragma once
#include "engine/animation/ClipData.h"
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {

class Sprite;

// A clip made ready for one object: all that it names is looked up, and its parts lie on one time line. `time` is how far it has been
// played.
struct BoundClip {
    // When a track or cue begins. If it loops, it begins again every `period` seconds from `loopStart` on.
    struct Place {
        double start = 0, loopStart = 0, period = 0;
    };
    struct Track : Place {
        const ClipTrack* source = nullptr;
        int binding = -1;
        double pace = 1; // how many seconds of the track pass in a second of the clip
        float from = 0;
        bool hasBegun = false, isOver = false;
    };
    struct Cue : Place {
        const ClipCue* source = nullptr;
        double next = 0;
    };

    bool HasEnded() const;

    List<Ptr<ClipData>> sources;
    List<Track> tracks;
    List<Cue> cues;
    List<std::string> faults;
    double length = 0, time = 0; // in seconds; if a part of the clip repeats, `length` counts it only once
    bool isEndless = false;
};

// Plays clips on one object and its descendants, for an animator or a skeleton. It can put back all that it has moved.
class ClipPlayer {
public:
    // If a clip is unknown, a pause of this length takes its place.
    static constexpr double StandInSeconds = 0.5;
    enum class Leave { AtEnd, AtRest };

    ClipPlayer(SceneObject& object, const Clips& ownClips) : object(object), ownClips(ownClips) {}

    // Looks up all that the clip names. Changes nothing in the scene.
    Ptr<BoundClip> Bind(const Clip& clip);
    // Logs the clip's faults and goes to its start.
    void Begin(BoundClip& clip);
    // Goes to a time without making the calls that were due before it.
    static void Jump(BoundClip& clip, double time);
    // Sets all that the clip moves to its values at `clip.time`.
    void Pose(BoundClip& clip);
    // Returns what the clip must do next, such as a call, if its time has come. Null if there is nothing to do yet.
    static const ClipCue* TakeCue(BoundClip& clip);

    // Ends the clip. `Leave::AtEnd` sets everything that it moves to its last value, and `Leave::AtRest` puts it back where it was before
    // the clip. What `successor` moves, too, is left alone.
    void Abandon(BoundClip& clip, Leave leave, const BoundClip* successor = nullptr);
    // Ends those movements of `clip` that `newer` makes instead. Movements that repeat aren't ended, so they show again after `newer`.
    static void Yield(BoundClip& clip, const BoundClip& newer);
    void RestoreAll();

private:
    // One property of one object that a clip moves, and the value that it had before (`rest`).
    struct Binding {
        Ref<SceneObject> object;
        const ClipChannel* channel;
        std::string property;
        Ref<Object> holder;
        bool isTouched = false;
        float rest = 0, written = 0;
        Ptr<Sprite> restSprite;
        std::string restText;
        const ClipKey* shownKey = nullptr;
    };

    double Lay(BoundClip& bound, const Ptr<ClipData>& clip, Ref<SceneObject> root, int depth);
    double LayPart(BoundClip& bound, const ClipPart& part, Ref<SceneObject> root, double start, int depth);
    int BindingOf(BoundClip& bound, const ClipTrack& track, Ref<SceneObject> root);
    Binding* Touch(int index);
    float Read(int index);
    void Write(int index, float value, const ClipKey& key);
    void Restore(int index);
    void Sample(BoundClip::Track& track, double time);
    bool IsOwnActivity(int index) const;

    SceneObject& object;
    const Clips& ownClips;
    List<Binding> bindings;
    unsigned restorations = 0;
};

}
