#pragma once
#include "game/data/gateway/BackendService.h"

// Requests with which a developer's tools change the player's journey. The game itself sends none of them. The first field of each is the
// game's version, the others are named below.
namespace Com::Velquor::Corvane {

template <class... Fields> using JourneyCheat = BackendService<BaseServiceResponse, std::string, Fields...>;

// Begins another map. The fields are its id in the table "JourneyTitles", and how hard its tasks are: 0 for the easiest, 1 for the next.
inline constexpr JourneyCheat<std::string, std::string> SetCurrentJourneyMap{"JourneyCheatService", "setCurrentMap"};
// Lets the map expire after this many minutes.
inline constexpr JourneyCheat<int> ExpireJourneyMap{"JourneyCheatService", "expireMap"};
inline constexpr JourneyCheat<> FinishCurrentLocation{"JourneyCheatService", "finishCurrentLocation"};
inline constexpr JourneyCheat<> FinishCurrentMap{"JourneyCheatService", "finishCurrentMap"};
inline constexpr JourneyCheat<int> FinishJourneyLocationUpto{"JourneyCheatService", "finishLocationUpto"}; // up to and including this index
inline constexpr JourneyCheat<> ResetJourneyState{"JourneyCheatService", "resetPlayerState"};

}
