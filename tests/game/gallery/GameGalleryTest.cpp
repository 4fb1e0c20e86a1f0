#include "engine/core/files/Files.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

using GameGalleryTest = GameTest;

TEST_F(GameGalleryTest, PlaysItsScript) {
    Play(Files::Read("game/gallery/gallery.play").value());
    EXPECT_NEAR(ScriptPlayer::FindShown("carousel/prize0")->LocalPosition().x, 0, 0.01);
    EXPECT_EQ(backend.CountRequests("acceptTC"), 0);
}

}
}
