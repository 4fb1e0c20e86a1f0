#include "engine/assets/CookedContent.h"
#include "engine/assets/Resources.h"
#include "engine/core/files/Gzip.h"
#include "framework/core/config/ConfigTable.h"
#include "tests/support/FrameworkTest.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Pelmont {
namespace {

constexpr int Tables = 172, StandInTables = 160;
constexpr std::size_t DocumentBytes = 5'000'000;

struct TwelveFields : BaseValueObject {
    std::string SymbolId, GroupId, SpriteId, RewardId;
    int Count = 0, Order = 0;
    std::int64_t Pay = 0, Limit = 0;
    float Weight = 0;
    bool IsActive = false;
    List<int> Positions;
    FIELDS(TwelveFields, BaseValueObject, SymbolId, GroupId, SpriteId, RewardId, Count, Order, Pay, Limit, Weight, IsActive, Positions)
};

// The rows of a made-up table, which stands for a feature that is not built yet. Each table needs a row class of its own, hence `Number`.
template <int Number> struct StandInVO : TwelveFields {
    FIELDS(StandInVO, TwelveFields)
};

std::string StandInName(int number) { return Format("StandIn{0}", number); }

template <int... Numbers> bool Declare(std::integer_sequence<int, Numbers...>) {
    static const std::string names[] = {StandInName(Numbers)...};
    [[maybe_unused]] static const ConfigTable tables[] = {ConfigTable(names[Numbers].c_str(), ConfigTable::Of<StandInVO<Numbers>>())...};
    return true;
}
const bool areDeclared = Declare(std::make_integer_sequence<int, StandInTables>());

// The cooked tables, and made-up ones until the document has `Tables` tables and `DocumentBytes` bytes.
JsonValue FullDocument() {
    JsonValue document = JsonValue::Parse(Gzip::Decompress(Resources::Bytes(CookedContent::TextKind, "gc")->view));
    const int standIns = std::clamp(Tables - document.Count(), 1, StandInTables);
    for (std::size_t i = 0, size = document.ToText().size(); size < DocumentBytes; ++i) {
        const std::string row =
            Format(R"({{"Id":"row_{0}","SymbolId":"symbol_{1}","GroupId":"sample_machine_group_{2}","SpriteId":"sprite_{1}",)"
                   R"("RewardId":"Coins","Count":{3},"Order":{0},"Pay":{4},"Limit":1000000,"Weight":0.{1}5,"IsActive":true,)"
                   R"("Positions":[0,1,2,1,0]}})",
                   i, i % 97, i / 40, i % 5, i * 25);
        document.Ensure(StandInName(int(i % standIns))).Add(JsonValue::Parse(row));
        size += row.size() + 1;
    }
    return document;
}

// Measures how long all tables take from the compressed bytes to indexed rows, including the freeing of the former rows.
void ConfigLoad(benchmark::State& state) {
    struct Booted : FrameworkTest {
        using FrameworkTest::config;
        void TestBody() override {}
    } game;
    game.UseCookedContent(false);
    const JsonValue document = FullDocument();
    const std::string text = document.ToText();
    Resources::Add(CookedContent::TextKind, "gc", Gzip::Compress(text));

    for (auto _ : state) game.config->Init("gc", true);

    int rows = 0, written = 0;
    for (const auto& owner : game.config->GetAllControllers()) rows += owner->Rows().Count();
    for (const auto& table : document.Members()) written += table.value.Count();
    if (rows != written) state.SkipWithError("rows were left out");
    state.counters = {
        {"tables", document.Count()}, {"settings", document["Settings"].Count()}, {"rows", rows}, {"bytes", double(text.size())}};
}
BENCHMARK(ConfigLoad)->Name("Config/load")->Unit(benchmark::kMillisecond);

}
}
