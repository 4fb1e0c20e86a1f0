#pragma once
#include "engine/core/Color.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// A clan's logo: three parts and four colours. As a text, it is the ids of the parts and the colours, joined by "&" in the order in which
// they are declared below.
struct ClanLogo {
    enum class ColorSlot { None, Banner, Pattern, Symbol, Outline };

    // Reads a logo from its text. A part with an unknown id is null. If the text doesn't have seven values, all parts are null.
    static ClanLogo Deserialize(std::string_view text);
    // Returns a logo of random parts and colours. Its symbol and the symbol's outline differ in colour.
    static ClanLogo CreateRandomLogo();
    // All banners, all patterns or all symbols, as `kind` says.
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
