#include "game/features/puzzle/window/PuzzleUtils.h"

#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/OutlineMask.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Corvane {
namespace {

using PuzzleUtilsTest = EngineTest;

TEST_F(PuzzleUtilsTest, APieceReachesIntoItsNeighboursWhereItHasTabs) {
    const struct {
        int piece;
        Vec2 corner, size;
    } cases[] = {{0, {0, 320}, {200, 280}},   {1, {120, 400}, {360, 200}}, {5, {0, 200}, {280, 200}}, {6, {200, 120}, {200, 360}},
                 {7, {320, 200}, {360, 200}}, {9, {720, 200}, {280, 200}}, {10, {0, 0}, {200, 280}},  {14, {800, 0}, {200, 280}}};
    const Vec2 whole{1000, 600};
    const auto sprites = PuzzleUtils::GenerateSprites(*Sprite::FromTexture(Create<Texture>(2000, 600, "page"), {{0.5f, 0}, {1, 1}}));
    for (const auto& [piece, corner, size] : cases) {
        EXPECT_EQ(PuzzleUtils::GenerateRects(whole)[piece], (Rect{corner, corner + size})) << piece;
        EXPECT_LT((sprites[piece]->Size() - size).Length(), 0.01f) << piece;
        EXPECT_LT((sprites[piece]->UV().min * Vec2{2000, 600} - Vec2{1000, 0} - corner).Length(), 0.01f) << piece;
    }
}

TEST_F(PuzzleUtilsTest, TheOutlinesCoverThePictureOnceAndStayInsideTheirSprites) {
    const Vec2 cell{200, 200};
    List<Ref<OutlineMask>> masks;
    for (int piece = 0; piece < 15; ++piece) {
        const Rect sprite = PuzzleUtils::SpriteRectOf(piece, cell), room{sprite.min - Vec2{0.01f, 0.01f}, sprite.max + Vec2{0.01f, 0.01f}};
        EXPECT_TRUE(PuzzleUtils::OutlineOf(piece, cell).All([&](Vec2 point) { return room.Contains(point); })) << piece;
        masks.Add(SceneObject::Create("piece")->Add<OutlineMask>())->SetOutline(PuzzleUtils::OutlineOf(piece, cell));
    }
    int onTabs = 0;
    for (float y = -3.3f; y > -600; y -= 23)
        for (float x = 7.1f; x < 1000; x += 23) {
            List<int> owners;
            for (int piece = 0; piece < 15; ++piece)
                if (masks[piece]->Contains(Vec2{x, y} - cell * Vec2{float(piece % 5) + 0.5f, -float(piece / 5) - 0.5f})) owners.Add(piece);
            ASSERT_EQ(owners.Count(), 1) << x << ' ' << y;
            onTabs += owners.First() != int(-y / 200) * 5 + int(x / 200);
        }
    EXPECT_GT(onTabs, 44) << "22 tabs";
}

}
}
