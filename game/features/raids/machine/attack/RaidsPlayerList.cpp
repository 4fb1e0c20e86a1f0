#include "game/features/raids/machine/attack/RaidsPlayerList.h"

#include "engine/core/text/Parse.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/features/raids/RaidsManager.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

// A player in the list, with a button that chooses him as the enemy.
class RaidsPlayerTile : public BaseViewComponent {
public:
    void Populate(Ref<RaidsPlayerList> ownerView, const AttackerInfo& player) {
        nameText->SetText(player.playerName);
        lootText->SetText(Format(GetLocalizedString("RaidsTook"), FormatCount(player.coinsRaided)));
        lootText->OwnerSceneObject().SetActive(player.coinsRaided > 0);
        if (playerProfileImageView) playerProfileImageView->Populate(ProfileImageUrlOf(player.facebookId, player.playerImageURL));
        raidButton->SetOnClick({this, [ownerView, player] { ownerView->OnPlayerSelected(player.playerId, player.raidTimeStamp); }});
    }

private:
    Ref<PlayerProfileImageView> playerProfileImageView;
    Ref<Label> nameText, lootText;
    Ref<Button> raidButton;

    OPTIONAL(playerProfileImageView)
    FIELDS(RaidsPlayerTile, BaseViewComponent, playerProfileImageView, nameText, lootText, raidButton)
};

COMPONENT(RaidsPlayerTile)
COMPONENT(RaidsPlayerList)

void RaidsPlayerList::Populate(const List<Ptr<FriendInfo>>& friends) {
    Fill(PlayerListType::Friends, friends.Select([](const Ptr<FriendInfo>& known) {
        return AttackerInfo{.playerId = known->PlayerId,
                            .playerName = known->PlayerCallSign,
                            .playerImageURL = known->PlayerImage,
                            .facebookId = Parse::Long(known->FacebookId).value_or(0)};
    }));
}

void RaidsPlayerList::Fill(PlayerListType type, const List<AttackerInfo>& players) {
    constexpr int MostRows = 4;
    constexpr float RowHeight = 162;
    playerListType = type;
    headerText->SetText(GetLocalizedString(type == PlayerListType::Revenge ? "RaidsRevenge" : "RaidsFriends"));
    hint->SetText(GetLocalizedString(type == PlayerListType::Revenge ? "RaidsRevengeHint" : "RaidsFriendsHint"));
    hint->OwnerSceneObject().SetActive(!players.IsEmpty());
    emptyNote->SetActive(players.IsEmpty());
    window->SetSize(window->Size() - Vec2{0, RowHeight * float(MostRows - std::clamp(players.Count(), 1, MostRows))});
    for (const AttackerInfo& player : players) playerTileTemplate->Instantiate<RaidsPlayerTile>(playerTileParent)->Populate(this, player);
}

void RaidsPlayerList::OnPlayerSelected(const std::string& playerId, std::int64_t raidTimestamp) {
    if (!Raids().IsEventActive()) return;
    spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    GameEngine::AddEventListener(RaidsEvents::OnEnemyPicked, {this, &RaidsPlayerList::OnEnemyPicked});
    Raids().InvokePickEnemyById(playerId, playerListType == PlayerListType::Revenge, raidTimestamp);
}

}
