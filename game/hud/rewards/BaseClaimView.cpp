#include "game/hud/rewards/BaseClaimView.h"

#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/StorageItemExtensions.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseClaimView)

namespace {

void TellConversion(Label& label, const char* key, std::int64_t given, std::int64_t coins, const std::string& names = {}) {
    label.OwnerSceneObject().SetActive(given > 0);
    label.SetText(Format(GameEngine::GetLocalizedString(key), FormatCount(given), FormatCount(coins), names));
}

// The items as a text: "Gold Scratch Card ×3, Silver Chest".
std::string NamesOf(const List<Ptr<StorageItemSTO>>& items) {
    const auto name = [](const Ptr<StorageItemSTO>& item) {
        const Ptr<EconomyItemVO> row = GameEngine::GetVO<EconomyItemVO>(item->StorageItemId);
        const std::string title = row ? GameEngine::GetLocalizedString(row->Title) : "";
        return item->AmountToStore > 1 ? Format("{0} ×{1}", title, FormatCount(item->AmountToStore)) : title;
    };
    return Text::Join(StorageItemExtensions::Merge(items).Select(name), ", ");
}

}

void BaseClaimView::OnClaimClicked() {
    Close();
    claimAction();
}

void BaseClaimView::Populate(const Claim& claim, Delegate<void()> onClaim) {
    claimAction = std::move(onClaim);
    claimButton->SetOnClick({this, &BaseClaimView::OnClaimClicked});
    claimButton->SetInteractable(!claim.Rewards.IsEmpty());
    goBackButton->SetOnClick({this, &BaseClaimView::Close});
    TellConversion(*rewardConversionText, "GamePassRewardConversion", claim.ConvertedRewards.Count(), claim.ConvertedCoinsFromRewards,
                   NamesOf(claim.ConvertedRewards));
    TellConversion(*gemConversionText, "GamePassGemConversion", claim.ConvertedGems, claim.ConvertedCoinsFromGems);

    for (int i = 0; i < claim.Rewards.Count(); ++i) {
        const auto tile = claimTileTemplate->Instantiate<BaseStorageItemView>(tileParents[i % tileParents.Count()]);
        tile->OwnerSceneObject().SetName(claim.Rewards[i]->StorageItemId);
        tile->Populate(StorageItemExtensions::ToStorageItem(*claim.Rewards[i]), {}, {.amountTextKey = "GamePassClaimTileText"});
    }
}

}
