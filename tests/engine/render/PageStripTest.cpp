/*
 * Checks the strips in which a texture page is stored: that they decode at full and at half size,
 * that damage gives an empty result, and that a sprite drawn from a halved page looks like the
 * original. The fixture takes the page behind the built-in coin sprite, so the first two tests
 * work on its raw bytes and the last goes through resources, sprite and renderer.
 */
#include "engine/render/PageStrip.h"

#include "engine/assets/CookedContent.h"
#include "engine/assets/Resources.h"
#include "engine/core/text/Text.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "tests/support/PictureTest.h"

namespace Com::Velquor {
namespace {

struct PageStripTest : PictureTest {
    PageStripTest() {
        CookedContent::MountBuiltIn();
        const Texture* shown = Sprite::Load("coin")->GetTexture();
        width = shown->Width(), height = shown->Height();
        page = Resources::Bytes(Texture::ResourceKind, shown->Name())->view;
    }

    // This is only a view of the resource's bytes, so a test copies them into a string before it
    // changes them.
    std::string_view page;
    int width = 0, height = 0;
};

TEST_F(PageStripTest, AHalvedStripHasTheMeanOfEachFourPixels) {
    int rows = 0;
    for (const PageStrip& strip : PageStrip::Of(page)) {
        Pixels whole = strip.Decode(false), halved = strip.Decode(true);
        ASSERT_EQ(whole.size(), std::size_t(width) * strip.height * 4);
        ASSERT_EQ(halved.size(), whole.size() / 4);
        for (int i = 0; i < int(halved.size()); ++i) {
            const int channel = i % 4, x = i / 4 % (width / 2), y = i / 4 / (width / 2);
            // Reads one of the four source bytes behind halved[i]. With a width of 8, i = 22 is
            // channel 2 of the halved pixel (1, 1), and at(0, 0) reads byte (2 * 8 + 2) * 4 + 2 =
            // 74.
            const auto at = [&](int right, int down) { return whole[((2 * y + down) * width + 2 * x + right) * 4 + channel]; };
            // Adding 2 rounds to the nearest value: 1, 2, 2 and 2 add up to 7, and (7 + 2) / 4 is
            // 2, where plain division would give 1.
            ASSERT_EQ(halved[i], (at(0, 0) + at(1, 0) + at(0, 1) + at(1, 1) + 2) / 4) << x << " " << y << " from " << rows;
        }
        rows += strip.height;
    }
    EXPECT_EQ(rows, height);
}

TEST_F(PageStripTest, ACutOrSpoiltPageIsNone) {
    std::string endless(page), other(page);
    endless[7] = '\x7f'; // the size of the first strip
    other[0] = 'r';
    for (const std::string_view damaged :
         {page.substr(0, page.size() - 1), page.substr(0, 20), std::string_view(endless), std::string_view(other)})
        EXPECT_TRUE(PageStrip::Of(damaged).empty());
    // Damage inside a strip's own picture data shows only on decoding, since splitting the page
    // does not look for it. Here too the result is empty and not half a picture.
    PageStrip first = PageStrip::Of(page)[0];
    first.webp = first.webp.substr(0, first.webp.size() / 2);
    EXPECT_TRUE(first.Decode(true).empty());
}

// A sprite must look almost the same if its atlas page was loaded at half its size. The two pictures can be compared, as the test's window
// is so small that the renderer shrinks the full page as well (to a mip level).
TEST_F(PageStripTest, ASpriteLooksTheSameOnAHalvedPage) {
    const auto look = [&](const std::string& sprite) {
        const auto coin = Instantiate(Format(R"({{ "sprite": "{0}" }})", sprite));
        const Picture seen = Look();
        coin->Destroy();
        return seen;
    };
    const Picture whole = look("coin");
    std::string record(Resources::Bytes(Sprite::ResourceKind, "coin")->view);
    const std::string name = Sprite::Load("coin")->GetTexture()->Name();
    // Sprite and page are added under new names, as the coin's page is already loaded at full
    // size. The halving is switched on before the new sprite is first loaded.
    Resources::Add(Sprite::ResourceKind, "halvedCoin", Text::Replace(record, name, "halvedPage"));
    Resources::Add(Texture::ResourceKind, "halvedPage", std::string(page));
    Sprite::HalvePages(true);
    const Picture halved = look("halvedCoin");

    EXPECT_EQ(Sprite::Load("halvedCoin")->GetTexture()->Width(), width / 2);
    // Two blank pictures would also be equal, so something must have been drawn.
    ASSERT_FALSE(Ink().IsEmpty());
    int most = 0;
    for (std::size_t i = 0; i < whole.rgba.size(); ++i) most = std::max(most, std::abs(whole.rgba[i] - halved.rgba[i]));
    EXPECT_LE(most, 3);
}

}
}
