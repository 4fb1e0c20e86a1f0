#pragma once
#include "engine/core/Routine.h"
#include "game/features/journey/JourneyContract.h"
#include "game/features/journey/JourneyRecords.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

class MenuTileInfo;

// The journey, whose progress only the backend counts. It answers from its latest refresh or claim, or from a payload that has come since.
class JourneyManager : public Object, public virtual IJourney {
public:
    JourneyManager();
    void Destroy() override { Listen(false); }

    // Empty without a journey.
    Ptr<JourneyLocation> CurrentLocation() const;
    bool IsJourneyActive() const override { return CurrentLocation() && CurrentLocation()->Time().IsActive(); }
    // The number of locations with unclaimed rewards.
    int UnclaimedRewards() const;
    // The rewards of all completed locations, also of the current one once it has been announced as completed.
    List<Ptr<StorageItemSTO>> RewardsToClaim() const;
    // He has been at a machine since the last refresh, or a payload has come.
    bool IsOutdated() const;
    // There is no map before the first refresh.
    const JourneyMap& ActiveMap() const { return *PlayerJourneyData->CurrentMap; }
    bool IsFinalLocation(const JourneyLocation& location) const;
    // The rewards of the location. The final one also has those for finishing the map.
    List<Ptr<StorageItemSTO>> RewardsList(const JourneyLocation& location) const;
    // The rewards that can still be won: what a completed location has paid waits with the claim.
    List<Ptr<StorageItemSTO>> RewardsToWin(const JourneyLocation& location) const;
    // Empty for a machine without a logo.
    static std::string GetJourneyKeyArtAssetIdFromGame(const std::string& gameId);

    // `onDone` learns whether it has succeeded.
    void Refresh(Delegate<void(bool)> onDone = {}) { Start(Fetch(std::move(onDone))); }
    void ClaimAll() { Start(Claim()); }
    static void LoadCasinoGameForLocation(const JourneyLocation& location);

    Ptr<MenuTileInfo> ActiveMenuTileInfo();
    void SendJourneyCompletedAnalyticsEvent(const JourneyLocationInfo& info) const;

    Ptr<Backend::PlayerJourneyData> PlayerJourneyData; // as of the last refresh or claim
    bool NeedsRefresh = false;                         // he has been at a machine since
    bool DisplayCompletedPopup = false;

private:
    void Listen(bool isOn);
    void MarkDirty() { NeedsRefresh = true; }
    void OnCompletedPopupViewed() { DisplayCompletedPopup = false; }
    static Ptr<Backend::PlayerJourneyData> FetchedData();
    Ptr<Backend::PlayerJourneyData> KnownData() const;
    void Take(Ptr<Backend::PlayerJourneyData> data);

    Routine Fetch(Delegate<void(bool)> onDone);
    Routine Claim();

    List<TileMessageInfo> CreateMessageInfo() const;
    void RefreshTile() const;

    Ptr<Backend::PlayerJourneyData> fetchedBefore; // what the last payload had when the present data came
    Ref<BaseLobbyTile> loadedLobbyTile;
};

JourneyManager& Journey();

}
