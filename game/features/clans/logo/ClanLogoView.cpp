#include "game/features/clans/logo/ClanLogoView.h"

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/config/RowNamed.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/clans/ClansManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClanLogoMiniView)
COMPONENT(ClanLogoView)
COMPONENT(ClanRankView)

namespace {

// Shows logos and ranks of clans, for windows of other features.
class ClanLooks : public Object, public virtual IClanLooks {
public:
    std::string RankSpriteId(std::int64_t level) const override { return RowOf(level)->RankSprite; }
    std::string LevelTitleKey(std::int64_t level) const override { return RowOf(level)->Title; }
    List<Ptr<StorageItemSTO>> LevelRewards(std::string_view levelId) const override {
        const Ptr<ClanLevelVO> row = RowNamed<ClanLevelVO>(levelId);
        return row ? row->Rewards() : List<Ptr<StorageItemSTO>>();
    }
    void ShowMiniLogo(Ref<SceneObject> place, const std::string& logo) override {
        place->RemoveAllChildren();
        const auto view = Template::Load("clanLogoMini")->Instantiate<ClanLogoMiniView>(place);
        view->OwnerSceneObject().SetSize(place->Size());
        view->Populate(ClanLogo::Deserialize(logo));
    }
    void Destroy() override {}

private:
    static Ptr<ClanLevelVO> RowOf(std::int64_t level) {
        const Ptr<ClanLevelVO> row = ClansManager::GetClanLevelVO(level);
        return row ? row : Create<ClanLevelVO>();
    }
};

const StartUpStep looksStartUp(StartUp::Clans, RegisterNew<ClanLooks, IClanLooks>);

// Shows a part of the logo in `image`, or hides the image if there is no part. Without a `sprite`, the image keeps its sprite.
void DrawPart(const Ref<Image>& image, const Ptr<ClanLogoVO>& part, std::string ClanLogoVO::*sprite, Color color = {}) {
    image->OwnerSceneObject().SetActive(bool(part));
    image->SetColor(color);
    if (part && sprite) ImageExtension::LoadSprite(image, (*part).*sprite);
}

}

void ClanLogoMiniView::Populate(const ClanLogo& logo) {
    using Slot = ClanLogo::ColorSlot;
    shown = logo;
    DrawPart(Banner, logo.BannerVo, nullptr, logo.ColorOf(Slot::Banner));
    DrawPart(BannerGlow, logo.BannerVo, nullptr);
    DrawPart(BannerTrim, logo.BannerVo, nullptr);
    DrawPart(Pattern, logo.PatternVo, &ClanLogoVO::AssetId, logo.ColorOf(Slot::Pattern));
    DrawPart(Symbol, logo.SymbolVo, &ClanLogoVO::AssetId, logo.ColorOf(Slot::Symbol));
    DrawPart(SymbolOutline, logo.SymbolVo, &ClanLogoVO::OutlineAssetId, logo.ColorOf(Slot::Outline));
}

void ClanLogoView::Populate(const ClanLogo& logo) {
    Base::Populate(logo);
    DrawPart(Banner, logo.BannerVo, &ClanLogoVO::AssetId, logo.ColorOf(ClanLogo::ColorSlot::Banner));
    DrawPart(BannerGlow, logo.BannerVo, &ClanLogoVO::GlowAssetId);
    DrawPart(BannerTrim, logo.BannerVo, &ClanLogoVO::TrimAssetId);
    Symbol->SetNativeSize();
    SymbolOutline->SetNativeSize();
}

void ClanRankView::Populate(std::int64_t level) {
    if (const Ptr<ClanLevelVO> row = ClansManager::GetClanLevelVO(level)) ImageExtension::LoadSprite(rankImage, row->RankSprite);
}

}
