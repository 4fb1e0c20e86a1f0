/*
 * Feeds damaged or recombined input to the readers of JSON, templates, bundles, pictures and
 * marked-up text. Each test starts from sound data, breaks it anew in every round, and checks a
 * rule that must hold whatever the damage was. Refusing an input is often a correct result, so the
 * bundle and picture tests also count what got through, to show that their checks were reached.
 */
#include "engine/assets/Bundle.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/Json.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Markup.h"
#include "engine/core/text/Text.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/Fuzzing.h"

#include <SDL_image.h>
#include <cstring>

namespace Com::Velquor {
namespace {

using FuzzTest = Fuzzing<EngineTest>;

// Mixes plain, optional, keyed and untyped fields. Inner holds records of the same type, so the
// input can nest to any depth.
struct FuzzedRecord {
    std::string Text;
    std::optional<int> Number;
    float Ratio = 0;
    Color Tint;
    List<Ptr<FuzzedRecord>> Inner;
    Dictionary<int, bool> Flags;
    JsonValue Rest;
    FIELDS(FuzzedRecord, void, Text, Number, Ratio, Tint, Inner, Flags, Rest)
};

TEST_F(FuzzTest, JsonIsRefusedOrReadAsSomethingThatCanBeWrittenAndReadAgain) {
    const std::string sound = R"({"Text":"a\n\u00e9\ud83d\ude00","Number":-12,"Ratio":1.5e3,"Tint":"#FF8000","Flags":{"1":true},)"
                              R"("Inner":[{"Number":"7","Inner":[null,{}]}],"Rest":[0.25,{"a":[false]},9223372036854775808]})";
    Repeat(5000, [&] {
        // Three in four texts are damaged as text. The others are rebuilt from parsed values, so
        // that they test how values fit the fields more than how the text is parsed.
        const std::string text = Below(4) ? Damaged(sound) : Reshaped(JsonValue::Parse(sound), JsonValue::Parse(sound));
        std::string written;
        try {
            JsonValue::ParseFile(text, "fuzz.jsonc");
            written = ToJson(*FromJson<FuzzedRecord>(text));
        } catch (const JsonError&) {
            return;
        }
        // Compares the first written form with the second, not with the input, since only what the
        // record kept can come back. It stands outside the try block, so refusing our own output
        // fails the test.
        EXPECT_EQ(JsonValue::Parse(ToJson(*FromJson<FuzzedRecord>(written))), JsonValue::Parse(written)) << text;
    });
}

TEST_F(FuzzTest, ADamagedTemplateStillGivesAnObjectThatCanLiveAndGo) {
    CookedContent::MountBuiltIn();
    const List<std::string> ids = Resources::Ids(Template::ResourceKind);
    const auto anyText = [&] { return std::string(Resources::Bytes(Template::ResourceKind, ids[Below(ids.Count())])->view); };
    const auto anyDocument = [&] { return JsonValue::ParseFile(anyText(), "fuzz"); };
    Repeat(150, [&] {
        // Here the odds are the other way round: three in four are rebuilt from two stored
        // documents. Even a text that can't be parsed must give an object.
        const std::string text = Below(4) ? Reshaped(anyDocument(), anyDocument()) : Damaged(anyText());
        SCOPED_TRACE(text);
        ASSERT_TRUE(Instantiate(text));
        Step(3);
        // Ends the round, so that what a broken template has started doesn't go on into the next
        // one.
        FrameLoop::Reset();
    });
}

TEST_F(FuzzTest, ADamagedBundleIsRefusedOrHasAllItsEntriesInsideTheFile) {
    const std::string sound =
        Bundle::Write("machine", {"slots", "kit"}, {{"template", "reel", "{}"}, {"sound", "bell", "ding"}, {"text", "", ""}});
    int accepted = 0;
    Repeat(5000, [&] {
        // Corrects the checksum of the bundle's table. Otherwise it would reveal nearly all damage, and little else would be tested.
        std::string bytes = sound.substr(0, 4) + Damaged(sound.substr(4));
        // The size of the table is at bytes 4 to 7, its checksum at 8 to 11, and the table starts
        // at 12. Shorter data has no place for a checksum and goes to the reader as it is.
        if (std::uint32_t tableSize = 0; bytes.size() >= 12) {
            std::memcpy(&tableSize, bytes.data() + 4, 4);
            // The size may itself be damaged. If it reaches beyond the end, substr cuts it to the
            // bytes that are there.
            const std::uint32_t crc = Digest::Crc32(std::string_view(bytes).substr(12, tableSize));
            std::memcpy(bytes.data() + 8, &crc, 4);
        }
        try {
            const Bundle::Shared bundle = Bundle::FromBytes(bytes);
            for (const Bundle::Entry& entry : bundle->Entries()) {
                EXPECT_TRUE(entry.bytes.begin() >= bundle->File().begin() && entry.bytes.end() <= bundle->File().end());
                EXPECT_EQ(bundle->Find(entry.kind, entry.id), entry.bytes);
            }
            ++accepted;
        } catch (const BundleError&) {
        }
    });
    EXPECT_GT(accepted, 100);
}

// The segments of a small JPEG, and in the last piece the data after them.
List<std::string> PiecesOfAJpeg() {
    std::string bytes(10'000, '\0');
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, 16, 24, 24, SDL_PIXELFORMAT_RGB24);
    SDL_RWops* out = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    IMG_SaveJPG_RW(picture, out, 0, 80);
    // The position in the stream is the number of bytes written, and it has to be asked for before
    // the stream is closed.
    bytes.resize(SDL_RWtell(out));
    SDL_RWclose(out);
    SDL_FreeSurface(picture);

    List<std::string> pieces;
    std::size_t at = 2;
    for (bool isLast = false; !isLast; at += pieces.Last().size()) {
        // The length after the two marker bytes is big-endian and counts itself but not the
        // marker: FF E0 00 10 gives 2 + 16 = 18 bytes. The casts keep a byte above 127 from
        // becoming negative.
        pieces.Add(bytes.substr(at, 2 + (std::uint8_t(bytes[at + 2]) << 8 | std::uint8_t(bytes[at + 3]))));
        // The picture data after this segment's header has no length of its own, so the walk must
        // stop here.
        isLast = bytes[at + 1] == '\xda';
    }
    pieces.Add(bytes.substr(at));
    return pieces;
}

// A small damaged file may claim to hold a huge picture, which must not fill the memory.
TEST_F(FuzzTest, ADamagedPictureTakesNoMoreMemoryThanTheGameExpects) {
    // Static, because SDL takes plain function pointers and `watch` therefore can't capture
    // anything.
    static std::size_t largest = 0;
    SDL_malloc_func allocate = nullptr;
    SDL_calloc_func clear = nullptr;
    SDL_realloc_func resize = nullptr;
    SDL_free_func release = nullptr;
    SDL_GetMemoryFunctions(&allocate, &clear, &resize, &release);
    const auto watch = [](std::size_t size) { return largest = std::max(largest, size), std::malloc(size); };
    ASSERT_EQ(SDL_SetMemoryFunctions(watch, clear, resize, release), 0);

    const List<std::string> sound = PiecesOfAJpeg();
    int decodable = 0;
    Repeat(20'000, [&] {
        List<std::string> pieces = sound;
        for (std::size_t left = Below(6); left--;) {
            // In a frame header, byte 5 is the high byte of the height. The picture is 24 high, so
            // an 8 there makes it claim 8 * 256 + 24 = 2072.
            std::string piece = sound[int(Below(sound.Count()))];
            // This piece says what kind of JPEG it is, and how high. Changes both, so that the picture may seem to be much higher.
            if (piece[1] == '\xc0') piece[1] = char(0xc0 + Below(16)), piece[5] = char(Below(9));
            // The index is below the count, so the picture data stays last.
            pieces.Insert(int(Below(pieces.Count())), piece);
        }
        std::string bytes = "\xff\xd8" + Text::Join(pieces, "");
        if (Below(3) == 0) bytes = Damaged(bytes);
        if (!Texture::IsPicture(bytes)) return;
        const Ptr<Texture> read = Texture::FromPicture(bytes, "fuzz");
        // Forgets what reading the header took, so that only the decoding is measured. For 16 by
        // 24 pixels the limit is 16 * 24 * 4 + 4096 = 5632 bytes.
        largest = 0;
        decodable += !Pixels::Of(bytes, read->Width(), read->Height()).empty();
        EXPECT_LE(largest, std::size_t(read->Width() * read->Height() * 4 + 4096));
    });
    EXPECT_GT(decodable, 1000);
    SDL_SetMemoryFunctions(allocate, clear, resize, release);
}

TEST_F(FuzzTest, WhatOthersWriteIsShownAsLettersInWhateverTextItStands) {
    CookedContent::MountBuiltIn();
    const Ref<Label> label = Instantiate(R"({"text": "", "wrap": true, "size": [300, 0]})")->Get<Label>();
    Repeat(5000, [&] {
        // A name as the backend sends it. Another player's client can have put anything into it.
        const std::string name =
            JsonValue::Parse(JsonValue(Damaged("<size=900%><s><link=a>é龍🙂</link><#FF0000>\n<sprite=x>")).ToText()).AsText();
        label->SetText(Markup("<u>From ") + name + Markup("</u>"));
        // Underlining is not checked, because the label's own markup around the name asks for it.
        for (const TextCharacter& letter : label->Geometry().characters)
            EXPECT_TRUE(letter.scale == 1 && letter.link < 0 && !letter.isStruck && !letter.hasColor && letter.materialIndex == 0) << name;
    });
}

}
}
