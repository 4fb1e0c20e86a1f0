#include "game/features/tournaments/window/TournamentViewHelper.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/features/tournaments/TournamentManager.h"

namespace Com::Velquor::Corvane::TournamentViewHelper {

std::string GetTournamentTitle(const TournamentTO& tournament) {
    return tournament.Title + " " + GameEngine::GetLocalizedString("TournamentSingular");
}

std::string OnlyGameOf(const TournamentTO& tournament) {
    const TournamentTypeEnum type = tournament.TournamentTypeEnum();
    if (type == TournamentTypeEnum::BlackJack) return GameEngine::GetLocalizedString("Blackjack");
    return type == TournamentTypeEnum::GameSpecific ? GameEngine::GetLocalizedString(tournament.CasinoGame) : "";
}

void RenderTournamentRewards(const TournamentTO& tournament, const List<Ref<TournamentInfoRewardTile>>& tiles) {
    constexpr std::int64_t Shortfall = 20'000;
    const Ptr<Tournament> running = Tournaments().GetTournamentById(tournament.Id);
    const Ptr<TournamentTierTO> tier = running ? running->PlayerTier() : nullptr;
    if (tier && !running->Details)
        return GameEngine::LogWarning("Unable to Render Tournament Rewards - cannot find details for current tier");
    if (!tier || tier->Name.empty())
        return TournamentInfoRewardTile::Render(tiles, {tournament.Prizes, tournament.DefaultPrize, tournament.NumberOfWinners});

    List<std::int64_t> prizes;
    for (int i = 0; i < tournament.Prizes.Count(); ++i) prizes.Add(running->Details->Prizes.At(i, running->Details->DefaultPrize));
    TournamentInfoRewardTile::Render(tiles, {prizes, running->Details->DefaultPrize, tournament.NumberOfWinners},
                                     tournament.IsActive() ? Shortfall : 0);
}

void UpdateSourceModifiers(const TournamentTO& tournament, const List<Ref<SceneObject>>& markers) {
    const List<TournamentScoreSourceEnum> sources = tournament.TournamentScoreSourceEnums();
    for (int i = 0; i < markers.Count(); ++i) markers[i]->SetActive(sources.Contains(TournamentScoreSourceEnum(i + 1)));
}

void UpdateScoreTypeModifiers(const TournamentTO& tournament, const List<Ref<SceneObject>>& markers) {
    for (int i = 0; i < markers.Count(); ++i) markers[i]->SetActive(tournament.TournamentScoreTypeEnum() == TournamentScoreTypeEnum(i + 1));
    // In this type of tournament, only the best single spin counts, so the label says that instead of "largest win".
    if (tournament.TournamentTypeEnum() == TournamentTypeEnum::LargestWinInRegularSpin)
        markers.First()->Find("label")->Get<Label>()->SetText(GameEngine::GetLocalizedString("TournamentScoreTypeSpin"));
}

}
