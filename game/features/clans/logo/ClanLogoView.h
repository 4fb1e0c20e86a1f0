#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/clans/logo/ClanLogo.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

// A clan's logo in its small form, as in lists. The banner always has the same shape here, and `ClanLogoView` shows the one that the clan
// has chosen.
class ClanLogoMiniView : public BaseViewComponent {
public:
    virtual void Populate(const ClanLogo& logo);
    const ClanLogo& Logo() const { return shown; }

protected:
    Ref<Image> Banner, BannerGlow, BannerTrim, Pattern, Symbol, SymbolOutline;

private:
    ClanLogo shown;

    FIELDS(ClanLogoMiniView, BaseViewComponent, Banner, BannerGlow, BannerTrim, Pattern, Symbol, SymbolOutline)
};

// A clan's logo with the banner that the clan has chosen. To resize it, set its scale.
class ClanLogoView : public ClanLogoMiniView {
public:
    void Populate(const ClanLogo& logo) override;

private:
    FIELDS(ClanLogoView, ClanLogoMiniView)
};

class ClanRankView : public BaseViewComponent {
public:
    void Populate(std::int64_t level);

private:
    Ref<Image> rankImage;

    FIELDS(ClanRankView, BaseViewComponent, rankImage)
};

}
