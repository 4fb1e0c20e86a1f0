#include "engine/assets/Bundle.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/Json.h"
#include "engine/core/files/Digest.h"
#include "engine/scene/Template.h"
#include "tests/support/EngineTest.h"

#include <cstring>
#include <random>

namespace Com::Velquor {
namespace {

// Feeds damaged input to the readers, under the sanitizers. A short fixed run by default; CORVANE_FUZZ_SECONDS makes each test go on
// for so long with a new seed.
class FuzzTest : public EngineTest {
protected:
    template <class F> void Repeat(int rounds, F round) {
        const char* seconds = std::getenv("CORVANE_FUZZ_SECONDS");
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds ? std::atoi(seconds) : 0);
        const unsigned seed = seconds ? std::random_device()() : 1;
        random.seed(seed);
        int done = 0;
        std::cout << "Seed " << seed << std::endl;
        for (; done < rounds || std::chrono::steady_clock::now() < end; ++done) {
            round();
            ForgetErrors();
        }
        std::cout << done << " rounds" << std::endl;
    }

    std::size_t Below(std::size_t count) { return count ? random() % count : 0; }

    std::string Damaged(std::string bytes) {
        static const std::string pieces[] = {
            "{", "}", "[", "]", "\"", "\\", "\\u", "\\ud83d", ",", ":", "/*", "//", "-", "1e999", "null", "\xFF\xFF\xFF\x7F", {0, 0}};
        for (std::size_t left = 1 + Below(4); left-- && !bytes.empty();) {
            const std::size_t at = Below(bytes.size());
            switch (Below(6)) {
            case 0: bytes[at] = char(random()); break;
            case 1: bytes.erase(at, 1 + Below(8)); break;
            case 2: bytes.insert(at, pieces[Below(std::size(pieces))]); break;
            case 3: bytes.replace(at, 4, pieces[Below(std::size(pieces))]); break;
            case 4: bytes.insert(at, bytes.substr(Below(bytes.size()), Below(40))); break;
            default: bytes.resize(Below(4) ? bytes.size() : at);
            }
        }
        return bytes;
    }

    JsonValue& AnyValueIn(JsonValue& value) {
        if (value.Count() == 0 || Below(6) == 0) return value;
        return AnyValueIn(value.IsArray() ? value.Items()[Below(value.Count())] : value.Members()[Below(value.Count())].value);
    }

    // Still JSON, but with odd values and with pieces of another document in it.
    std::string Reshaped(JsonValue document, JsonValue donor) {
        static const JsonValue oddities = JsonValue::Parse(
            R"([null, true, 0, -1, 1e30, -1e30, 1e-30, 300, "", ".", "..", "$x", "${", "@", [], {}, [0, 0], [1e30, -1e30]])");
        for (std::size_t left = 1 + Below(3); left--;) {
            JsonValue& target = AnyValueIn(document);
            JsonValue& graft = AnyValueIn(donor);
            if (target.IsObject() && graft.IsObject() && Below(3)) target.Merge(graft);
            else if (&target != &document) target = Below(3) ? oddities[int(Below(oddities.Count()))] : graft;
        }
        return document.ToText();
    }

    std::mt19937 random;
};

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
        const std::string text = Below(4) ? Damaged(sound) : Reshaped(JsonValue::Parse(sound), JsonValue::Parse(sound));
        std::string written;
        try {
            JsonValue::ParseFile(text, "fuzz.jsonc");
            written = ToJson(*FromJson<FuzzedRecord>(text));
        } catch (const JsonError&) {
            return;
        }
        EXPECT_EQ(JsonValue::Parse(ToJson(*FromJson<FuzzedRecord>(written))), JsonValue::Parse(written)) << text;
    });
}

TEST_F(FuzzTest, ADamagedTemplateStillGivesAnObjectThatCanLiveAndGo) {
    CookedContent::MountBuiltIn();
    const List<std::string> ids = Resources::Ids(Template::ResourceKind);
    const auto anyText = [&] { return std::string(Resources::Bytes(Template::ResourceKind, ids[Below(ids.Count())])->view); };
    const auto anyDocument = [&] { return JsonValue::ParseFile(anyText(), "fuzz"); };
    Repeat(150, [&] {
        const std::string text = Below(4) ? Reshaped(anyDocument(), anyDocument()) : Damaged(anyText());
        SCOPED_TRACE(text);
        ASSERT_TRUE(Instantiate(text));
        Step(3);
        FrameLoop::Reset();
    });
}

TEST_F(FuzzTest, ADamagedBundleIsRefusedOrHasAllItsEntriesInsideTheFile) {
    const std::string sound =
        Bundle::Write("machine", {"slots", "kit"}, {{"template", "reel", "{}"}, {"sound", "bell", "ding"}, {"text", "", ""}});
    Repeat(5000, [&] {
        // The table's checksum is mended, or hardly any damage would get past it.
        std::string bytes = sound.substr(0, 4) + Damaged(sound.substr(4));
        if (std::uint32_t tableSize = 0; bytes.size() >= 12) {
            std::memcpy(&tableSize, bytes.data() + 4, 4);
            const std::uint32_t crc = Digest::Crc32(std::string_view(bytes).substr(12, tableSize));
            std::memcpy(bytes.data() + 8, &crc, 4);
        }
        try {
            const Bundle::Shared bundle = Bundle::FromBytes(bytes);
            for (const Bundle::Entry& entry : bundle->Entries()) {
                EXPECT_TRUE(entry.bytes.begin() >= bundle->File().begin() && entry.bytes.end() <= bundle->File().end());
                EXPECT_EQ(bundle->Find(entry.kind, entry.id), entry.bytes);
            }
        } catch (const BundleError&) {
        }
    });
}

}
}
