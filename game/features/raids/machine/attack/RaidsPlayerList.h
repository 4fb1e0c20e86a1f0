#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/time/Latch.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/gifts/GiftRecords.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

// A list from which the player chooses an enemy: either those who have raided him, or his friends. It closes when the server has sent the
// chosen enemy's data.
class RaidsPlayerList : public BaseWindowView {
public:
    void Populate(const List<AttackerInfo>& entries) { Fill(PlayerListType::Revenge, entries); }
    void Populate(const List<Ptr<FriendInfo>>& friends);
    void OnPlayerSelected(const std::string& playerId, std::int64_t raidTimestamp);

private:
    enum class PlayerListType { Revenge, Friends };

    void Fill(PlayerListType type, const List<AttackerInfo>& players);
    void OnEnemyPicked() { Close(); }

    PlayerListType playerListType = PlayerListType::Revenge;
    Latch::Hold spinner;
    Ref<Label> headerText, hint;
    Ref<SceneObject> window, playerTileParent, emptyNote;
    Ptr<Template> playerTileTemplate;

    FIELDS(RaidsPlayerList, BaseWindowView, headerText, hint, window, playerTileParent, emptyNote, playerTileTemplate)
};

}
