#include "game/features/tournaments/mini/widgets/MiniTournamentInfoView.h"

#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"

namespace Com::Velquor::Corvane {

COMPONENT(MiniTournamentInfoView)

bool MiniTournamentInfoView::IsValidComponent() {
    return Base::IsValidComponent() && tabTransforms.Count() == tabButtons.Count() && TopPrizeContainers.Count() == prizeAmountText.Count();
}

void MiniTournamentInfoView::Populate(const MiniTournamentDetailsTO& details, int startingTab) {
    for (int tab = 0; tab < tabButtons.Count(); ++tab) AddTab(tabButtons[tab], {this, [this, tab] { OpenTab(tab); }});

    const bool isTeam = details.MiniTournamentTypeEnum() == MiniTournamentTypeEnum::Team;
    for (int i = 0; i < prizeAmountText.Count(); ++i) {
        const std::int64_t prize = isTeam ? details.PoolSize : details.RewardAmountForRank(i + 1, details.PoolSize);
        prizeAmountText[i]->SetText(IntegerExtensions::FormatWithCommas(prize));
        TopPrizeContainers[i]->SetActive(!isTeam || i == 0);
    }
    TopTeamPrizeText->SetActive(isTeam);
    remainderContainer->SetActive(!isTeam && prizeAmountText.Count() < details.NumberOfWinners);
    if (remainderContainer->IsActive()) ShowRemainder(details);

    continueButton->SetOnClick({this, &MiniTournamentInfoView::Close});
    OpenTab(startingTab);
}

void MiniTournamentInfoView::ShowRemainder(const MiniTournamentDetailsTO& details) {
    using IntegerExtensions::FormatOrdinal;
    const int first = prizeAmountText.Count() + 1;
    remainderRangeText->SetText(first == details.NumberOfWinners ? FormatOrdinal(first)
                                                                 : Format(GetLocalizedString("MiniTournamentInfoRange"),
                                                                          FormatOrdinal(first), FormatOrdinal(details.NumberOfWinners)));
    remainderAmountText->SetText(IntegerExtensions::FormatWithCommas(details.RewardAmountForRank(first, details.PoolSize)));
}

void MiniTournamentInfoView::OpenTab(int tab) {
    ShowAsOpen(tabButtons[tab]);
    for (int i = 0; i < tabTransforms.Count(); ++i) tabTransforms[i]->SetActive(i == tab);
}

}
