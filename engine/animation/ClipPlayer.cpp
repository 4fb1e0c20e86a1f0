#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor {
namespace {

using Holder = ClipChannel::Holder;
using Mode = ClipChannel::Mode;

constexpr double Slack = 1e-5; // frame times don't add up exactly
constexpr double Never = std::numeric_limits<double>::infinity();
constexpr double ShortestLoop = 0.001;
constexpr int DeepestNesting = 8;

Ref<SceneObject> Descend(BoundClip& bound, const Ref<SceneObject>& from, const std::string& path) {
    if (!from || path.empty()) return from;
    if (const Ref<SceneObject> found = from->Find(path)) return found;
    const std::string fault = "no child \"" + path + "\" in \"" + from->Name() + "\"";
    if (!bound.faults.Contains(fault)) bound.faults.Add(fault);
    return {};
}

// Finds or adds the CanvasGroup through which clips fade the object. Subclasses of CanvasGroup aren't used, as other code sets their alpha.
Ref<Object> GroupOf(SceneObject& object) {
    for (Component* component : object.Components())
        if (typeid(*component) == typeid(CanvasGroup)) return component;
    return object.Add<CanvasGroup>();
}

Ref<Object> HolderOn(SceneObject& object, Holder holder) {
    switch (holder) {
    case Holder::Object: return &object;
    case Holder::Group: return GroupOf(object);
    case Holder::Image: return object.Get<Image>();
    case Holder::Label: return object.Get<Label>();
    default: return object.Get<Graphic>();
    }
}

// Calls `change` for the tracks and cues from these indices on.
template <class Change> void ForLaidSince(BoundClip& bound, int tracks, int cues, Change change) {
    for (int i = tracks; i < bound.tracks.Count(); ++i) change(bound.tracks[i]);
    for (int i = cues; i < bound.cues.Count(); ++i) change(bound.cues[i]);
}

bool Moves(const BoundClip& clip, int binding) {
    return clip.tracks.Any([&](const BoundClip::Track& track) { return track.binding == binding; });
}

}

bool BoundClip::HasEnded() const { return time + Slack >= length; }

Ptr<BoundClip> ClipPlayer::Bind(const Clip& clip) {
    const auto bound = Create<BoundClip>();
    if (clip) bound->length = Lay(*bound, clip.Data(), &object, 0);
    bound->tracks.Sort([](const auto& a, const auto& b) { return a.start < b.start; });
    return bound;
}

// Adds the clip's tracks and cues to `bound`, from time 0 on, and returns the clip's length.
double ClipPlayer::Lay(BoundClip& bound, const Ptr<ClipData>& clip, Ref<SceneObject> root, int depth) {
    bound.sources.Add(clip);
    const int tracks = bound.tracks.Count(), cues = bound.cues.Count();
    double length = 0, stepStart = 0;
    for (const ClipPart& part : clip->parts) {
        if (part.waits) stepStart = length;
        length = std::max(length, stepStart + LayPart(bound, part, root, stepStart, depth));
    }
    length = std::max(length, clip->length);
    for (const ClipTrack& track : clip->tracks) {
        length = std::max(length, track.keys.Last().time);
        if (const int binding = BindingOf(bound, track, root); binding >= 0) bound.tracks.Add({{}, &track, binding});
    }
    for (const ClipCue& cue : clip->cues) length = std::max(length, cue.time);
    for (const ClipCue& cue : clip->cues) bound.cues.Add({{cue.isAtEnd ? length : cue.time}, &cue});

    if (clip->loops && length >= ShortestLoop) {
        bound.isEndless = true;
        ForLaidSince(bound, tracks, cues, [&](BoundClip::Place& place) { place.period = place.period > 0 ? place.period : length; });
    }
    return length;
}

double ClipPlayer::LayPart(BoundClip& bound, const ClipPart& part, Ref<SceneObject> root, double start, int depth) {
    Ptr<ClipData> clip = part.data;
    if (const Clip* own = clip ? nullptr : ownClips.Find(part.name)) {
        if (!*own) return 0;
        // If a clip names itself, as in `"win": "win@icon"`, it means the stock clip of that name.
        if (!own->Data()->parts.Any([&](const ClipPart& inner) { return inner.name == part.name; })) clip = own->Data();
    }
    if (!clip) clip = Clip::Stock(part.name).Data();
    if (!clip || depth > DeepestNesting) {
        bound.faults.Add(clip ? "the clip \"" + part.name + "\" is nested in itself" : "no clip \"" + part.name + "\"");
        return StandInSeconds;
    }

    const int tracks = bound.tracks.Count(), cues = bound.cues.Count();
    const double length = Lay(bound, clip, Descend(bound, root, part.path), depth + 1);
    const double stretch = part.seconds >= ShortestLoop && length > 0 ? part.seconds / length : 1;
    ForLaidSince(bound, tracks, cues, [&](BoundClip::Place& place) {
        place = {start + place.start * stretch, start + place.loopStart * stretch, place.period * stretch};
    });
    for (int i = tracks; i < bound.tracks.Count(); ++i) bound.tracks[i].pace /= stretch;
    return length * stretch;
}

int ClipPlayer::BindingOf(BoundClip& bound, const ClipTrack& track, Ref<SceneObject> root) {
    const Ref<SceneObject> target = Descend(bound, root, track.path);
    if (!target) return -1;
    const ClipChannel& channel = *track.channel;
    if (channel.holder != Holder::Group && !HolderOn(*target, channel.holder)) {
        if (channel.component <= 0) bound.faults.Add("\"" + target->Name() + "\" has nothing with a \"" + track.property + "\"");
        return -1;
    }
    const int known = bindings.FindIndex([&](const Binding& binding) {
        return binding.object == target && binding.channel->IsSameAs(channel) &&
               (channel.holder != Holder::Material || binding.property == track.property);
    });
    if (known >= 0) return known;
    bindings.Add({target, &channel, track.property});
    return bindings.Count() - 1;
}

// Returns a binding, which is one property of one object that clips change, ready to be written to. Null if the object is gone. Use the
// pointer only until the next write to the scene, as that may run game code which adds bindings.
ClipPlayer::Binding* ClipPlayer::Touch(int index) {
    Binding& binding = bindings[index];
    const ClipChannel& channel = *binding.channel;
    if (!binding.holder && binding.object) {
        binding.holder = HolderOn(*binding.object, channel.holder);
        // Copies the material before it is changed, as other graphics may share it.
        if (const auto graphic = channel.holder == Holder::Material ? Cast<Graphic>(binding.holder) : nullptr)
            graphic->SetMaterial(graphic->GetMaterial() ? graphic->GetMaterial()->Copy() : Create<Material>());
    }
    if (!binding.holder || (channel.holder == Holder::Material && !static_cast<Graphic&>(*binding.holder).GetMaterial())) return nullptr;

    Object& holder = *binding.holder;
    // If other code has changed the value since the clip last set it, the clip's offset is added to that new value from now on.
    if (channel.mode == Mode::Offset && channel.get(holder) != binding.written) binding.isTouched = false;
    if (std::exchange(binding.isTouched, true)) return &binding;

    if (channel.get) binding.rest = binding.written = channel.get(holder);
    else if (channel.mode == Mode::Sprite) binding.restSprite = static_cast<Image&>(holder).GetSprite();
    else if (channel.mode == Mode::Text) binding.restText = static_cast<Label&>(holder).Text();
    else binding.rest = static_cast<Graphic&>(holder).GetMaterial()->GetFloat(binding.property);
    return &binding;
}

float ClipPlayer::Read(int index) {
    const Binding* binding = Touch(index);
    if (!binding || binding->channel->Switches()) return 0;
    if (!binding->channel->get) return static_cast<Graphic&>(*binding->holder).GetMaterial()->GetFloat(binding->property);
    const float value = binding->channel->get(*binding->holder);
    if (binding->channel->mode == Mode::Offset) return value - binding->rest;
    return binding->channel->mode == Mode::Factor && binding->rest != 0 ? value / binding->rest : value;
}

void ClipPlayer::Write(int index, float value, const ClipKey& key) {
    Binding* binding = Touch(index);
    if (!binding) return;
    const ClipChannel& channel = *binding->channel;
    if (channel.Switches() && std::exchange(binding->shownKey, &key) == &key) return;
    if (channel.mode == Mode::Offset) value += binding->rest;
    if (channel.mode == Mode::Factor && binding->rest != 0) value *= binding->rest;

    Object& holder = *binding->holder;
    if (channel.set) channel.set(holder, binding->written = value);
    else if (channel.mode == Mode::Sprite) static_cast<Image&>(holder).SetSprite(key.text.empty() ? nullptr : Sprite::Load(key.text));
    else if (channel.mode == Mode::Text) static_cast<Label&>(holder).SetText(key.text);
    else static_cast<Graphic&>(holder).GetMaterial()->SetFloat(binding->property, value);
}

bool ClipPlayer::IsOwnActivity(int index) const {
    return bindings[index].channel->mode == Mode::Active && bindings[index].object.Get() == &object;
}

void ClipPlayer::Restore(int index) {
    Binding* binding = bindings[index].isTouched ? Touch(index) : nullptr;
    if (!binding) return;
    binding->isTouched = false;
    binding->shownKey = nullptr;
    if (IsOwnActivity(index)) return;

    Object& holder = *binding->holder;
    if (binding->channel->set) binding->channel->set(holder, binding->rest);
    else if (binding->channel->mode == Mode::Sprite) static_cast<Image&>(holder).SetSprite(binding->restSprite);
    else if (binding->channel->mode == Mode::Text) static_cast<Label&>(holder).SetText(binding->restText);
    else static_cast<Graphic&>(holder).GetMaterial()->SetFloat(binding->property, binding->rest);
}

void ClipPlayer::RestoreAll() {
    ++restorations;
    for (int i = bindings.Count() - 1; i >= 0; --i) Restore(i);
}

void ClipPlayer::Begin(BoundClip& clip) {
    for (const std::string& fault : clip.faults) Log::Error("A clip on " + object.Path() + ": " + fault + ".");
    Jump(clip, 0);
    // If a track begins later than the clip, its object shows the track's first value from the clip's start on, unless an earlier track
    // moves the same property.
    for (int i = 0; i < clip.tracks.Count(); ++i) {
        const BoundClip::Track& track = clip.tracks[i];
        const List<ClipKey>& keys = track.source->keys;
        bindings[track.binding].shownKey = nullptr;
        if (track.start == 0 || keys.Count() < 2 || keys.First().time > 0 || track.source->channel->Switches()) continue;
        if (clip.tracks.FindIndex([&](const auto& other) { return other.binding == track.binding; }) == i)
            Write(track.binding, keys.First().value, keys.First());
    }
}

void ClipPlayer::Jump(BoundClip& clip, double time) {
    clip.time = time;
    for (BoundClip::Track& track : clip.tracks) track.hasBegun = track.isOver = false;
    for (BoundClip::Cue& cue : clip.cues) {
        const double late = time - cue.start - Slack;
        cue.next = late <= 0 ? cue.start : cue.period > 0 ? cue.start + std::ceil(late / cue.period) * cue.period : Never;
    }
}

void ClipPlayer::Sample(BoundClip::Track& track, double time) {
    const List<ClipKey>& keys = track.source->keys;
    if (!std::exchange(track.hasBegun, true) && keys.First().time > 0) track.from = Read(track.binding);
    const int next = keys.FindIndex([&](const ClipKey& key) { return key.time > time + Slack; });
    if (next < 0) {
        track.isOver = track.period == 0;
        Write(track.binding, keys.Last().value, keys.Last());
    } else if (!track.source->channel->Switches()) {
        const double begin = next > 0 ? keys[next - 1].time : 0;
        const float progress = Eased(keys[next].ease, float((time - begin) / (keys[next].time - begin)));
        Write(track.binding, Lerp(next > 0 ? keys[next - 1].value : track.from, keys[next].value, progress), keys[next]);
    } else if (next > 0) {
        Write(track.binding, keys[next - 1].value, keys[next - 1]);
    }
}

void ClipPlayer::Pose(BoundClip& clip) {
    const unsigned before = restorations;
    for (BoundClip::Track& track : clip.tracks) {
        double time = clip.time;
        if (track.period > 0 && time > track.loopStart) time = track.loopStart + std::fmod(time - track.loopStart, track.period);
        if (!track.isOver && time + Slack >= track.start) Sample(track, std::max(time - track.start, 0.0) * track.pace);
        // Stops if this track has hidden the object that plays the clip. All that the clip had changed is then restored, and must stay so.
        if (restorations != before) return;
    }
}

const ClipCue* ClipPlayer::TakeCue(BoundClip& clip) {
    BoundClip::Cue* first = nullptr;
    for (BoundClip::Cue& cue : clip.cues)
        if (cue.next <= clip.time + Slack && (!first || cue.next < first->next - Slack)) first = &cue;
    if (!first) return nullptr;
    first->next += first->period > 0 ? first->period : Never;
    return first->source;
}

void ClipPlayer::Abandon(BoundClip& clip, Leave leave, const BoundClip* successor) {
    for (BoundClip::Track& track : clip.tracks) {
        if (IsOwnActivity(track.binding) || (successor && Moves(*successor, track.binding))) continue;
        if (leave == Leave::AtRest || track.period > 0) Restore(track.binding);
        else if (!track.isOver) Sample(track, Never);
    }
}

void ClipPlayer::Yield(BoundClip& clip, const BoundClip& newer) {
    for (BoundClip::Track& track : clip.tracks)
        if (track.period == 0 && Moves(newer, track.binding)) track.isOver = true;
}

}
