#include "game/features/battles/views/match/BattleBanner.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/core/values/Random.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/ui/animation/TweenUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/features/battles/CompetitiveSlotsManager.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BattleBanner)

namespace {

constexpr double ShuffleSeconds = 0.3;

List<std::string> DummyGameImagesIds() {
    List<std::string> logos;
    if (const Ptr<Tournament> active = Tournaments().ActiveTournament(TournamentDataSource::Battle))
        for (const CasinoGamesEnum game : active->TournamentTO()->CasinoGameEnumsList())
            if (const auto row = GetCompetitiveGameInfoVO(game)) logos.Add(row->GameLogo);
    return logos;
}

}

void BattleBanner::PopulateSearching() {
    gameTileLoader->SetActive(true);
    nameTextField->SetText(GetLocalizedString("CompetitiveSearching"));
    shieldCountTextField->OwnerSceneObject().SetActive(false);
    randomizeImageTask = Start(Shuffling());
}

Routine BattleBanner::Shuffling() {
    const List<std::string> logos =
        DummyGameImagesIds().Where([](const auto& id) { return GameEngine::AssetsManager()->IsAssetLoaded(id); });
    const List<std::string> dummyPlayerImages = GameSettings().CompetitiveProfileAvatarsArr();
    for (Random& random = Random::Shared();;) {
        if (!logos.IsEmpty()) ImageExtension::LoadSprite(gameTileImage, random.Pick(logos));
        if (!dummyPlayerImages.IsEmpty()) playerProfileImageView->LoadProfileImage(random.Pick(dummyPlayerImages));
        co_await Seconds{ShuffleSeconds};
    }
}

void BattleBanner::PopulateOwnData() {
    const PlayerStatsTO& own = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    ShowPlayer(own.CallSign, own.ProfileImageUrl(), Battles().SelectedGame(), own.Shields);
}

void BattleBanner::PopulatePlayer(const CompetitivePlayerInfo& entry) {
    ShowPlayer(entry.Callsign, entry.ProfileImageUrl(), entry.SlotConfigVo(), entry.Shields);
}

void BattleBanner::ShowPlayer(const std::string& name, const std::string& picture, const Ptr<SlotsConfigVO>& game, std::int64_t shields) {
    randomizeImageTask.Stop();
    nameTextField->SetText(name);
    playerProfileImageView->LoadProfileImage(picture);
    ImageExtension::LoadSprite(gameTileImage, CompetitiveSlotsManager::GameLogoOf(game));
    gameTileLoader->SetActive(false);
    shieldCountTextField->SetText(FormatCount(shields));
    shieldCountTextField->OwnerSceneObject().SetActive(true);
}

void BattleBanner::ShowAmount(const char* labelKey, std::int64_t amount) {
    coinLabelTextField->SetText(GetLocalizedString(labelKey));
    coinAmountTextField->SetText(FormatCount(amount));
    for (const Ref<Particles>& particles : {coinsGainedParticles, coinsLostParticles, confettiParticles}) particles->StopAndClear();
}

void BattleBanner::ShowMatchmaking() {
    ShowAmount("BattleTotalBetAmount", Battles().SelectedCost().TotalCost(Battles().SelectedNumberOfSpins()));
    shieldsRewarded->OwnerSceneObject().SetActive(false);
    crownTransform->SetActive(false);
}

void BattleBanner::ShowSummary(bool hasWon, std::int64_t balance, const CompetitiveGameCostInfo& tier) {
    isWinner = hasWon;
    ShowAmount("BattleTotalWinnings", balance);
    shieldsRewarded->SetText(Format(GetLocalizedString("PlusNumber"), tier.WinRank));
    shieldsRewarded->OwnerSceneObject().SetActive(isWinner && tier.WinRank > 0);
    crownTransform->SetActive(isWinner);
}

void BattleBanner::RollAmount(std::int64_t start, std::int64_t end, float seconds, bool isTie) {
    if (start == end) return OnRollComplete();
    const auto onComplete = [this, isTie] {
        OnRollComplete();
        // after a tie, each player is paid what he has won, and the number falls to 0; a text replaces it, as a 0 would look like a loss
        if (isTie) winnings->SetTrigger("PaidOut");
    };
    TweenUtils::TweenNumber(start, end, coinAmountTextField, seconds, true, {this, onComplete});
    if (!isTie && end < start) return coinsLostParticles->Play();
    coinsGainedParticles->Play();
    constexpr const char* Shower = "BattleCoinShower";
    if (!GameEngine::AudioManager()->IsClipPlaying(AudioChannelTypeEnum::SFX, Shower)) AudioUtils::PlayAudioClip(Shower);
}

void BattleBanner::OnRollComplete() {
    coinsGainedParticles->Stop();
    coinsLostParticles->Stop();
    if (isWinner) confettiParticles->Play();
}

}
