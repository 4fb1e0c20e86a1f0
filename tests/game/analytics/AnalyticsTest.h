#pragma once
#include "engine/core/Json.h"
#include "engine/core/text/Text.h"
#include "framework/core/time/ServerTime.h"
#include "game/CasinoGamesEnum.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/analytics/sinks/IAnalyticsSink.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Corvane {

// A value with its type: 'text', 32, 64L, 0.5f, 0.5d, True, <EnumName>, null.
inline std::string Typed(const AnalyticsValue& value) {
    constexpr const char* forms[] = {"null", "'{0}'", "{0}", "{0}L", "{0}f", "{0}d", "{0}", "<{0}>"};
    return Format(forms[int(value.GetType())], value);
}

inline std::string Typed(const AnalyticsData& data) {
    return Text::Join(data.Entries().Select([](const auto& entry) { return entry.key + "=" + Typed(entry.value); }), " ");
}

// The framework with a level 5 player "p1", who was created three days ago.
class AnalyticsTest : public FrameworkTest {
public:
    AnalyticsTest() {
        for (const char* item : {"PremiumCurrency", "RegularCurrency", "InvitationalCurrency", "XP", "LoyaltyFragments", "ClanXp",
                                 "VipPoints", "HolidayEventPoints", "BronzeLootBox", "SilverLootBox", "GoldLootBox", "BronzeKey",
                                 "SilverKey", "GoldKey", "RoseCurrency", "ChocolateCurrency", "LetterCurrency"})
            SetSetting(Format("{0}Id", item), item);
        GameEngine::RegisterService<IPlayerStateManager>(Create<PlayerStateManager>());
        const auto stats = Create<PlayerStatsTO>();
        stats->PlayerId = "p1";
        stats->PlayerSecret = 987654321;
        stats->EmailAddress = "ada@example.test";
        stats->Level = 5;
        stats->RegularCurrency = 5000;
        stats->PremiumCurrency = 7;
        stats->TotalPayments = 1000;
        stats->Created = ServerTime::UtcNow().AddHours(-73).ToString("u");
        Player()->ChangePlayer(stats);
        CorvaneEngine::SetGameMode(GameMode::Standard);
    }

    static Ref<PlayerStatsStateController> Player() { return CorvaneEngine::PlayerStats(); }
};

// Keeps the analytics events as `CorvaneAnalyticsManager` builds them. The classes that pass them on to the analytics services may change
// them afterwards.
class RawEvents : public CorvaneAnalyticsManager {
public:
    RawEvents() : CorvaneAnalyticsManager(nullptr) {}

    void RecordCustomEvent(std::string_view eventType, Ptr<AnalyticsData> eventData) override {
        names.Add(std::string(eventType));
        data.Add(eventData);
    }
    // The events since the last call, one a line.
    std::string Take() {
        List<std::string> lines;
        for (int i = 0; i < names.Count(); ++i) lines.Add(names[i] + (data[i] && !data[i]->IsEmpty() ? " " + Typed(*data[i]) : ""));
        names.Clear();
        data.Clear();
        return Text::Join(lines, "\n");
    }

    List<std::string> names;
    List<Ptr<AnalyticsData>> data;
};

}
