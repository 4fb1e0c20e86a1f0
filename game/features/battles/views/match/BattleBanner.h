#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor {
class Animator;
class Image;
class Particles;
}

namespace Com::Velquor::Corvane {

class PlayerProfileImageView;

// One of the two players, shown before a battle and after it: his name and picture, his machine, and his stake or his winnings.
class BattleBanner : public BaseViewComponent {
public:
    // Shows random pictures and machines, one after the other, until `PopulatePlayer` is called.
    void PopulateSearching();
    void PopulateOwnData();
    void PopulatePlayer(const CompetitivePlayerInfo& entry);

    void ShowMatchmaking();
    void ShowSummary(bool hasWon, std::int64_t balance, const CompetitiveGameCostInfo& tier);
    void ToggleShields(bool isShown) { shieldCountTextField->OwnerSceneObject().SetActive(isShown); }
    void RollAmount(std::int64_t start, std::int64_t end, float seconds, bool isTie);

private:
    void ShowPlayer(const std::string& name, const std::string& picture, const Ptr<SlotsConfigVO>& game, std::int64_t shields);
    void ShowAmount(const char* labelKey, std::int64_t amount);
    Routine Shuffling();
    void OnRollComplete();

    Running randomizeImageTask;
    bool isWinner = false;

    Ref<Image> gameTileImage;
    Ref<PlayerProfileImageView> playerProfileImageView;
    Ref<SceneObject> gameTileLoader, crownTransform;
    Ref<Label> nameTextField, shieldCountTextField, shieldsRewarded, coinLabelTextField, coinAmountTextField;
    Ref<Particles> coinsGainedParticles, coinsLostParticles, confettiParticles;
    Ref<Animator> winnings;

    FIELDS(BattleBanner, BaseViewComponent, gameTileImage, playerProfileImageView, gameTileLoader, crownTransform, nameTextField,
           shieldCountTextField, shieldsRewarded, coinLabelTextField, coinAmountTextField, coinsGainedParticles, coinsLostParticles,
           confettiParticles, winnings)
};

}
