#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor {

COMPONENT(Animator)

// The parsed rules, with the parameters and layers that they name.
struct AnimatorRules::Data {
    static constexpr int MainLayer = 0;

    struct Parameter {
        std::string name;
        float value = 0, initial = 0;
        bool isTrigger = false;
    };
    struct Condition {
        int parameter;
        char relation; // one of = < >, or ~ for "not equal"
        float operand;
    };
    struct Rule {
        std::string key;
        bool isPair;
        Clip onTrue, onFalse;
        List<Condition> conditions;
        int layer = MainLayer;
        bool isTrigger = false;
    };

    static int IndexIn(const List<Parameter>& parameters, std::string_view name) {
        return parameters.FindIndex([&](const Parameter& parameter) { return parameter.name == name; });
    }

    static int DeclareIn(List<Parameter>& parameters, std::string_view name) {
        if (IndexIn(parameters, name) < 0) parameters.Add({std::string(name)});
        return IndexIn(parameters, name);
    }

    Condition ConditionOf(std::string_view text) {
        if (text.starts_with('!')) return {DeclareIn(parameters, text.substr(1)), '=', 0};
        const std::size_t mark = text.find_first_of("=<>");
        if (mark == text.npos) return {DeclareIn(parameters, text), '~', 0};
        const std::optional<float> operand = Parse::Float(text.substr(mark + 1));
        if (!operand) faults.Add("\"" + std::string(text) + "\" compares with no number");
        return {DeclareIn(parameters, Text::TrimView(text.substr(0, mark))), text[mark], operand.value_or(0)};
    }

    void Add(std::string_view key, const JsonValue& reaction) {
        Rule& rule = rules.Add({std::string(key), reaction.IsArray()});
        const bool playsBeside = key.starts_with('+');
        key.remove_prefix(playsBeside);
        for (const std::string& part : Text::Split(key, '&')) rule.conditions.Add(ConditionOf(Text::TrimView(part)));

        const int parameter = rule.conditions.First().parameter;
        rule.isTrigger = !rule.isPair && rule.conditions.First().relation == '~';
        parameters[parameter].isTrigger |= rule.isTrigger;
        if (!rule.isTrigger || playsBeside) {
            rule.layer = layers.IndexOf(parameter);
            if (rule.layer < 0) rule.layer = layers.Count(), layers.Add(parameter);
        }

        if (!rule.isPair) return rule.onTrue.ReadJson(reaction);
        if (reaction.Count() > 2) reaction.Fail("a bool takes [when it turns true, when it turns false]");
        rule.onTrue.ReadJson(reaction.Items().At(0));
        rule.onFalse.ReadJson(reaction.Items().At(1));
    }

    List<Parameter> parameters;
    List<Rule> rules;
    // The layers, which play at the same time. Each has the index of the parameter whose clips play on it. The main layer, for all other
    // clips, comes first and has -1.
    List<int> layers{-1};
    List<std::string> faults;
};

const AnimatorRules::Data& AnimatorRules::Read() const {
    static const Data none;
    return data ? *data : none;
}

void AnimatorRules::ReadJson(const JsonValue& json) {
    data = Create<Data>();
    for (const auto& [key, reaction] : json.Members()) data->Add(key, reaction);
}

JsonValue AnimatorRules::ToJsonValue() const {
    JsonValue json = JsonValue::Object();
    for (const Data::Rule& rule : Read().rules)
        json.Set(rule.key,
                 rule.isPair ? JsonValue::Array({rule.onTrue.ToJsonValue(), rule.onFalse.ToJsonValue()}) : rule.onTrue.ToJsonValue());
    return json;
}

void AnimatorValue::ReadJson(const JsonValue& json) { value = json.IsBool() ? float(json.AsBool()) : json.AsFloat(); }
JsonValue AnimatorValue::ToJsonValue() const { return value; }

// The state of an animator that plays.
struct Animator::Machine {
    using Rules = AnimatorRules::Data;
    using Parameter = Rules::Parameter;
    static constexpr int MainLayer = Rules::MainLayer;

    // A clip that a rule plays. `bound` is the same clip made ready for this object, empty until it is first needed.
    struct Motion {
        Clip clip;
        Ptr<BoundClip> bound;
    };
    struct Rule {
        const Rules::Rule* says;
        Motion onTrue, onFalse;
        bool held = false;
    };
    // One of the animator's layers. A clip that starts in it replaces the one that plays there.
    struct Layer {
        int parameter;
        Ptr<BoundClip> clip;
        std::string_view latestTrigger = "start";
        bool isPlaying = false;
        unsigned run = 0;
    };

    Machine(Animator& animator)
        : animator(animator), player(animator.OwnerSceneObject(), animator.clips), on(animator.on), start{animator.start},
          parameters(on.Read().parameters) {
        rules.Reserve(on.Read().rules.Count());
        for (const Rules::Rule& rule : on.Read().rules) rules.Add({&rule, {rule.onTrue}, {rule.onFalse}});
        for (int parameter : on.Read().layers) layers.Add({parameter});
        for (const auto& [name, initial] : animator.values) {
            Parameter& parameter = parameters[Rules::DeclareIn(parameters, name)];
            parameter.value = parameter.initial = initial.value;
        }
    }

    int IndexOf(std::string_view name) const { return Rules::IndexIn(parameters, name); }

    bool Holds(const Rules::Rule& rule) const {
        return rule.conditions.All([&](const Rules::Condition& condition) {
            const float value = parameters[condition.parameter].value;
            if (condition.relation == '<' || condition.relation == '>')
                return condition.relation == '<' ? value < condition.operand : value > condition.operand;
            return (value == condition.operand) == (condition.relation == '=');
        });
    }

    bool IsDue(const Rule& rule) const { return rule.says->isTrigger ? Holds(*rule.says) : Holds(*rule.says) != rule.held; }
    Parameter& ParameterOf(const Rule& rule) { return parameters[rule.says->conditions.First().parameter]; }

    Ptr<BoundClip> Bound(Motion& motion) {
        if (!motion.bound) motion.bound = player.Bind(motion.clip);
        return motion.bound;
    }

    template <class Visit> void ForEachClip(Visit visit) {
        visit(*Bound(start));
        for (Rule& rule : rules) visit(*Bound(rule.onTrue)), visit(*Bound(rule.onFalse));
    }

    void Play(int index, const Ptr<BoundClip>& clip) {
        Layer& layer = layers[index];
        const Ptr<BoundClip> former = std::exchange(layer.clip, clip);
        const bool wasPlaying = std::exchange(layer.isPlaying, true);
        ++layer.run;
        order.Remove(index);
        for (int other : order) ClipPlayer::Yield(*layers[other].clip, *clip);
        order.Add(index);
        if (wasPlaying) player.Abandon(*former, ClipPlayer::Leave::AtEnd, clip.Get());
        player.Begin(*clip);
    }

    void Activate() {
        for (Rule& rule : rules)
            if (!rule.says->isTrigger && rule.onFalse.clip && !Holds(*rule.says)) {
                const Ptr<BoundClip> clip = Bound(rule.onFalse);
                ClipPlayer::Jump(*clip, 0);
                player.Abandon(*clip, ClipPlayer::Leave::AtEnd);
                if (!clip->isEndless) continue;
                Play(rule.says->layer, clip);
                // jumps to the part that loops, so that the clip's earlier calls aren't made
                ClipPlayer::Jump(*clip, clip->length + Clock::FrameSeconds);
            }
        if (start.clip) Play(MainLayer, Bound(start));
        FollowRules(false);
        for (int i = 0; i < order.Count(); ++i) player.Pose(*layers[order[i]].clip);
    }

    void Reset() {
        for (Parameter& parameter : parameters) parameter.value = parameter.initial;
        for (Rule& rule : rules) rule.held = false;
        for (Layer& layer : layers) layer = {.parameter = layer.parameter, .run = layer.run + 1};
        order.Clear();
    }

    // In each layer, finds the first rule that is due, and starts its clip.
    void FollowRules(bool withTriggers) {
        begun.Clear();
        for (Rule& rule : rules) {
            if (!animator.IsActiveAndEnabled()) return;
            const int layer = rule.says->layer;
            const bool isTrigger = rule.says->isTrigger;
            if (begun.Contains(layer) || (isTrigger && !withTriggers) || !IsDue(rule)) continue;
            if (isTrigger) {
                ParameterOf(rule).value = 0;
                layers[layer].latestTrigger = ParameterOf(rule).name;
            } else {
                rule.held = !rule.held;
            }
            Motion& motion = isTrigger || rule.held ? rule.onTrue : rule.onFalse;
            // If a bool has no clip for its new value, the clip for its old value plays on to its end. Only a clip without an end is
            // stopped here.
            const Ptr<BoundClip>& otherSide = rule.held ? rule.onFalse.bound : rule.onTrue.bound;
            if (!motion.clip && !isTrigger && !(otherSide && otherSide->isEndless && layers[layer].clip == otherSide)) continue;
            if (motion.clip || isTrigger) begun.Add(layer);
            Play(layer, Bound(motion));
        }
    }

    void AdvanceLayer(int index, double seconds) {
        Layer& layer = layers[index];
        if (!layer.isPlaying) return;
        const Ptr<BoundClip> clip = layer.clip;
        const unsigned run = layer.run;
        clip->time += seconds;
        player.Pose(*clip);
        for (const ClipCue* cue; layer.run == run && (cue = ClipPlayer::TakeCue(*clip));) Perform(*cue);
        if (layer.run != run || clip->isEndless || !clip->HasEnded()) return;
        layer.isPlaying = false;
        order.Remove(index);
    }

    bool Advance(double seconds) {
        FollowRules(true);
        stepping.Clear(); // keeps its memory, which an assignment would not
        for (int index : order) stepping.Add(index);
        for (int index : stepping) AdvanceLayer(index, seconds);
        return !order.IsEmpty() || HasDueRule();
    }

    bool HasDueRule() const {
        return rules.Any([&](const Rule& rule) { return IsDue(rule); });
    }

    // If an inactive object gets a trigger, its clip isn't shown. But the functions that the clip calls are called, as game code waits for
    // them.
    void CallUnseen() {
        for (Rule& rule : rules) {
            if (!rule.says->isTrigger || !Holds(*rule.says) || animator.IsActiveAndEnabled()) continue;
            ParameterOf(rule).value = 0;
            const Ptr<BoundClip> clip = Bound(rule.onTrue);
            ClipPlayer::Jump(*clip, 0);
            clip->time = clip->length;
            while (const ClipCue* cue = ClipPlayer::TakeCue(*clip)) Perform(*cue);
        }
    }

    void Perform(const ClipCue& cue) {
        if (cue.isWrite) animator.Write(cue.name, float(NamedCall::Number(cue.argument)));
        else animator.OwnerSceneObject().SendMessage(cue.name, cue.argument);
    }

    Animator& animator;
    ClipPlayer player;
    const AnimatorRules on;
    Motion start;
    List<Parameter> parameters;
    List<Rule> rules;
    List<Layer> layers;
    List<int> order; // the layers that are playing, the latest last. If two clips move the same property, the later one wins
    List<int> begun, stepping;
};

Animator::Animator() = default;
Animator::~Animator() = default;

Animator::Machine& Animator::Built() {
    if (!machine) machine = Create<Machine>(*this);
    return *machine;
}

void Animator::OnTemplateBuilt() {
    for (const std::string& fault : Faults()) Log::Error("The animator of " + OwnerSceneObject().Path() + ": " + fault + ".");
    machine = nullptr;
}

// Game code that an animation calls may replace `machine`. In this function and those below, a `Ptr` keeps the former one alive until the
// call has returned.
void Animator::OnEnable() {
    Built();
    Ptr(machine)->Activate();
    KeepMoving();
}

void Animator::OnDisable() {
    const Ptr<Machine> held = machine;
    if (!held) return;
    held->Reset();
    if (!OwnerSceneObject().IsActiveInHierarchy() && !OwnerSceneObject().IsBeingDestroyed()) held->player.RestoreAll();
}

bool Animator::Advance(double seconds) {
    Built();
    const Ptr<Machine> held = machine;
    if (IsActiveAndEnabled()) return held->Advance(seconds);
    held->CallUnseen();
    return false;
}

void Animator::Write(std::string_view name, float value) {
    const int index = Built().IndexOf(name);
    if (index < 0) return Log::Error("The animator of " + OwnerSceneObject().Path() + " has no parameter \"" + std::string(name) + "\".");
    if (std::exchange(machine->parameters[index].value, value) != value) KeepMoving();
}

float Animator::GetFloat(std::string_view name) {
    if (HasParameter(name)) return machine->parameters[machine->IndexOf(name)].value;
    Write(name, 0);
    return 0;
}

void Animator::ResetAllTriggers() {
    for (Machine::Parameter& parameter : Built().parameters)
        if (parameter.isTrigger) parameter.value = 0;
}

void Animator::SetTriggerIfActive(std::string_view name) { SetBoolIfActive(name, true); }

void Animator::SetBoolIfActive(std::string_view name, bool value) {
    if (OwnerSceneObject().IsActiveInHierarchy()) SetBool(name, value);
}

void Animator::Trigger(std::string_view name) { Bool(name, true); }

void Animator::Bool(std::string_view name, bool value) {
    if (value) OwnerSceneObject().SetActive(true);
    SetBool(name, value);
}

void Animator::Replay() {
    const Ptr<Machine> held = machine;
    for (int i = 0; held && i < held->layers.Count(); ++i)
        if (const Ptr<BoundClip> clip = held->layers[i].clip) held->Play(i, clip);
    KeepMoving();
}

void Animator::SetController(const Animator& other) {
    if (const Ptr<Machine> former = std::exchange(machine, nullptr)) {
        former->Reset();
        former->player.RestoreAll();
    }
    start = other.start;
    on = other.on;
    values = other.values;
    clips = other.clips;
    machine = nullptr;
    if (IsActiveAndEnabled()) OnEnable();
}

bool Animator::IsBusy() const {
    return machine && IsActiveAndEnabled() &&
           (machine->HasDueRule() || machine->order.Any([&](int index) { return !machine->layers[index].clip->isEndless; }));
}

float Animator::StartClipLength() { return float(Built().Bound(Built().start)->length); }

std::string Animator::Activity() const {
    if (!IsBusy()) return {};
    std::string line = "animator of " + OwnerSceneObject().Path();
    for (int index : machine->order) {
        const Machine::Layer& layer = machine->layers[index];
        AppendFormat(line, ", {0} at {1:0.##} of {2:0.##} s",
                     layer.parameter < 0 ? layer.latestTrigger : machine->parameters[layer.parameter].name, layer.clip->time,
                     layer.clip->length);
    }
    return line;
}

bool Animator::HasParameter(std::string_view name) { return Built().IndexOf(name) >= 0; }

List<std::string> Animator::ParameterNames() {
    return Built().parameters.Select([](const Machine::Parameter& parameter) { return parameter.name; });
}

List<std::string> Animator::CallNames() {
    List<std::string> names;
    const auto add = [&](const std::string& name) {
        if (!names.Contains(name)) names.Add(name);
    };
    Built().ForEachClip([&](const BoundClip& clip) {
        for (const BoundClip::Cue& cue : clip.cues) {
            if (!cue.source->isWrite) add(cue.source->name);
            if (cue.source->name == "SendAnimationEvent") add(cue.source->argument);
        }
    });
    return names;
}

List<std::string> Animator::Faults() {
    List<std::string> faults = on.Read().faults;
    const auto add = [&](const std::string& fault) {
        if (!faults.Contains(fault)) faults.Add(fault);
    };
    // Whether a component has the function that a clip calls. True in a template without a view: it is only a base for other templates,
    // whose views have the functions.
    const auto isAnswered = [&](const std::string& name) {
        return !OwnerSceneObject().View() ||
               OwnerSceneObject().Components().Any([&](const Component* each) { return each->HasCall(name); });
    };
    Built().ForEachClip([&](const BoundClip& clip) {
        for (const std::string& fault : clip.faults) add(fault);
        for (const BoundClip::Cue& cue : clip.cues) {
            const std::string& name = cue.source->name;
            if (cue.source->isWrite && !HasParameter(name)) add("no parameter \"" + name + "\"");
            if (!cue.source->isWrite && !isAnswered(name)) add("no component has the call \"" + name + "\"");
        }
    });
    return faults;
}

}
