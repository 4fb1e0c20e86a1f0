/*
 * Takes pictures of the screen through one capture service and checks that a second request is
 * refused while the first is pending, and that a failed save leaves the service free again.
 */
#include "framework/services/capture/ScreenCaptureManager.h"
#include "engine/platform/Device.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "tests/support/PictureTest.h"

namespace Com::Velquor::Pelmont {
namespace {

struct ScreenCaptureTest : PictureTest {};

TEST_F(ScreenCaptureTest, OneCaptureAtATimeShowsTheEndOfTheFrameAndAFailedOneFreesIt) {
    Device::SetDataFolder(TemporaryFolder());
    const auto capture = Create<ScreenCaptureManager>();
    List<Ptr<Sprite>> sprites;
    List<std::string> paths;
    const Delegate<void(const std::string&)> keepPath(this, [&](const std::string& path) { paths.Add(path); });

    EXPECT_TRUE(capture->TakeScreenshotToSprite({this, [&](Ptr<Sprite> sprite) { sprites.Add(sprite); }}));
    EXPECT_FALSE(capture->TakeScreenShotToPng(keepPath));
    // Added after the request but before the frame ends, so it has to be in the picture. Red at
    // row 400 of the 540 rows and none at row 100 also shows that the picture is not upside down.
    Instantiate(R"({"Image": {"color": "#FF0000"}, "size": [1920, 540], "at": [0, 270]})");
    Step();
    ASSERT_EQ(sprites.Count(), 1);
    EXPECT_EQ(sprites[0]->Size(), Vec2(960, 540));
    EXPECT_EQ(sprites[0]->GetTexture()->GetPixels(480, 400, 1, 1)[0].r, 1);
    EXPECT_EQ(sprites[0]->GetTexture()->GetPixels(480, 100, 1, 1)[0].r, 0);

    EXPECT_TRUE(capture->TakeScreenShotToPng(keepPath));
    Step();
    Device::SetDataFolder(TemporaryFolder() + "/ScreenShot.png"); // this is a file, so no picture can be saved in it
    EXPECT_TRUE(capture->TakeScreenShotToPng(keepPath));
    Step();
    ExpectError("can't be saved");
    // The refused call adds nothing, and the failed save reports an empty path.
    EXPECT_THAT(paths, testing::ElementsAre(TemporaryFolder() + "/ScreenShot.png", ""));
    EXPECT_EQ(sprites.Count(), 1);
    EXPECT_FALSE(capture->IsBusy());
}

}
}
