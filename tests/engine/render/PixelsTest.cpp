/*
 * Checks the decoding of PNG pages to RGBA pixels: a cooked page and a copy saved by a different
 * encoder must give the same bytes, and damaged data or a wrong size must give none. The fixture
 * keeps its own copy of the file's bytes, and Read decodes with the page's true size.
 */
#include "engine/render/Pixels.h"

#include "engine/assets/CookedContent.h"
#include "engine/assets/Resources.h"
#include "engine/core/files/Files.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "tests/support/EngineTest.h"

#include <algorithm>

namespace Com::Velquor {
namespace {

struct PixelsTest : EngineTest {
    PixelsTest() {
        CookedContent::MountBuiltIn();
        page = Resources::Load<Texture>("builtinAtlas1SD");
        png = std::string(Resources::Bytes(Texture::ResourceKind, page->Name())->view);
    }

    Pixels Read(std::string_view bytes) { return Pixels::Of(bytes, page->Width(), page->Height()); }

    Ptr<Texture> page;
    std::string png;
};

TEST_F(PixelsTest, ACookedPictureReadsAsItDoesOnceAnotherProgramHasSavedIt) {
    Pixels cooked = Read(png);
    ASSERT_EQ(cooked.size(), std::size_t(page->Width()) * page->Height() * 4);
    const std::string copy = TemporaryFolder() + "/copy.png";
    ASSERT_TRUE((Picture{page->Width(), page->Height(), {cooked.data(), cooked.data() + cooked.size()}}.SavePng(copy)));
    // If the copy were the same file byte for byte, comparing the pixels below would prove nothing
    // about reading other encodings.
    ASSERT_NE(Files::Read(copy).value(), png);
    Pixels other = Read(Files::Read(copy).value());
    ASSERT_EQ(other.size(), cooked.size());
    EXPECT_TRUE(std::equal(other.data(), other.data() + other.size(), cooked.data()));
}

TEST_F(PixelsTest, ADamagedPictureIsRefused) {
    std::string spoilt = png, endless = png;
    // A single flipped bit in the middle leaves length and header as they were, so the content
    // itself has to be checked.
    spoilt[png.size() / 2] ^= 1;
    endless[33] = '\x7f'; // the size of what is packed
    for (const std::string& damaged : {spoilt, endless, png.substr(0, png.size() / 2), png.substr(0, 40)})
        EXPECT_TRUE(Read(damaged).empty());
    // The caller's size must match the picture exactly. One row too few is refused like one too
    // many, and is not answered with a cropped picture.
    EXPECT_TRUE(Pixels::Of(png, page->Width(), page->Height() + 1).empty());
    EXPECT_TRUE(Pixels::Of(png, page->Width(), page->Height() - 1).empty());
}

}
}
