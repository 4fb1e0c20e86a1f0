#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/CorvaneEngine.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/mini/MiniTournamentManager.h"
#include "game/features/tournaments/mini/widgets/TeamBadges.h"
#include "game/hud/rewards/Payout.h"
#include "game/lobby/windows/LobbyWindow.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// The prize of a tournament or mini tournament. When the player collects it, he gets the coins at once, before the backend has answered.
class TournamentResultView : public BaseWindowView {
public:
    static constexpr std::int64_t NoRank = -1;

    void Populate(const Ref<PlayerHomeView>&, const JsonValue& result) {
        tournamentId = result["TID"].AsText();
        rank = result["RANK"].AsInt64();
        rewardAmount = result["REWARD"].AsInt64();
        isMini = result.Contains("IsMini");
        tier = isMini ? "" : result["TIER"].AsText();

        rankText->OwnerSceneObject().SetActive(rank != NoRank);
        rankText->SetText(Format(GetLocalizedString("TournamentYouHaveRanked"), IntegerExtensions::FormatOrdinal(rank)));
        const Ptr<Tournament> cup = isMini ? nullptr : Tournaments().GetTournamentById(tournamentId);
        descriptionText->SetText(Format(GetLocalizedString(DescriptionKey()), cup ? cup->TournamentTO()->Title : ""));
        profileImageView->Populate(CorvaneEngine::PlayerStats()->ProfileImageUrl());
        if (!isMini && !PriceTheRank()) return;
        if (isMini && rank != NoRank) ShowRace();

        payout.emplace();
        collectButton->SetOnClick({this, &TournamentResultView::OnCollectButtonClick});
        rewardText->SetText(IntegerExtensions::FormatWithCommas(rewardAmount));
        TournamentManager::ShowTier(tierImage, tier);
        AudioUtils::PlayAudioClip(GameSettings().LevelUpSoundId());
    }

private:
    // The key of the text for this rank. If it has no text of its own, the key of the text that all other ranks share.
    std::string DescriptionKey() const {
        const std::string shared = isMini ? "MiniTournamentWinner" : "TournamentWinner", own = shared + ToText(rank);
        return HasLocalizedString(own) ? own : shared;
    }

    // For the prize of a team tournament, shows which team the player was in. If the game has been restarted since, asks the backend for
    // that.
    void ShowRace() {
        const Ptr<MiniTournament> race = MiniTournaments().GetConfig(tournamentId.substr(0, tournamentId.find('@')));
        if (!race || race->TournamentType() != MiniTournamentTypeEnum::Team) return;
        descriptionText->SetText(GetLocalizedString("TeamTournamentResult"));
        GameEngine::AddEventListener(MiniTournamentEvent::DetailsUpdated, {this, &TournamentResultView::ShowTeam});
        if (!MiniTournaments().GetDetails(tournamentId)) MiniTournaments().RequestDetails(*race, tournamentId);
        ShowTeam();
    }

    void ShowTeam() {
        const Ptr<MiniTournamentDetailsTO> details = MiniTournaments().GetDetails(tournamentId);
        if (!details || details->MyTeam.empty()) return;
        TeamBadges::Show(details->MyTeam, teamBadges, title, "TeamTournamentWinner");
        trophy->SetActive(false);
    }

    // Computes the prize from the rank if the result doesn't include it. Returns false if the tournament is unknown.
    bool PriceTheRank() {
        const Ptr<Tournament> tournament = Tournaments().GetTournamentById(tournamentId);
        if (!tournament)
            BackendGatewayErrorHandler::ShowServiceErrorPopup(nullptr, "TournamentResultView.Populate",
                                                              Format("Could not find tournament [{0}]", tournamentId));
        else if (rewardAmount < 1) rewardAmount = tournament->GetPrizeAmount(rank);
        return bool(tournament);
    }

    void OnCollectButtonClick() {
        std::optional<Payout> prize = std::exchange(payout, {});
        if (!prize) return;
        const bool isDue = isMini ? MiniTournaments().Claim(tournamentId, rank, rewardAmount)
                                  : Tournaments().Claim(tournamentId, rank, tier, rewardAmount);
        AudioUtils::PlayHappyButtonSound();
        // the prize was claimed on another device, so his coins here are out of date
        if (!isDue) CorvaneEngine::PlayerStats()->OnCoinsDiffer();
        else if (rewardAmount > 0) prize->Store(GameSettings().RegularCurrencyId(), rewardAmount);
        prize->Fly();
        Close();
    }

    std::string tournamentId, tier;
    std::int64_t rank = NoRank, rewardAmount = 0;
    bool isMini = false;
    std::optional<Payout> payout; // empty once the prize is collected

    Ref<PlayerProfileImageView> profileImageView;
    Ref<Label> title, descriptionText, rankText, rewardText;
    Ref<Button> collectButton;
    Ref<Image> tierImage;
    Ref<SceneObject> trophy;
    List<Ref<SceneObject>> teamBadges; // shown instead of the trophy after a team tournament

    OPTIONAL(closeButton)
    FIELDS(TournamentResultView, BaseWindowView, profileImageView, title, descriptionText, rankText, rewardText, collectButton, tierImage,
           trophy, teamBadges)
};

COMPONENT(TournamentResultView)

namespace {

const LobbyWindow resultWindow("TournamentResult", {.assetId = "TournamentResultPopup",
                                                    .traits = LobbyWindow::OutlivesToggle,
                                                    .fill = LobbyWindow::Populate<TournamentResultView>});

}

}
