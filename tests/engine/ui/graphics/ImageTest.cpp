#include "engine/ui/graphics/Image.h"

#include "engine/render/Renderer.h"
#include "engine/render/ScratchedCover.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Polyline.h"
#include "engine/ui/graphics/RawImage.h"
#include "tests/support/PictureTest.h"

namespace Com::Velquor {
namespace {

struct ImageTest : PictureTest {
    std::string SeenAlong(std::initializer_list<Vec2> places) {
        Look();
        std::string seen;
        for (const Vec2 place : places) seen += SeenAt(place);
        return seen;
    }
};

TEST_F(ImageTest, APicturePreparedAheadShowsLikeAnyOtherUnlessItIsWrittenMeanwhile) {
    for (const char* id : {"ahead", "painted"}) {
        AddSprite(id, {"RG"}, 100);
        Sprite::Load(id)->GetTexture()->Prepare();
    }
    Sprite::Load("painted")->GetTexture()->Fill({0, 0, 1, 1});
    Template::Parse("pair", R"({ "children": {
        "ahead": { "sprite": "ahead", "at": [0, 100] }, "painted": { "sprite": "painted", "at": [0, -100] } } })")
        ->Instantiate();
    EXPECT_EQ(SeenAlong({{-50, 100}, {50, 100}, {-50, -100}}), "RGB");
}

// The lobby prepares the pictures of tiles beside the screen, which the player may never come to see.
TEST_F(ImageTest, APicturePreparedInVainIsForgotten) {
    AddSprite("beside", {"RG"}, 100);
    Sprite::Load("beside")->GetTexture()->Prepare();
    EXPECT_EQ(Renderer::Current()->PreparedCount(), 1);
    Renderer::Current()->ReleaseUnseen();
    EXPECT_EQ(Renderer::Current()->PreparedCount(), 0);
    Instantiate(R"({ "sprite": "beside" })");
    EXPECT_EQ(SeenAlong({{-50, 0}, {50, 0}}), "RG");
}

TEST_F(ImageTest, EachTypeLaysItsSpriteOutInItsOwnWay) {
    AddSprite("quarters", {"RG", "BW"}, 100);
    AddSprite("plate", {"RRR", "RGR", "RRR"}, 40, R"("border": { "left": 48, "bottom": 48, "right": 48, "top": 48 })");
    AddSprite("glowing", {"BBB", "BWB", "BBB"}, 40,
              R"("width": 40, "height": 40, "overhang": { "left": 40, "bottom": 40, "right": 40, "top": 40 })");
    const struct {
        const char *fields, *seen;
        std::initializer_list<Vec2> places;
    } cases[] = {
        {R"("sprite": "quarters")", "RGBW.", {{-90, 90}, {90, 90}, {-90, -90}, {90, -90}, {110, 0}}},
        {R"("sprite": "quarters", "size": [800, 400], "preserveAspect": true)", "G.", {{190, 190}, {210, 190}}},
        {R"("sprite": "quarters", "size": [500, 200], "type": "Tiled")",
         "RGRGR.",
         {{-200, 50}, {-100, 50}, {0, 50}, {100, 50}, {240, 50}, {260, 50}}},
        {R"("sprite": "quarters", "type": "Filled", "fillAmount": 0.75)", "RG.", {{-50, 50}, {40, 50}, {60, 50}}},
        {R"("sprite": "quarters", "type": "Filled", "fillMethod": "Vertical", "fillReversed": true, "fillAmount": 0.25)",
         "R.",
         {{-50, 60}, {-50, 40}}},
        {R"("sprite": "quarters", "type": "Filled", "fillMethod": "Radial", "fillAmount": 0.375)",
         "GW...",
         {{90, 90}, {80, -40}, {40, -80}, {-50, -50}, {-50, 50}}},
        {R"("sprite": "plate", "size": [800, 400])", "RGRG", {{370, 0}, {350, 0}, {0, 170}, {0, 150}}},
        {R"("sprite": "plate", "size": [48, 400])", ".RG", {{30, 0}, {14, 0}, {0, 0}}},
        // The corners are too high for this picture. They are made smaller in both directions, and so keep their shape.
        {R"("sprite": "plate", "size": [800, 48])", "RG", {{390, 0}, {370, 0}}},
        {R"("sprite": "glowing", "size": 80)", "WB.", {{30, 0}, {110, 0}, {130, 0}}},
    };
    for (const auto& [fields, seen, places] : cases) {
        const auto object = Instantiate("{" + std::string(fields) + "}");
        EXPECT_EQ(SeenAlong(places), seen) << fields;
        object->Destroy();
    }
}

TEST_F(ImageTest, AScratchMaskLeavesCoverLiningOrNothing) {
    AddSprite("quarters", {"RG", "BR"}, 100);
    const auto mask = Create<Texture>(2, 2);
    mask->Fill({1, 0, 0});
    const auto material = Create<Material>();
    material->SetTexture(ScratchedCover::Mask, mask);
    material->SetFloat(ScratchedCover::RevealThreshold, 0.3f);
    material->SetFloat(ScratchedCover::LiningThreshold, 0.7f);
    Instantiate(R"({"Canvas": {}, "children": {"cover": {"sprite": "quarters"}}})")->GetInChildren<Image>()->SetMaterial(material);
    EXPECT_EQ(SeenAlong({{-50, 50}, {50, 50}, {-50, -50}, {50, -50}}), "RGBR");

    mask->SetPixels(0, 0, 2, 2, {{0.2f, 0, 0}, {0.5f, 0, 0}, {0.8f, 0, 0}, {0, 0, 0}});
    mask->Apply();
    EXPECT_EQ(SeenAlong({{-50, 50}, {50, 50}, {-50, -50}}), "R..");
    EXPECT_GT(ColorAt({50, -50}).b, 0.8f) << "the lining is silver";

    mask->Fill(Color::Black());
    mask->Apply();
    EXPECT_EQ(SeenAlong({{-50, 50}, {50, 50}, {-50, -50}, {50, -50}}), "....");
}

TEST_F(ImageTest, ImagesOfOneMaterialBurnAwayInPatchesWithGlowingEdges) {
    AddSprite("green", {"G"}, 100);
    AddSprite("blue", {"B"}, 100);
    const auto material = Create<Material>();
    const auto pair = Instantiate(
        R"({ "Canvas": {}, "children": { "left": { "sprite": "green", "at": [-60, 0] }, "right": { "sprite": "blue", "at": [60, 0] } } })");
    for (const auto& image : pair->GetAllInChildren<Image>()) image->SetMaterial(material);

    const auto seenAround = [&](float x, float amount) {
        material->SetFloat(Material::DissolveAmount, amount);
        Look();
        std::string seen;
        for (int i = 0; i < 100; ++i) seen += SeenAt({x - 45 + float(i % 10) * 10, -45 + float(i / 10) * 10});
        return seen;
    };
    const auto countOf = [](const std::string& seen, char color) { return std::ranges::count(seen, color); };
    EXPECT_EQ(seenAround(-60, 0), std::string(100, 'G'));
    const std::string left = seenAround(-60, 0.5f), right = seenAround(60, 0.5f);
    EXPECT_GT(countOf(left, 'G'), 10) << left;
    EXPECT_GT(countOf(left, '.'), 10) << left;
    EXPECT_LT(countOf(left, 'G') + countOf(left, '.'), 95) << left;
    EXPECT_GT(countOf(right, 'B'), 10) << right;
    EXPECT_EQ(seenAround(60, 1), std::string(100, '.'));
}

TEST_F(ImageTest, TheOverrideShowsOnlyWhileItIsSet) {
    AddSprite("red", {"R"}, 100);
    AddSprite("green", {"G"}, 10);
    const auto image = Instantiate(R"({ "sprite": "red" })")->Get<Image>();
    image->SetOverrideSprite(Sprite::Load("green"));
    EXPECT_EQ(SeenAlong({{40, 40}}), "G");
    image->SetOverrideSprite(nullptr);
    EXPECT_EQ(SeenAlong({{40, 40}}), "R");
}

TEST_F(ImageTest, ASpriteAsksForItsAtlasAndShowsOnceThatIsThere) {
    Resources::Add(
        "sprite", "late",
        R"({ "atlas": "lobby", "width": 90, "height": 90, "frame": { "page": "page", "x": 10, "y": 10, "width": 10, "height": 10 } })");
    std::string asked;
    SpriteAtlas::Requested().Add({this, [&](std::string name, SpriteAtlas::Binder) { asked = name; }});
    Instantiate(R"({ "sprite": "late" })");
    EXPECT_EQ(asked, "lobby");
    EXPECT_EQ(SeenAlong({{0, 0}}), ".");

    AddSprite("page", {"RRR", "RGR", "RRR", "RRR"}, 10);
    EXPECT_EQ(SeenAlong({{0, 0}}), "G");
}

TEST_F(ImageTest, BadPicturesCostOneLogLineAndShowAStandIn) {
    AddSprite("whole", {"RG", "BW"}, 50);
    Resources::Add("texture", "cut", std::string(Resources::Bytes("texture", "whole")->view.substr(0, 60)));
    Resources::Add("texture", "prose", "once upon a time");
    Resources::Add("sprite", "shapeless", "[1, 2]");
    for (const std::string page : {"cut", "prose"})
        Resources::Add("sprite", page,
                       R"({ "width": 100, "height": 100, "frame": { "width": 100, "height": 100, "page": ")" + page + "\" } }");

    for (const std::string id : {"absent", "shapeless", "cut", "prose"}) {
        const auto object = Instantiate(R"({ "size": 200, "sprite": ")" + id + "\" }");
        Look();
        Look();
        EXPECT_GT(Ink().Width(), 150) << id;
        ExpectError(id, 1);
        object->Destroy();
    }
}

TEST_F(ImageTest, AWrittenTextureShowsAfterApplyAndReadsBack) {
    const Ptr<Texture> texture = Create<Texture>(4, 4);
    texture->Fill({1, 0, 0});
    Instantiate(R"({ "size": 400, "RawImage": {} })")->Get<RawImage>()->SetTexture(texture);
    EXPECT_EQ(SeenAlong({{-170, -170}}), "R");

    const Color green{0, 1, 0};
    texture->SetPixels(-1, -1, 2, 2, {green, green, green, green});
    texture->Apply();
    EXPECT_EQ(SeenAlong({{-170, -170}, {-170, 170}, {-30, -170}}), "GRR");
    EXPECT_EQ(texture->GetPixels(-1, 0, 3, 1), (List<Color>{Color::Clear(), green, {1, 0, 0}}));
}

TEST_F(ImageTest, ASharedMaterialChangesAllItsUsersButNoCopy) {
    Resources::Add("material", "snow", R"({ "floats": { "_MaskPower": 1 } })");
    const auto row =
        Instantiate(R"({ "children": { "flake": { "repeat": 3, "step": [200, 0], "size": 100, "Image": { "material": "snow" } } } })");
    row->Find("flake2")->Get<Image>()->SetMaterial(Material::Load("snow")->Copy());
    Material::Load("snow")->SetFloat("_MaskPower", 0);
    EXPECT_EQ(SeenAlong({{0, 0}, {200, 0}, {400, 0}}), "..W");
}

TEST_F(ImageTest, ABandOfLightCrossesTheImageFromLeftToRight) {
    Resources::Add("material", "glossy", R"({ "floats": { "_Panner": 6 } })");
    Instantiate(R"({ "size": [600, 100], "Image": { "color": "#404040", "material": "glossy" } })");
    const auto brightest = [&](float panner) {
        Material::Load("glossy")->SetFloat("_Panner", panner);
        Look();
        const List<float> light = {ColorAt({-200, 0}).r, ColorAt({0, 0}).r, ColorAt({200, 0}).r};
        const auto [least, most] = std::ranges::minmax_element(light);
        return *most - *least < 0.1f ? -1 : int(most - light.begin());
    };
    EXPECT_EQ((List{brightest(6), brightest(4.5f), brightest(3), brightest(1.5f), brightest(0)}), (List{-1, 0, 1, 2, -1}));
    EXPECT_EQ(SeenAt({0, 70}), '.');
}

TEST_F(ImageTest, ALineIsDrawnStrokeOverStrokeAsFarAsItsProgress) {
    const auto line = Instantiate(R"({ "Polyline": { "color": "#00FF00", "points": [[-200, 0], [0, 0], [0, 0], [0, 200]], "progress": 0.75,
        "strokes": [{ "width": 60, "color": "#FF0000", "tinted": false }, { "width": 20 }] } })");
    EXPECT_EQ(SeenAlong({{-100, 0}, {-100, 20}, {-100, 36}, {15, -15}, {28, -28}, {0, 90}, {0, 150}}), "GR.R.G.");
}

}
}
