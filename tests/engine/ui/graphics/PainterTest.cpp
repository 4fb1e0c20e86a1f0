#include "engine/ui/graphics/Painter.h"

#include "engine/core/text/Text.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/render/DrawList.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/RawImage.h"
#include "tests/support/PictureTest.h"

namespace Com::Velquor {
namespace {

using testing::ElementsAre;

struct Counted : Graphic {
    void Draw(DrawList&) override { ++draws; }
    int draws = 0;
};

struct PainterTest : PictureTest {
    // The names of all graphics at this place, whether they take taps or not.
    static std::vector<std::string> NamesAt(Vec2 place, const SceneObject* skipped = nullptr) {
        for (const Ref<Graphic>& graphic : Scene::Root().GetAllInChildren<Graphic>()) graphic->SetRaycastTarget(true);
        std::vector<std::string> names;
        for (const Ref<Graphic>& graphic : Painter::GraphicsAt(Screen::FromWorld(place / CanvasUnitsPerWorldUnit), skipped))
            names.push_back(graphic->OwnerSceneObject().Name());
        return names;
    }
};

TEST_F(PainterTest, NestedOrdersStayInsideTheirRootCanvas) {
    const auto scene = Instantiate(R"({ "children": {
        "popup":   { "Canvas": { "sortingOrder": 1001 }, "size": 100, "Image": { "color": "#0000FF" } },
        "machine": { "Canvas": { "sortingOrder": 1000 }, "children": {
            "cell":  { "Canvas": { "sortingOrder": 3010, "overrideSorting": true }, "size": 200, "Image": { "color": "#00FF00" } },
            "frame": { "size": 300, "Image": { "color": "#FF0000" } } } } } })");
    Look();
    EXPECT_EQ(SeenAt({0, 0}), 'B');
    EXPECT_EQ(SeenAt({75, 0}), 'G');
    EXPECT_EQ(SeenAt({125, 0}), 'R');
    EXPECT_THAT(NamesAt({0, 0}), ElementsAre("popup", "cell", "frame"));
    EXPECT_THAT(NamesAt({0, 0}, scene->Find("cell").Get()), ElementsAre("popup", "frame"));

    scene->Find("cell")->Get<Canvas>()->SetOverrideSorting(false);
    EXPECT_THAT(NamesAt({0, 0}), ElementsAre("popup", "frame", "cell"));
}

TEST_F(PainterTest, AGraphicTakesThePointerAsSoonAsItIsTold) {
    const auto sheet = Instantiate(R"({ "size": 100, "Image": {} })")->Get<Image>();
    for (const bool takesPointer : {false, true, false}) {
        sheet->SetRaycastTarget(takesPointer);
        EXPECT_EQ(bool(Painter::TopGraphicAt(Screen::FromWorld({}))), takesPointer);
    }
}

TEST_F(PainterTest, NestedMasksIntersectForEyeAndPointer) {
    const auto scene = Instantiate(R"({ "size": [400, 100], "RectMask": {}, "children": {
        "inner": { "size": [100, 400], "RectMask": {}, "children": { "sheet": { "size": 600, "rotation": 30, "Image": {} } } } } })");
    Look();
    EXPECT_NEAR(Ink().Width(), 100, 3);
    EXPECT_NEAR(Ink().Height(), 100, 3);
    EXPECT_THAT(NamesAt({40, 40}), ElementsAre("sheet"));
    EXPECT_THAT(NamesAt({150, 0}), ElementsAre());

    scene->GetInChildren<Image>()->SetMaskable(false);
    Look();
    EXPECT_EQ(SeenAt({150, 150}), 'W');
    EXPECT_THAT(NamesAt({150, 0}), ElementsAre("sheet"));
}

TEST_F(PainterTest, AnOutlineWithABayClipsEyeAndPointerWhereverItIsTurned) {
    const auto scene = Instantiate(R"({ "size": 300, "rotation": 90,
        "OutlineMask": { "outline": [[-150, -150], [-150, 150], [-50, 150], [-50, -50], [50, -50], [50, 150], [150, 150], [150, 0], [150, -150]] },
        "children": { "sheet": { "size": 600, "rotation": 30, "Image": { "color": "#FF0000" } },
                      "free": { "size": 20, "at": [0, 100], "Image": { "color": "#00FF00", "maskable": false } } } })");
    Look();
    for (const Vec2 inside : {Vec2{-100, 100}, Vec2{-100, -100}, Vec2{100, 0}, Vec2{140, 140}}) {
        EXPECT_EQ(SeenAt(inside), 'R') << inside.x << ' ' << inside.y;
        EXPECT_THAT(NamesAt(inside), ElementsAre("sheet"));
    }
    for (const Vec2 outside : {Vec2{0, 0}, Vec2{-140, 40}, Vec2{170, 0}}) {
        EXPECT_NE(SeenAt(outside), 'R') << outside.x << ' ' << outside.y;
        EXPECT_THAT(NamesAt(outside), ElementsAre());
    }
    EXPECT_EQ(SeenAt({-100, 0}), 'G');
}

TEST_F(PainterTest, APressedButtonIsDrawnSmallerWithAllThatIsInItButStaysWhereItIs) {
    const auto button = Instantiate(R"({ "size": 400, "Image": { "color": "#FF0000" }, "Button": { "pressScale": 0.5, "pressDrop": 40 },
        "children": {
            "badge": { "size": 40, "at": [100, 100], "Image": { "color": "#00FF00" } },
            "cut": { "size": [200, 40], "at": [0, -100], "RectMask": {}, "children": { "strip": { "size": 400, "Image": { "color": "#0000FF" } } } },
            "line": { "size": 80, "at": [-100, 100], "OutlineMask": { "outline": [[-40, -40], [40, -40], [40, 40], [-40, 40]] },
                      "children": { "sheet": { "size": 600, "Image": {} } } } } })");
    const auto seen = [this](List<Vec2> places) {
        Look();
        return Text::Join(places.Select([this](Vec2 place) { return std::string(1, SeenAt(place)); }), "");
    };
    const List<Vec2> atRest = {{190, 0}, {100, 100}, {90, -100}, {0, -130}, {-70, 130}},
                     pressed = {{90, 0}, {50, 30}, {45, -70}, {0, -85}, {-35, 45}};
    EXPECT_EQ(seen(atRest), "RGBRW");
    const auto names = NamesAt({190, 0});
    button->Get<Button>()->OnPointerDown({});
    StepSeconds(0.2);
    EXPECT_EQ(seen(pressed), "RGBRW");
    EXPECT_EQ(seen({{110, 0}, {0, -110}}), "..");
    EXPECT_EQ(NamesAt({190, 0}), names);
    EXPECT_EQ(button->Scale(), (Vec2{1, 1}));
    button->Get<Button>()->OnPointerUp({});
    StepSeconds(0.5);
    EXPECT_EQ(seen(atRest), "RGBRW");

    button->Get<Button>()->OnPointerDown({});
    StepSeconds(0.2);
    button->SetActive(false), button->SetActive(true);
    EXPECT_EQ(seen(atRest), "RGBRW") << "it was hidden under the finger";
}

TEST_F(PainterTest, GroupsMultiplyAlphaAndLightAdds) {
    const auto scene = Instantiate(R"({ "size": 400, "Image": { "color": "#FF0000" }, "children": {
        "outer": { "CanvasGroup": { "alpha": 0.5 }, "children": {
            "veil":  { "CanvasGroup": { "alpha": 0.5 }, "at": [-100, 0], "size": 100, "Image": { "color": "#0000FF" } },
            "light": { "at": [100, 0], "size": 100, "Image": { "color": "#00FF00", "additive": true } } } },
        "ghost": { "CanvasGroup": { "alpha": 0, "blocksRaycasts": false }, "children": { "sheet": { "size": 400, "Image": {} } } } } })");
    Look();
    EXPECT_NEAR(ColorAt({-100, 0}).r, 0.75, 0.02);
    EXPECT_NEAR(ColorAt({-100, 0}).b, 0.25, 0.02);
    EXPECT_NEAR(ColorAt({100, 0}).r, 1, 0.02);
    EXPECT_NEAR(ColorAt({100, 0}).g, 0.5, 0.02);

    scene->Find("outer")->Get<CanvasGroup>()->SetAlpha(0);
    EXPECT_EQ(NamesAt({100, 0}).front(), "light") << "a clear blocker still blocks, unless its group says otherwise";
}

TEST_F(PainterTest, OfTwoFacesOnlyTheOneTurnedToThePlayerShowsAndNeverMirrored) {
    AddSprite("back", {"GB"}, 100);
    const auto card =
        Instantiate(R"({ "children": { "back": { "sprite": "back" }, "front": { "size": 200, "Image": { "color": "#FF0000" } } } })");
    card->Find("back")->SetLocalEulerAngles({0, 180, 0});
    card->SetLocalEulerAngles({0, 60, 0});
    Look();
    EXPECT_EQ(SeenAt({0, 0}), 'R');
    EXPECT_NEAR(Ink().Width(), 100, 3);

    card->SetLocalEulerAngles({0, 180, 0});
    Look();
    EXPECT_EQ(SeenAt({-50, 0}), 'G');
    EXPECT_EQ(SeenAt({50, 0}), 'B');
}

TEST_F(PainterTest, TexturesShareBatchesUnlessThatWouldChangeThePicture) {
    AddSprite("red", {"R"}, 100);
    AddSprite("green", {"G"}, 50);
    const auto row = Instantiate(R"({ "children": {
        "tile": { "repeat": 5, "at": [-600, 0], "step": [300, 0], "sprite": "red", "children": { "badge": { "sprite": "green" } } } } })");
    Look();
    EXPECT_EQ(Painter::LastDrawList().Batches().size(), 2u);

    row->Find("tile4")->SetAnchoredPosition({50, 0});
    Look();
    EXPECT_EQ(SeenAt({10, 0}), 'R') << "the last tile covers the badge of the middle one";
}

TEST_F(PainterTest, APictureOutOfSightLendsItsPlaceToTheNextOfItsSize) {
    const char* colors[] = {"red", "green", "blue"};
    for (const char* color : colors) AddSprite(color, {std::string(1, char(std::toupper(*color)))}, 100);
    const auto row = Instantiate(R"({ "children": { "red": { "at": [-200, 0], "sprite": "red" },
        "green": { "sprite": "green", "active": false }, "blue": { "at": [200, 0], "sprite": "blue", "active": false } } })");
    const auto show = [&](std::string_view shown) {
        for (const char* color : colors) row->Find(color)->SetActive(shown.find(color) != std::string::npos);
        Look();
        return Renderer::Current()->TextureCount();
    };
    const int one = show("red");
    EXPECT_EQ(show("green"), one + 1) << "red was seen a moment ago";
    StepSeconds(2);
    EXPECT_EQ(show("green blue"), one + 1);
    EXPECT_EQ(show("red green blue"), one + 2);
    EXPECT_EQ(std::string({SeenAt({-200, 0}), SeenAt({0, 0}), SeenAt({200, 0})}), "RGB");

    show("red");
    StepSeconds(61);
    show("red");
    Renderer::Current()->ReleaseUnseen();
    EXPECT_EQ(show("red"), one);
    EXPECT_EQ(show("red green"), one + 1);
    EXPECT_EQ(SeenAt({0, 0}), 'G');
}

TEST_F(PainterTest, APictureDrawnMuchSmallerLeavesOutNoneOfItsLines) {
    AddSprite("fence", {"R.......R.......R.......R......."}, 1);
    AddSprite("sky", {std::string(32, 'B')}, 1);
    const auto small = Instantiate(R"({ "sprite": "fence", "size": [32, 32], "scale": 0.25 })");
    Look();
    for (const float x : {-3.f, -1.f, 1.f, 3.f}) EXPECT_NEAR(ColorAt({x, 0}).r, 1 / 8.f, 0.05f) << "at " << x;

    small->SetActive(false);
    StepSeconds(2);
    Instantiate(R"({ "sprite": "sky", "size": [32, 32], "scale": 0.25 })");
    Look();
    EXPECT_EQ(SeenAt({1, 1}), 'B') << "it has taken the place of the other, with its smaller copies";
}

TEST_F(PainterTest, ACameraFilmsForAllItsImagesAndOnlyWhileOneIsSeen) {
    AddSprite("flag", {"RG", "B."}, 100);
    const auto stage =
        Instantiate(R"({ "at": [0, 300], "size": 200, "Camera": { "target": "flagWin" }, "children": { "flag": { "sprite": "flag" } } })");
    const auto cells = Instantiate(R"({ "active": false, "size": [800, 200], "Image": {}, "children": {
        "cell": { "repeat": 2, "at": [-200, 0], "step": [400, 0], "size": 100, "RawImage": { "offScreen": "flagWin" } } } })");
    Look();
    EXPECT_TRUE(Ink().IsEmpty());
    EXPECT_FALSE(RenderTexture::Load("flagWin")->IsOnDevice());

    cells->SetActive(true);
    stage->SetWorldPosition({3000, 3000});
    Look();
    for (const float x : {-200.f, 200.f})
        EXPECT_EQ(std::string({SeenAt({x - 25, 25}), SeenAt({x + 25, 25}), SeenAt({x - 25, -25}), SeenAt({x + 25, -25})}), "RGBW");

    stage->Destroy();
    Step();
    Look();
    EXPECT_EQ(SeenAt({-225, 25}), 'W');
}

TEST_F(PainterTest, AFrameIsDrawnAgainAfterEveryVisibleChangeAndOnlyThen) {
    Painter::SetOnDemand(false);
    const auto other = Instantiate(R"({ "size": 10, "Image": {}, "children": { "first": {}, "second": {} } })");
    const auto counted = SceneObject::Create("counted")->Add<Counted>();
    Step(5);
    EXPECT_EQ(counted->draws, 1);

    const auto image = other->Get<Image>();
    const std::function<void()> changes[] = {[&] { image->SetAlpha(0.5f); },
                                             [&] { image->SetEnabled(false); },
                                             [&] { other->SetRotation(5); },
                                             [&] {
                                                 other->SetSize({20, 20});
                                             },
                                             [&] { other->Child(0)->SetAsLastSibling(); },
                                             [&] { other->Add<CanvasGroup>(); },
                                             [&] { other->SetActive(false); }};
    for (const auto& change : changes) {
        const int before = counted->draws;
        change();
        Step(2);
        EXPECT_EQ(counted->draws, before + 1) << "change " << &change - changes;
    }
}

TEST_F(PainterTest, OnlyAPhoneThatNobodyTouchesOrWatchesDrawsLess) {
    Painter::SetOnDemand(false);
    const auto light = SceneObject::Create("light")->Add<Counted>();
    const auto picturesOfASecond = [&] {
        light->draws = 0;
        for (int frame = 0; frame < 30; ++frame, Step()) light->SetAlpha(frame % 2 ? 1 : 0.5f);
        return light->draws;
    };
    const Ptr<Template> window = Template::Parse("window", R"({ "children": { "part": { "repeat": 99, "Image": {} } } })");
    const auto touch = [] { Input::PressPointer({1, 1}, true), Input::ReleasePointer({1, 1}); };
    const std::function<void()> wakers[] = {touch, [&] { window->Instantiate(); }, Painter::StayAwake};
    for (const auto& wake : wakers) {
        StepSeconds(297);
        EXPECT_EQ(picturesOfASecond(), 30);
        StepSeconds(3);
        EXPECT_EQ(picturesOfASecond(), 10);
        wake();
        Step(2);
        EXPECT_EQ(picturesOfASecond(), 30) << "waker " << &wake - wakers;
    }
}

TEST_F(PainterTest, AFrameThatMakesAWindowLeavesItsPictureToTheNext) {
    const Ptr<Template> window = Template::Parse("window", R"({ "children": { "part": { "repeat": 200, "size": 10, "Image": {} } } })");
    Painter::SetOnDemand(false);
    Step();
    const auto partsShown = [] { return Painter::LastDrawList().QuadCount(); };
    window->Instantiate();
    Step();
    EXPECT_EQ(partsShown(), 0);
    Step();
    EXPECT_EQ(partsShown(), 200);

    // To save time, a frame that makes a window isn't drawn. But the next three frames are drawn, even if each of them makes a window, too.
    int pictures = 0;
    for (int frame = 0, before = 200; frame < 8; ++frame, before = partsShown()) {
        window->Instantiate();
        Step();
        pictures += partsShown() > before;
    }
    EXPECT_EQ(pictures, 6);
}

TEST_F(PainterTest, AScaledCanvasFollowsThePictureWhenItTurns) {
    const auto canvas = Instantiate(R"({ "Canvas": {}, "CanvasScaler": {}, "children": {
        "corner": { "anchor": "topRight", "at": [-50, -50], "size": 100, "Image": {} } } })");
    Screen::SetOrientation(Orientation::Portrait);
    Look();
    EXPECT_EQ(picture.width, 540);
    EXPECT_EQ(picture.height, 960);
    EXPECT_EQ(SeenAt({490, 910}), 'W');
    EXPECT_FLOAT_EQ(canvas->Get<Canvas>()->ScaleFactor(), 0.5f);
}

}
}
