/*
 * Builds controls from short JSON texts, mostly on stored templates, works them by scripts, taps
 * or raw pointer input, and checks what they show and what they tell their listeners. Pointer
 * input is followed by steps of the clock before its result is read. Keyboard, clipboard and
 * selection belong to no single control, so they are read from Device and Pointer. Many listeners
 * write into a local list or string, which checks the order and number of calls as well as their
 * values.
 */
#include "engine/assets/CookedContent.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "tests/support/EngineTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor {
namespace {

// Tests of buttons and other controls, with the stored templates that the game uses.
struct ControlsTest : EngineTest {
    // The templates named by "base" come from this content. The check is a fatal one, so that no
    // test body runs without them.
    void SetUp() override { ASSERT_TRUE(CookedContent::MountAll()); }
};

TEST_F(ControlsTest, AButtonShowsItsStateAndReturnsToRest) {
    const auto button = Instantiate(R"({ "base": "button", "name": "button" })")->Get<Button>();
    const auto face = button->OwnerSceneObject().Find("face")->Get<Image>();
    button->OnPointerDown({});
    Step();
    EXPECT_EQ(face->ShownSprite(), Sprite::Load("buttonGreenDown"));
    // The button is still held down here. Switching it off ends the pressed look for good: once it
    // is on again it shows the resting sprite, though no release has come.
    button->SetInteractable(false);
    EXPECT_EQ(face->ShownSprite(), Sprite::Load("buttonGrey"));
    button->SetInteractable(true);
    EXPECT_EQ(face->ShownSprite(), Sprite::Load("buttonGreen"));
}

TEST_F(ControlsTest, ADoubleTapSwitchesAToggleOnce) {
    const auto toggle = Instantiate(R"({ "size": 100, "Image": {}, "Toggle": {} })")->Get<Toggle>();
    StepSeconds(0.5);
    // The second tap follows at once and must not switch the toggle back. The plain tap further
    // down is a new one and does.
    Tap(toggle->OwnerSceneObject()), ScriptPlayer().TapAgain();
    EXPECT_TRUE(toggle->IsOn());
    Tap(toggle->OwnerSceneObject());
    EXPECT_FALSE(toggle->IsOn());
}

TEST_F(ControlsTest, AGroupOfTogglesKeepsOneOn) {
    const auto group = Instantiate(R"({ "ToggleGroup": {}, "children": {
        "a": { "base": "toggle", "isOn": true }, "b": { "base": "toggle", "at": [0, 200] } } })")
                           ->Get<ToggleGroup>();
    std::string heard;
    for (const Ref<Toggle>& toggle : group->Toggles())
        toggle->OnValueChanged().Add(
            {this, [&heard, toggle](bool isOn) { heard += (isOn ? "+" : "-") + toggle->OwnerSceneObject().Name(); }});
    // Toggle a starts on. The first tap on b switches a off before b reports that it is on; the
    // second finds b on already and changes nothing, since one toggle has to stay on.
    Play("tap a \n tap b \n tap b \n expect b/checkmark \n wait gone a/checkmark within 0s");
    EXPECT_EQ(heard, "-a+b");

    // The silent setter keeps to the rule of the group as well, and adds nothing to what was
    // heard.
    group->Toggles()[0]->SetIsOnWithoutNotify(true);
    EXPECT_FALSE(group->Toggles()[1]->IsOn());
    EXPECT_EQ(heard, "-a+b");
}

TEST_F(ControlsTest, ASliderFollowsTheFingerWithinItsRange) {
    const auto slider = Instantiate(R"({ "base": "slider", "name": "slider", "minValue": -30, "maxValue": 10 })")->Get<Slider>();
    List<float> heard;
    slider->OnValueChanged().Add({this, [&](float value) { heard.Add(value); }});
    // A value out of range is brought to the nearer end, and this setter reports nothing, so the
    // list is still empty when the tap comes.
    slider->SetValueWithoutNotify(-99);
    EXPECT_EQ(slider->Value(), -30);
    // A tap lands on the middle, and halfway from -30 to 10 is -10.
    Tap("slider");
    EXPECT_THAT(heard, testing::ElementsAre(-10));
    // The finger goes far past the end of the track, where the value stops at 10 and the fill
    // reaches its full width, an anchor of 1.
    Play("drag slider 600 0");
    EXPECT_EQ(heard.Last(), 10);
    EXPECT_EQ(slider->OwnerSceneObject().Find("fill")->AnchorMax().x, 1);
}

TEST_F(ControlsTest, AnInputFieldEditsByCharacters) {
    const auto field = Instantiate(R"({ "base": "inputField", "name": "field", "characterLimit": 6 })")->Get<InputField>();
    field->SetValidator({this, [](const std::string&, int, const std::string& character) { return character == "!" ? "" : character; }});
    std::string heard;
    field->OnSubmit().Add({this, [&](const std::string& text) { heard += "submit:" + text + " "; }});
    field->OnEndEdit().Add({this, [&](const std::string& text) { heard += (field->WasCanceled() ? "cancel:" : "end:") + text + " "; }});

    // The validator turns the exclamation mark into nothing, which leaves Zoëx. Left puts the
    // caret before x, and Backspace takes the whole ë, though it is two bytes in UTF-8.
    Play("expect placeholder \n tap field \n type Zoë!x \n key Left \n key Backspace \n type é \n expect field Zoéx");
    EXPECT_TRUE(Device::IsKeyboardVisible());
    // Four characters are there and the limit is 6, so 1 and 2 still fit, the line break is
    // dropped and the rest is lost. Zoéx12 takes 7 bytes, so a limit in bytes would cut it
    // shorter.
    Device::SetClipboard("1\n234");
    Play("key End \n key Paste \n key Enter");
    EXPECT_FALSE(Device::IsKeyboardVisible());
    // Escape brings back the text from before this edit, so the listener hears Zoéx12 and not
    // oéx12. WasCanceled has to be set before OnEndEdit calls its listeners, as they ask for it
    // there.
    Play("tap field \n key Home \n key Delete \n expect field oéx12 \n key Escape");
    EXPECT_EQ(heard, "submit:Zoéx12 end:Zoéx12 cancel:Zoéx12 ");
}

TEST_F(ControlsTest, TheCaretStaysInSightAndAHiddenFieldLetsTheKeyboardGo) {
    const auto field = Instantiate(R"({ "base": "inputField", "name": "field" })");
    // Sixty wide letters don't fit into the field, so the text has to shift to the side to keep
    // the caret at the edge of the viewport.
    Play("tap field \n type " + std::string(60, 'W'));
    EXPECT_NEAR(field->Find("caret")->WorldPosition().x, field->Find("viewport")->WorldCorners()[3].x, 0.2);
    // Hiding the field has to end the editing at once: no step lies between this line and the
    // checks.
    field->SetActive(false);
    EXPECT_FALSE(Device::IsKeyboardVisible());
    EXPECT_FALSE(Pointer::Selected());
}

TEST_F(ControlsTest, KeysSelectCutAndPaste) {
    const auto field = Instantiate(R"({ "base": "inputField", "name": "field", "characterLimit": 16 })")->Get<InputField>();
    // The keys start from "Zoë van Rijn" with the caret at its end. A word jump selects Zoë
    // without the space after it, Right with a selection goes to the selection's right end, and
    // Cut without one leaves the clipboard alone. In the last case n gives way to old, which makes
    // 14 characters, and the second paste has room for just two more below the limit of 16.
    const struct {
        const char *keys, *text, *selected, *clipboard;
    } cases[] = {{"key Shift+Left \n key Shift+Left \n key Copy", "Zoë van Rijn", "jn", "jn"},
                 {"key Control+Shift+Left \n type Dam", "Zoë van Dam", "", "old"},
                 {"key Home \n key Control+Shift+Right \n key Cut \n key End \n key Paste", " van RijnZoë", "", "Zoë"},
                 {"key Control+Backspace \n key Control+Backspace", "Zoë ", "", "old"},
                 {"key Left \n key Shift+Home \n key Right \n type -", "Zoë van Rij-n", "", "old"},
                 {"key SelectAll \n key Delete \n key Backspace \n key Cut", "", "", "old"},
                 {"key Shift+Left \n key Paste \n key Paste", "Zoë van Rijoldol", "", "old"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.keys);
        // Some cases change the clipboard, so it is set anew for each; "old" at the end means that
        // the keys did not touch it.
        Device::SetClipboard("old");
        field->SetText("Zoë van Rijn");
        field->Activate();
        Play(one.keys);
        EXPECT_EQ(field->Text(), one.text);
        EXPECT_EQ(field->SelectedText(), one.selected);
        EXPECT_EQ(Device::Clipboard(), one.clipboard);
    }
}

TEST_F(ControlsTest, ThePointerPutsTheCaretAndSelects) {
    const auto field = Instantiate(R"({ "base": "inputField", "name": "field" })")->Get<InputField>();
    field->SetText("at WWWWWWWWWW end");
    // The second tap in a row selects the word under the finger, and a third one selects the whole
    // text.
    Play("tap field \n tap field");
    EXPECT_EQ(field->SelectedText(), "WWWWWWWWWW");
    Play("expect selection \n tap field");
    EXPECT_EQ(field->SelectedText(), field->Text());
    // The pause ends the run of taps, so that this press starts a selection of its own. It goes
    // from among the letters W to beyond the end; how many of them it takes depends on their
    // width, hence the pattern.
    Play("wait 1s \n drag field 290 0");
    EXPECT_THAT(field->SelectedText(), testing::MatchesRegex("W{1,6} end"));
    // This tap has to drop the selection as well as put the caret: if it were kept, the dash would
    // replace the end of the text.
    Play("wait 1s \n tap field \n type -");
    EXPECT_THAT(field->Text(), testing::MatchesRegex("at W+-W+ end"));
}

TEST_F(ControlsTest, AFormIsFilledInByKeysAlone) {
    Instantiate(R"({ "Form": {}, "children": {
        "first": { "base": "inputField", "at": [0, 300] },
        "locked": { "base": "inputField", "at": [0, 200], "readOnly": true },
        "choice": { "base": "dropdown", "at": [0, 100], "options": ["Cuba", "Canada", "Chile"] },
        "last": { "base": "inputField", "at": [0, -400] } } })");
    // Enter passes over the read-only field and opens the dropdown. The letters c and a count
    // together and find Canada, from which Down leads to Chile; taken one by one they would not,
    // as c alone already fits Cuba.
    Play("tap first \n type one \n key Enter \n expect item0 \n type c \n type a \n key Down \n expect choice/label Chile");
    // Tab closes the list and goes on to the last field, then round to the first; Shift+Tab goes
    // round the other way. Enter in the last field leaves the form, so nothing stays selected.
    Play("key Tab \n wait gone item0 \n type two \n key Tab \n type three \n expect first three \n key Shift+Tab \n type four");
    EXPECT_TRUE(Device::IsKeyboardVisible());
    Play("key Enter \n expect last four");
    EXPECT_FALSE(Pointer::Selected());
    EXPECT_FALSE(Device::IsKeyboardVisible());
}

TEST_F(ControlsTest, ADropdownClosesOnAChoiceOrAPressElsewhere) {
    const auto dropdown = Instantiate(R"({ "base": "dropdown", "name": "choice", "options": ["One", "Two"] })")->Get<Dropdown>();
    Instantiate(R"({ "name": "elsewhere", "Image": { "raycastTarget": true }, "size": 50, "at": [0, 300] })");
    List<int> heard;
    dropdown->OnValueChanged().Add({this, [&](int index) { heard.Add(index); }});
    // The second opening ends with a press elsewhere, which closes the list without a choice, so
    // only index 1 is heard.
    Play("tap choice \n tap item1 \n expect choice Two \n tap choice \n expect item0 One \n tap elsewhere");
    EXPECT_FALSE(dropdown->IsOpen());
    EXPECT_THAT(heard, testing::ElementsAre(1));
}

TEST_F(ControlsTest, AFingerThatLandsJustBesideAFieldOrADropdownMeansIt) {
    const auto field = Instantiate(R"({ "base": "inputField", "name": "field", "at": [0, 300] })");
    const auto choice = Instantiate(R"({ "base": "dropdown", "name": "choice", "options": ["One", "Two"] })");
    StepSeconds(1);
    // The place is 12 units to the left of the control's own rectangle. Press and release fall
    // into different frames, and the second afterwards keeps the next touch from counting as part
    // of this one.
    const auto touchBeside = [](const SceneObject& control) {
        const Vec2 place = Screen::FromWorld(control.LocalToWorld({control.LocalRect().min.x - 12, 0}));
        Input::PressPointer(place, true), Step(2), Input::ReleasePointer(place), StepSeconds(1);
    };
    touchBeside(*field);
    EXPECT_EQ(Pointer::Selected(), field);
    Device::SetKeyboardVisible(false); // the player hides the keyboard himself
    // The field is still selected, so the keyboard must come back on the touch itself and not only
    // on a change of selection.
    touchBeside(*field);
    EXPECT_TRUE(Device::IsKeyboardVisible());
    for (const bool opens : {true, false}) {
        touchBeside(*choice);
        EXPECT_EQ(choice->Get<Dropdown>()->IsOpen(), opens);
    }
}

TEST_F(ControlsTest, ASliderFollowsAFingerThatHasLandedJustBesideIt) {
    // A larger surface around the slider takes presses too, so the finger lands on something and
    // the slider still has to win.
    Instantiate(R"({ "Image": { "raycastTarget": true }, "size": [900, 300] })");
    const auto slider = Instantiate(R"({ "base": "slider" })")->Get<Slider>();
    StepSeconds(1);
    const SceneObject& track = slider->OwnerSceneObject();
    const auto below = [&](float x) { return Screen::FromWorld(track.LocalToWorld({x, track.LocalRect().min.y - 12})); };
    // The finger stays below the track all the way, and only its sideways movement sets the value.
    Input::PressPointer(below(0), true), Step(2), Input::MovePointer(below(200)), Step(2), Input::ReleasePointer(below(200)), Step(2);
    EXPECT_GT(slider->Value(), 0.9);
}

TEST_F(ControlsTest, ASwipeThatBeginsJustBesideAFieldOpensNoKeyboard) {
    const auto list = Instantiate(R"({ "size": 400, "Image": {}, "ScrollView": { "horizontal": false }, "children": {
        "content": { "anchor": "top", "pivot": [0.5, 1], "size": [400, 2000] } } })");
    Instantiate(R"({ "base": "inputField", "at": [0, -250], "size": [400, 80] })");
    StepSeconds(1);
    // The list ends at -200 and the field begins at -210, so this place is on the list and 15
    // units from the field.
    const Vec2 start = Screen::FromWorld(list->LocalToWorld({0, -195}));
    // Without movement the touch means the field and opens the keyboard. The second round starts
    // with the keyboard open, and a swipe of 120 has to leave it closed.
    for (const float way : {0.f, 120.f}) {
        Input::PressPointer(start, true), Step(2), Input::MovePointer(start + Vec2{0, way}), Step(2);
        Input::ReleasePointer(start + Vec2{0, way}), StepSeconds(1);
        EXPECT_EQ(Device::IsKeyboardVisible(), way == 0);
    }
}

TEST_F(ControlsTest, AFingerBetweenTwoButtonsMeansTheNearer) {
    const auto left = Instantiate(R"({ "base": "button", "at": [-106, 0], "size": [200, 100] })");
    const auto right = Instantiate(R"({ "base": "button", "at": [106, 0], "size": [200, 100] })");
    // ControlAt is given only a place; this press tells that a finger is at work, since a mouse is
    // allowed no such leeway.
    Input::PressPointer({}, true), Step();
    // The gap reaches from -6 to 6. At -4 the left button is 2 units away and the right one 10.
    for (const auto& [x, nearer] : {std::pair{-4.f, left}, {4.f, right}})
        EXPECT_EQ(Pointer::ControlAt(Screen::FromWorld({x / CanvasUnitsPerWorldUnit, 0})), nearer);
}

TEST_F(ControlsTest, AFingerNearTheEdgeOfWhatCoversAButtonMeansNotThatButton) {
    Instantiate(R"({ "base": "button", "size": [600, 100] })");
    Instantiate(R"({ "Image": { "raycastTarget": true }, "size": [200, 300] })");
    Input::PressPointer({}, true), Step();
    // The cover reaches to 100 and the button shows beyond it. At 90 the finger is only 10 units
    // from the visible part, but on the cover, so no control is meant.
    EXPECT_FALSE(Pointer::ControlAt(Screen::FromWorld({90 / CanvasUnitsPerWorldUnit, 0})));
}

TEST_F(ControlsTest, AButtonIsAsLargeForAFingerThatHoldsItAsBefore) {
    const auto button = Instantiate(R"({ "base": "button", "size": [400, 100] })");
    int clicks = 0;
    button->Get<Button>()->OnClick().Add({this, [&] { ++clicks; }});
    StepSeconds(1);
    // The edge is at -200, so this is 2 units inside. If holding the button made it more than one
    // percent smaller for the pointer, the release would miss it.
    const Vec2 edge = Screen::FromWorld(button->LocalToWorld({-198, 0}));
    Input::PressPointer(edge), StepSeconds(0.3), Input::ReleasePointer(edge), Step(2);
    EXPECT_EQ(clicks, 1);
}

}
}
