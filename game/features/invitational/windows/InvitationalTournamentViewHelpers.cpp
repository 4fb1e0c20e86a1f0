#include "game/features/invitational/windows/InvitationalTournamentViewHelpers.h"

#include "engine/platform/Device.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/data/gateway/CRMManager.h"
#include "game/features/invitational/InvitationalManager.h"
#include "game/features/invitational/InvitationalSettings.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

class InvitationalPrizeView : public BaseViewComponent {
public:
    void Populate(std::string_view ranks, std::string_view prize, bool isWon) {
        rankText->SetText(ranks);
        prizeText->SetText(prize);
        SceneObjectExtensions::ToggleVisibilityForEach(winnerTransforms, isWon);
    }

private:
    Ref<Label> rankText, prizeText;
    List<Ref<SceneObject>> winnerTransforms;

    FIELDS(InvitationalPrizeView, BaseViewComponent, rankText, prizeText, winnerTransforms)
};

COMPONENT(InvitationalPrizeView)

namespace InvitationalTournamentViewHelpers {

std::string Title(const TournamentTO& tournament) {
    return GameEngine::GetLocalizedString(InvitationalManager::ConfigOf(tournament).TitleLocalizationKey);
}

std::string LongTitle(const TournamentTO& tournament) {
    const InvitationalConfig config = InvitationalManager::ConfigOf(tournament);
    return Format(GameEngine::GetLocalizedString(config.LongTitleLocalizationKey), config.InvitationalNo);
}

std::string PrizeText(const Ptr<InvitationalRewardConfig>& prize) {
    if (!prize || prize->RewardLocalizationKey.empty()) return {};
    const std::string text = GameEngine::GetLocalizedString(prize->RewardLocalizationKey);
    const Ptr<EconomyItemVO> item = prize->HasItem() ? GameEngine::GetAllVOs<EconomyItemVO>().Get(prize->Reward->StorageItemId) : nullptr;
    if (!item) return text;
    return Format(text, IntegerExtensions::FormatWithCommas(prize->Reward->AmountToStore, true),
                  GameEngine::GetLocalizedString(item->Title));
}

void AddPrizeViews(const TournamentTO& tournament, const Template& rowTemplate, const Ref<SceneObject>& parent) {
    const InvitationalConfig config = InvitationalManager::ConfigOf(tournament);
    const std::optional<std::int64_t> place = TournamentManager::WonInvitationalTournament(tournament);
    const Ptr<InvitationalRewardConfig> won = place ? config.RewardOfPlace(*place - 1) : nullptr;
    const auto ordinal = [](int index) { return IntegerExtensions::FormatOrdinal(index + 1, true); };
    const auto add = [&](const Ptr<InvitationalRewardConfig>& prize, const char* ranksKey, int first, int last) {
        rowTemplate.Instantiate<InvitationalPrizeView>(parent)->Populate(
            Format(GameEngine::GetLocalizedString(ranksKey), ordinal(first), ordinal(last)), PrizeText(prize), won && *won == *prize);
    };

    parent->RemoveAllChildren();
    int lastListed = 0;
    for (const Ptr<InvitationalRewardConfig>& prize : config.RewardConfig) {
        add(prize, prize->StartIndex == prize->EndIndex ? "InvitationalTournamentRankSolo" : "InvitationalTournamentRank",
            prize->StartIndex, prize->EndIndex);
        lastListed = std::max(lastListed, prize->EndIndex);
    }
    if (config.DefaultRewardConfig) add(config.DefaultRewardConfig, "InvitationalTournamentRankDefault", lastListed, lastListed);
}

void OpenTerms() { Device::OpenAddress(GameSettings<InvitationalSettings>().InvitationalTOSLink()); }
void ContactSupport() { CRMManager::ContactSupportWithOptionalErrorCode(); }

}

}
