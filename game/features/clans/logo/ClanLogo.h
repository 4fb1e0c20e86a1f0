#pragma once
#include "engine/core/Color.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// A clan's logo: three parts and four colours. As a text it is these seven in the order of the members, joined by "&".
struct ClanLogo {
    enum class ColorSlot { None, Banner, Pattern, Symbol, Outline };

    // A part whose id has no row is empty. So are all of a text that has not seven parts.
    static ClanLogo Deserialize(std::string_view text);
    // The symbol has another colour than its outline, if the palette has two.
    static ClanLogo CreateRandomLogo();
    // All parts of that kind, in the table's order.
    static List<Ptr<ClanLogoVO>> PartsOfKind(ClanLogoPartEnum kind);

    std::string LogoString() const;
    bool Has(const Ptr<ClanLogoVO>& part) const { return part == BannerVo || part == SymbolVo || part == PatternVo; }
    Color ColorOf(ColorSlot slot) const;
    ClanLogo& Apply(const Ptr<ClanLogoVO>& part);
    ClanLogo& Apply(Color color, ColorSlot slot);

    Ptr<ClanLogoVO> BannerVo;
    std::string BannerColor;
    Ptr<ClanLogoVO> SymbolVo;
    std::string SymbolColor, SymbolOutlineColor;
    Ptr<ClanLogoVO> PatternVo;
    std::string PatternColor;
};

}
