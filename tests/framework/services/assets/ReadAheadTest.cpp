/*
 * Checks that ReadAhead prepares a template and its pictures before anything is instantiated. It
 * returns true when a call still found something to do, so callers can repeat it until it returns
 * false, as it also does for an unknown template.
 */
#include "framework/services/assets/views/ReadAhead.h"

#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "tests/support/PictureTest.h"

namespace Com::Velquor::Pelmont {
namespace {

using ReadAheadTest = PictureTest;

TEST_F(ReadAheadTest, ATemplateIsReadAheadOnceUntilItHasToBeReadAgain) {
    AddSprite("seal", {"R"}, 100);
    const auto publish = [] {
        AddTemplate("bigWindow", R"({ "children": { "seal": { "sprite": "seal" }, "late": { "active": false } } })");
    };
    publish();
    EXPECT_TRUE(ReadAhead("bigWindow"));
    EXPECT_FALSE(ReadAhead("bigWindow"));
    Template::Find("bigWindow")->Instantiate();
    Look();
    EXPECT_EQ(SeenAt({0, 0}), 'R');

    // Adding the template again makes the earlier reading stale, so there is work once more.
    publish();
    EXPECT_TRUE(ReadAhead("bigWindow"));
    EXPECT_FALSE(ReadAhead("unknown"));
}

TEST_F(ReadAheadTest, LargePicturesAreOnTheDeviceBeforeTheViewShows) {
    AddSprite("sky", {"B"}, 1100);
    AddTemplate("landscape", R"({ "children": { "sky": { "sprite": "sky" } } })");
    EXPECT_TRUE(ReadAhead("landscape"));
    EXPECT_FALSE(Sprite::Load("sky")->GetTexture()->IsOnDevice()) << "it is being decoded";
    // A large picture takes two calls: the first starts the decoding, the second leaves the
    // texture on the device, and the third finds nothing to do.
    EXPECT_TRUE(ReadAhead("landscape"));
    EXPECT_TRUE(Sprite::Load("sky")->GetTexture()->IsOnDevice());
    EXPECT_FALSE(ReadAhead("landscape"));
}

}
}
