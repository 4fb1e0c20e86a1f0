#pragma once
#include "engine/core/text/Parse.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/slots/SlotMachine.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/machines/picks/PickMachineFixture.h"
#include "tests/support/Play.h"

#include <set>

namespace Com::Velquor::Corvane {

// A player at a machine that offers him prizes from a board. He takes them, or tries again.
struct OfferFixture : PickMachineFixture {
    static constexpr std::int64_t Bet = 1000;

    void AwaitOffer() {
        const auto isOffered = [] { return Machine() && Child("takeOfferButton")->Get<Button>()->CanBeUsed(); };
        if (!StepUntil(isOffered, 90)) throw ScriptFailure("no offer has come");
    }

    static std::set<int> LitStops(int firstStop) {
        std::set<int> lit;
        for (int i = 0; i < 12; ++i)
            if (Child(Format("position{0}/light", i))->IsActive()) lit.insert(firstStop + i);
        return lit;
    }
    std::set<int> StopsOf(int offer) {
        std::set<int> stops;
        for (const std::string& stop : Text::Split(Session().round->lastRecord["FeatureStops"][offer].AsText(), '@'))
            stops.insert(*Parse::Int(stop));
        return stops;
    }

    static Ptr<RawEvents> HearAnalytics() {
        const auto events = Create<RawEvents>();
        GameEngine::GameServicesManager()->UnregisterService<IAnalyticsManager>(true);
        GameEngine::RegisterService<IAnalyticsManager>(events);
        return events;
    }
};

}
