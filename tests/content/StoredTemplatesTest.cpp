#include "engine/animation/Animator.h"
#include "engine/core/text/Text.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/launch/LaunchComponents.h"
#include "framework/ui/screens/IUIManager.h"
#include "tests/support/Traces.h"
#include "tests/support/UITest.h"

#include <cctype>
#include <cstdlib>
#include <set>

// Opens every stored template of the project. A new template needs no change here.
namespace Com::Velquor::Pelmont {
namespace {

using Faults = List<std::string>;

// A scene can't be opened here, as it would replace the running game.
bool IsScene(const SceneObject& prototype) {
    constexpr Search All = Search::IncludeInactive;
    return prototype.GetInChildren<GameEngine>(All) || prototype.GetInChildren<SplashScreenComponent>(All) ||
           prototype.GetInChildren<GameSceneLauncher>(All);
}

// The ids of all templates from which others derive.
std::set<std::string> NamedBases() {
    static constexpr std::string_view mark = "\"base\":\"";
    std::set<std::string> named;
    for (const std::string& id : Resources::Ids(Template::ResourceKind)) {
        const std::string text = Text::Replace(Resources::Bytes(Template::ResourceKind, id)->view, " ", "");
        for (auto at = text.find(mark); at != text.npos; at = text.find(mark, at)) {
            at += mark.size();
            named.insert(text.substr(at, text.find('"', at) - at));
        }
    }
    return named;
}

// The faults that a template shows before its components run, also in its hidden parts.
Faults WiringFaults(const SceneObject& top) {
    List<std::string> clipCalls;
    for (const Ref<Animator>& animator : top.GetAllInChildren<Animator>(Search::IncludeInactive)) clipCalls.AddRange(animator->CallNames());

    Faults faults;
    for (const Ref<Component>& component : top.GetAllInChildren<Component>(Search::IncludeInactive)) {
        const std::string who = Format("{0} on {1}", component->GetClass().Name(), component->OwnerSceneObject().Path());
        if (!component->IsValidComponent()) faults.Add(Format("{0} is invalid:\n{1}", who, component->DescribeFields()));
        for (const NamedCall& call : component->GetClass().Calls())
            if (!clipCalls.Contains(call.name)) faults.Add(Format("{0} waits for {1}, which no clip calls", who, call.name));
    }
    return faults;
}

Faults TextFaults(const SceneObject& top) {
    Faults faults;
    for (const Ref<Label>& label : top.GetAllInChildren<Label>(Search::IncludeInactive))
        if (Text::Contains(label->Text(), "_NOT_FOUND"))
            faults.Add(Format("{0} says {1}", label->OwnerSceneObject().Path(), label->Text()));
    return faults;
}

// The animators whose clips call code.
List<Ref<Animator>> CallingAnimators(const SceneObject& top) {
    return top.GetAllInChildren<Animator>(Search::IncludeInactive).Where([](const Ref<Animator>& animator) {
        return !animator->CallNames().IsEmpty();
    });
}

struct StoredTemplatesTest : UITest {
    // A base has a name in lower case. It may leave references and clips to the templates that derive from it, which are tested as well.
    bool IsBase(const std::string& id) const { return std::islower(static_cast<unsigned char>(id.front())) && namedBases.contains(id); }

    Faults Open(const std::string& id) {
        const List<std::string> tracesBefore = Traces();
        const Ref<SceneObject> stage = SceneObject::Create("stage");
        stage->SetSize(Scene::Root().Size());
        stage->SetActive(false);

        const Ptr<Template> stored = Template::Load(id);
        const Ref<SceneObject> top = IsScene(stored->Prototype()) ? nullptr : stored->Instantiate(stage);
        Faults faults = top ? WiringFaults(*top) : Faults();
        if (!faults.IsEmpty() && IsBase(id)) faults.Clear(), ForgetErrors();
        else if (faults.IsEmpty() && top) {
            faults = Live(*stage, top);
            if (stored->Prototype().View() || !IsBase(id)) MakeCalls(*stored, *stage, top);
        }

        stage->Destroy();
        Step(2);
        for (const std::string& trace : TracesSince(tracesBefore)) faults.Add("leaves behind: " + trace);
        faults.AddRange(Errors());
        ForgetErrors();
        return faults;
    }

    // Shows the template for a second, in which its opening clips run the code that they call. Then hides it and shows it again, as the
    // game does with many views.
    static Faults Live(SceneObject& stage, const Ref<SceneObject>& top) {
        for (const int frames : {30, 2}) {
            stage.SetActive(false);
            stage.SetActive(true);
            if (top) top->SetActive(true);
            Step(frames);
        }
        return TextFaults(stage);
    }

    // Turns each parameter of the animators on and off, and plays their clips to the end, so that these run all the code that they call. If
    // that code destroys the object, the test goes on with a new one.
    static void MakeCalls(const Template& stored, SceneObject& stage, Ref<SceneObject> top) {
        for (int parameter = 0;; ++parameter) {
            if (!top) top = stored.Instantiate(&stage);
            const List<Ref<Animator>> animators =
                CallingAnimators(*top).Where([&](const Ref<Animator>& animator) { return parameter < animator->ParameterNames().Count(); });
            if (animators.IsEmpty()) return;
            for (const bool value : {true, false}) {
                for (const Ref<Animator>& animator : animators)
                    if (animator) animator->SetBool(animator->ParameterNames()[parameter], value);
                Step();
                if (!StepUntil([&] { return !animators.Any([](const Ref<Animator>& each) { return each && each->IsBusy(); }); }, 30))
                    return Log::Error("A clip does not end: " + Text::Join(FrameLoop::Report(), "\n"));
            }
        }
    }

    const std::set<std::string> namedBases = NamedBases();
};

// Splits the many templates into parts, so that several processes can test them at the same time.
constexpr int Parts = 6;
struct StoredTemplatesByPart : StoredTemplatesTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(, StoredTemplatesByPart, testing::Range(0, Parts), [](const auto& test) { return Format("Part{0}", test.param); });

TEST_P(StoredTemplatesByPart, OpenValidAndLeaveNothingBehind) {
    // The logger adds a listener at its first entry. Without this entry, the test would blame a template for it.
    GameEngine::LogWarning("Opening the templates");
    Step(2);
    const List<std::string> ids = Resources::Ids(Template::ResourceKind);
    ASSERT_TRUE(ids.Contains("ModalPopups/ModalCanvas") && ids.Contains("WidgetGallery")) << "the pack or the bundles are missing";
    const char* only = std::getenv("CORVANE_ONLY_TEMPLATES");
    const List<std::string> words = Text::Split(Text::ToLower(only ? only : ""), '|');
    const List<std::string> chosen = ids.Where([&](const std::string& id) {
        return words.IsEmpty() || words.Any([&](const std::string& word) { return Text::Contains(Text::ToLower(id), word); });
    });
    ASSERT_FALSE(chosen.IsEmpty()) << "no template is named like " << only;
    for (int i = GetParam(); i < chosen.Count(); i += Parts)
        for (const std::string& fault : Open(chosen[i])) ADD_FAILURE() << chosen[i] << ": " << fault;
}

// A view with faults that `Open` must find. If it `leaks`, it leaves a listener behind. If it `stumbles`, it throws when its
// clip calls `Landed`.
class CarelessView : public Component {
    void OnWake() override {
        if (leaks) GameEngine::AddEventListener("Careless", {GameEngine::UIManager().Get(), [] {}});
    }
    void Landed() {
        if (stumbles) Throw("stumbled");
    }

    bool leaks = false, stumbles = false;
    Ref<SceneObject> icon;

    CALLS(CarelessView, Landed)
    FIELDS(CarelessView, Component, leaks, stumbles, icon)
};
COMPONENT(CarelessView)

TEST_F(StoredTemplatesTest, EachKindOfFaultIsFound) {
    AddTemplate("careful",
                R"~({ "component": "CarelessView", "Animator": { "on": { "Land": "Landed()" } }, "children": { "icon": {} } })~");
    Step(2);
    EXPECT_THAT(Open("careful"), testing::ElementsAre());

    const std::pair<const char*, const char*> cases[] = {
        {R"("children": { "icon": null })", "is invalid"},
        {R"("Animator": null)", "waits for Landed"},
        {R"("stumbles": true)", "stumbled"},
        {R"~("stumbles": true, "Animator": { "on": { "Land": null, "IsUp": ["", "Landed()"] } })~", "stumbled"},
        {R"("leaks": true)", "leaves behind: listener"},
        {R"("children": { "hint": { "base": "label", "text": "@NoSuchText", "active": false } })", "NoSuchText_NOT_FOUND"},
    };
    for (int number = 0; const auto& [change, fault] : cases) {
        const std::string id = Format("Careless{0}", ++number);
        AddTemplate(id, Format(R"({{ "base": "careful", {0} }})", change));
        EXPECT_THAT(Open(id), testing::Contains(testing::HasSubstr(fault)));
    }
}

}
}
