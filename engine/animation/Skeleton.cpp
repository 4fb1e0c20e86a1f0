/*
 * Plays clips on numbered tracks that share one `ClipPlayer`, and sets the skin and color of the
 * whole skeleton. `Prepare` must run before a track is used, which `TrackAt` sees to.
 * `SetAnimation` binds a clip and starts it through `SetTrackTime`; `Advance` then moves the
 * tracks on, raising events and completions. Handlers may change a track in the middle of its
 * step, which `run` makes noticeable.
 */
#include "engine/animation/Skeleton.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "engine/core/text/Format.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"

namespace Com::Velquor {

COMPONENT(Skeleton)

namespace {

constexpr int MostTracks = 16;

// The canvas group that holds the alpha of the whole skeleton. It has a class of its own because the skeleton's clips change the alpha of a
// plain CanvasGroup.
class SkeletonVeil final : public CanvasGroup {};

}

// The playback state of one track. `known` keeps bound clips by name for this track alone, since a
// bound clip holds its own time and two tracks may play the same clip at different times.
// `owesCompletion` lets a hidden skeleton play on until `Completed` has been called. `run` changes
// whenever the track is started, moved to another time or emptied.
struct Skeleton::Track {
    std::string name;
    Ptr<BoundClip> clip; // null after `SetEmptyAnimation`
    Dictionary<std::string, Ptr<BoundClip>> known;
    double passesTime = 0; // the length of all loops that have ended
    bool loops = false, isPlaying = false, owesCompletion = false;
    unsigned run = 0;
};

Skeleton::Skeleton() = default;
Skeleton::~Skeleton() = default;

void Skeleton::OnTemplateBuilt() {
    for (const std::string& fault : Faults()) Log::Error("The skeleton of " + OwnerSceneObject().Path() + ": " + fault + ".");
}

List<std::string> Skeleton::Faults() {
    List<std::string> faults;
    // A player of its own is enough here, as binding changes nothing in the scene.
    ClipPlayer checker(OwnerSceneObject(), clips);
    for (const auto& [name, clip] : clips) faults.AddRange(checker.Bind(clip)->faults);
    if (!animation.empty() && !HasAnimation(animation)) faults.Add("no animation \"" + animation + "\"");
    if (!skin.empty() && !HasSkin(skin)) faults.Add("no skin \"" + skin + "\"");
    for (const auto& [name, sprites] : skins)
        for (const auto& [path, sprite] : sprites) {
            if (const auto part = OwnerSceneObject().Find(path); !part || !part->Get<Image>()) faults.Add("no image \"" + path + "\"");
            if (!Sprite::Exists(sprite)) faults.Add("no sprite \"" + sprite + "\"");
        }
    return faults;
}

// Makes what the skeleton needs to play. This happens at its first use, not in `OnEnable`, as code may play a skeleton that has never been
// shown.
void Skeleton::Prepare() {
    // `SetAnimation` below comes back here through `TrackAt`, so the player and the first track
    // must exist before that call.
    if (player) return;
    player = Create<ClipPlayer>(OwnerSceneObject(), clips);
    tracks.Add(Create<Track>());
    if (!skin.empty()) SetSkin(skin);
    if (!animation.empty()) SetAnimation(0, animation, loop);
    // Nobody has asked for the initial animation, so it stands still while the skeleton is hidden.
    // One set by code plays on to its first completion.
    tracks[0]->owesCompletion = false;
}

void Skeleton::OnEnable() {
    Prepare();
    ShowAlpha();
    KeepMoving();
}

void Skeleton::OnDisable() { ShowAlpha(); }

// Makes the tracks up to this index if they are missing. Returns a shared pointer, so the caller's
// track stays alive while handlers run.
Ptr<Skeleton::Track> Skeleton::TrackAt(int track) {
    Prepare();
    if (track >= MostTracks) ThrowRange(track, MostTracks);
    while (tracks.Count() <= track) tracks.Add(Create<Track>());
    return tracks[track];
}

int Skeleton::TrackCount() {
    Prepare();
    return tracks.Count();
}

std::string Skeleton::AnimationName(int track) { return TrackAt(track)->name; }

void Skeleton::SetAnimation(int index, const std::string& name, bool loops) {
    const Ptr<Track> track = TrackAt(index);
    if (!HasAnimation(name)) Log::Error("The skeleton of " + OwnerSceneObject().Path() + " has no animation \"" + name + "\".");
    Ptr<BoundClip> clip = track->known.Get(name);
    if (!clip) {
        track->known.Set(name, clip = player->Bind(clips.Get(name)));
        // An unknown animation still takes half a second and then completes, so code that waits
        // for its end goes on.
        if (!HasAnimation(name)) clip->length = ClipPlayer::StandInSeconds;
    }
    track->name = name;
    track->loops = loops;
    // Puts back what the former clip moved, except for what the new one moves as well. This must
    // precede `Begin` and the first pose.
    if (const Ptr<BoundClip> former = std::exchange(track->clip, clip)) player->Abandon(*former, ClipPlayer::Leave::AtRest, clip.Get());
    player->Begin(*clip);
    SetTrackTime(index, 0);
}

void Skeleton::SetEmptyAnimation(int index) {
    const Ptr<Track> track = TrackAt(index);
    track->name.clear();
    track->isPlaying = track->owesCompletion = false;
    // Tells an `AdvanceTrack` that is under way to stop, as its clip is no longer the track's.
    ++track->run;
    if (const Ptr<BoundClip> former = std::exchange(track->clip, nullptr)) player->Abandon(*former, ClipPlayer::Leave::AtRest);
}

void Skeleton::SetTrackTime(int index, float seconds) {
    const Ptr<Track> track = TrackAt(index);
    const Ptr<BoundClip> clip = track->clip;
    if (!clip) return;
    // Written this way round, the comparison turns NaN into 0 as well as negative times.
    const double time = seconds > 0 ? seconds : 0;
    // A loop of 2 seconds set to 5 is 1 second into its pass, with 4 seconds of passes behind it.
    // Without looping, the time is held at the clip's end.
    const double inPass = track->loops && clip->length > 0 ? std::fmod(time, clip->length) : std::min(time, clip->length);
    track->passesTime = time - inPass;
    track->isPlaying = track->owesCompletion = true;
    ++track->run;
    ClipPlayer::Jump(*clip, inPass);
    // Shows the new time at once instead of at the next step.
    player->Pose(*clip);
    KeepMoving();
}

// Plays one track on, going through as many passes as fit into `seconds`. For a loop of 1 second
// at 0.8 and a step of 0.5, it plays 0.2, completes, and plays 0.3 of the next pass. A hidden
// track stops after the completion that it owes.
void Skeleton::AdvanceTrack(int index, double seconds, bool isShown) {
    // These copies keep the track and its clip alive if a handler replaces them.
    const Ptr<Track> track = tracks[index];
    const Ptr<BoundClip> clip = track->clip;
    for (const unsigned run = track->run; track->run == run && track->isPlaying && (isShown || track->owesCompletion);) {
        // Stops at the clip's end, so that its last cues are taken before the next pass begins.
        const double step = std::min(seconds, clip->length - clip->time);
        seconds -= step;
        clip->time += step;
        player->Pose(*clip);
        // While hidden, cues are taken but raise no events, so they don't pile up until the
        // skeleton is shown.
        for (const ClipCue* cue; track->run == run && (cue = ClipPlayer::TakeCue(*clip));)
            if (isShown) Event(cue->name, cue->argument);
        if (track->run != run || !clip->HasEnded()) return;

        track->owesCompletion = false;
        // A loop without length must end here, or the surrounding loop would go round forever
        // while shown.
        track->isPlaying = track->loops && clip->length > 0;
        if (track->isPlaying) {
            track->passesTime += clip->length;
            ClipPlayer::Jump(*clip, 0);
        }
        // Called last, when the track's state is settled. If the handler starts another animation,
        // `run` differs and the loop ends without touching it.
        Completed(index);
    }
}

bool Skeleton::Advance(double seconds) {
    const bool isShown = OwnerSceneObject().IsActiveInHierarchy();
    // An object that is being destroyed needs no more steps, and its pictures may have been unloaded already.
    if (!isShown && OwnerSceneObject().IsBeingDestroyed()) return false;
    // Reads the count and `isFrozen` anew for each track, since a handler may change both. A
    // negative time scale counts as 0.
    for (int i = 0; i < tracks.Count() && !isFrozen; ++i) AdvanceTrack(i, seconds * std::max(timeScale, 0.0f), isShown);
    return tracks.Any([&](const Ptr<Track>& track) { return track->isPlaying && (isShown || track->owesCompletion); });
}

std::string Skeleton::Activity() const {
    std::string line;
    // Loops are left out, as they have no end that code could wait for.
    for (const auto& track : tracks)
        if (track->isPlaying && !track->loops)
            AppendFormat(line, ", {0} at {1:0.##} of {2:0.##} s", track->name, track->clip->time, track->clip->length);
    return line.empty() ? line : "skeleton of " + OwnerSceneObject().Path() + line;
}

void Skeleton::SetSkin(const std::string& name) {
    if (!HasSkin(name)) return Log::Error("The skeleton of " + OwnerSceneObject().Path() + " has no skin \"" + name + "\".");
    skin = name;
    // Changes just the parts that this skin names; others keep the sprite they have.
    for (const auto& [path, sprite] : skins[name])
        if (const auto part = OwnerSceneObject().Find(path); part && part->Get<Image>())
            part->Get<Image>()->SetSprite(Sprite::Load(sprite));
}

void Skeleton::SetColor(Color value) {
    const Color former = std::exchange(color, value);
    ShowAlpha();
    // Alpha is shown by the group, so a change of alpha alone needn't visit the graphics.
    if (former.WithAlpha(1) == value.WithAlpha(1)) return;
    // Notes the graphics' own colors once, before the first tint. Later tints start from these, so
    // they replace one another instead of adding up.
    if (tinted.IsEmpty())
        for (const auto& graphic : OwnerSceneObject().GetAllInChildren<Graphic>(Search::IncludeInactive))
            tinted.Add({graphic, graphic->GetColor()});
    for (const auto& [graphic, own] : tinted)
        if (graphic) graphic->SetTint(own * value);
}

// Shows the skeleton with its own alpha, or with 0 while the component is disabled.
void Skeleton::ShowAlpha() {
    const float alpha = IsEnabled() ? color.a : 0;
    if (!group) group = OwnerSceneObject().Get<SkeletonVeil>();
    // The group is added at the first alpha other than 1, so a skeleton that stays opaque does
    // without it.
    if (!group && alpha != 1) group = OwnerSceneObject().Add<SkeletonVeil>();
    if (group) group->SetAlpha(alpha);
}

}
