#include "game/casino/modules/StartUpStep.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/features/invitational/InvitationalContract.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/features/tournaments/TournamentsState.h"

namespace Com::Velquor::Corvane {

namespace {

// What other features can ask about tournaments.
class TournamentListings : public Object, public virtual ITournaments {
public:
    void RefreshTournaments() override { Tournaments().RefreshTournaments(); }

    Ptr<TournamentListing> ActiveTournament(TournamentDataSource source) const override {
        return ListingOf(Tournaments().ActiveTournament(source));
    }
    Ptr<TournamentListing> NextTournament(TournamentDataSource source) const override {
        return ListingOf(Tournaments().NextTournament(source));
    }
    Ptr<TournamentListing> GetTournamentById(std::string_view id) const override { return ListingOf(Tournaments().GetTournamentById(id)); }

    std::string TournamentId(bool isInvitational) const override {
        const auto active =
            Tournaments().ActiveTournament(isInvitational ? TournamentDataSource::Invitational : TournamentDataSource::Regular);
        return active ? active->Id() : "";
    }

    bool ShouldShowBetLevel(int level, bool isInvitational) const override {
        return Tournaments().ShouldShowBetLevel(level, isInvitational);
    }

    bool IsBattleGame(CasinoGamesEnum game) const override {
        const Ptr<CompetitiveGameInfoVO> row = GetCompetitiveGameInfoVO(game);
        return row && row->DisplayOrder != 0;
    }

    std::string WonTournaments() const override { return GameEngine::GetStateController<TournamentsState>()->Records().WonTournaments; }

    std::optional<Invitational> RunningInvitational() const override {
        const Ptr<Tournament> running = Tournaments().GetRunningInvitationalTournament();
        if (!running || !IsInvitationalMember()) return std::nullopt; // the player hasn't entered the invitational that runs now
        return Invitational{running->LowestBetLevel(), running->TournamentTO()->HasEnded()};
    }

    List<int> CIVTBetLevels() const override { return Tournaments().CIVTBetLevels(); }
    bool IsInvitationalMember() const override { return Membership() && Membership()->IsInvitationalMember(); }
    bool ShouldDisplayInvitationalTile() const override { return Membership() && Membership()->ShouldDisplayInvitationalTile(); }
    Ptr<TournamentListing> TournamentForInvitationalTile() const override {
        return Membership() ? GetTournamentById(Membership()->TournamentIdForTile()) : nullptr;
    }

    void Destroy() override {}

private:
    static const IInvitational* Membership() { return GameEngine::FindService<IInvitational>(); }

    static Ptr<TournamentListing> ListingOf(const Ptr<Tournament>& tournament) {
        if (!tournament) return nullptr;
        const TournamentTO& record = *tournament->TournamentTO();
        const InvitationalConfig texts = record.InvitationalTournamentConfig ? *record.InvitationalTournamentConfig : InvitationalConfig();
        return Create<TournamentListing>(TournamentListing{
            .Title = record.Title,
            .ShortTitleLocalizationKey = texts.ShortTitleLocalizationKey,
            .AbbreviationLocalizationKey = texts.AbbreviationLocalizationKey,
            .Start = record.GetStartDate(),
            .End = record.GetEndDate(),
            .CasinoGameList = record.CasinoGameList,
            .IsBlackjack = record.TournamentTypeEnum() == TournamentTypeEnum::BlackJack,
            .IsInvitational = record.IsInvitational,
            .SourceIcons = record.TournamentScoreSourceEnums().Select([](TournamentScoreSourceEnum source) { return int(source) - 1; }),
            .ScoreTypeIcon = int(record.TournamentScoreTypeEnum()) - 1});
    }
};

const StartUpStep startUp(StartUp::Tournaments, [] {
    RegisterNew<TournamentManager>();
    RegisterNew<TournamentListings, ITournaments>();
});

}

}
