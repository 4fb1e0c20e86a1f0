#include "game/features/clans/logo/ClanLogo.h"

#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "framework/core/GameEngine.h"
#include "game/features/clans/ClansSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// The member that stores the colour of that slot; null for `None`.
std::string ClanLogo::*MemberOf(ClanLogo::ColorSlot slot) {
    return List<std::string ClanLogo::*>{nullptr, &ClanLogo::BannerColor, &ClanLogo::PatternColor, &ClanLogo::SymbolColor,
                                         &ClanLogo::SymbolOutlineColor}[int(slot)];
}

}

ClanLogo ClanLogo::Deserialize(std::string_view text) {
    const List<std::string> parts = Text::Split(text, '&').Select([](const std::string& part) { return Text::Trim(part); });
    if (parts.Count() < 7) return {};
    const auto row = [&](int index) { return GameEngine::GetVO<ClanLogoVO>(parts[index]); };
    return {row(0), parts[1], row(2), parts[3], parts[4], row(5), parts[6]};
}

ClanLogo ClanLogo::CreateRandomLogo() {
    using enum ClanLogoPartEnum;
    Random& random = Random::Shared();
    const List<std::string> colors = GameSettings<ClansSettings>().ClansLogoColorsList();
    ClanLogo logo{random.Pick(PartsOfKind(Banner)),  random.Pick(colors), random.Pick(PartsOfKind(Symbol)), random.Pick(colors), {},
                  random.Pick(PartsOfKind(Pattern)), random.Pick(colors)};
    const List<std::string> others = colors.Where([&](const std::string& color) { return color != logo.SymbolColor; });
    logo.SymbolOutlineColor = random.Pick(others.IsEmpty() ? colors : others);
    return logo;
}

List<Ptr<ClanLogoVO>> ClanLogo::PartsOfKind(ClanLogoPartEnum kind) {
    return GameEngine::GetVOList<ClanLogoVO>().Where([kind](const Ptr<ClanLogoVO>& row) { return row->LogoPartEnum() == kind; });
}

std::string ClanLogo::LogoString() const {
    const auto id = [](const Ptr<ClanLogoVO>& part) { return part ? part->Id : ""; };
    return Text::Join(List{id(BannerVo), BannerColor, id(SymbolVo), SymbolColor, SymbolOutlineColor, id(PatternVo), PatternColor}, "&");
}

Color ClanLogo::ColorOf(ColorSlot slot) const { return MemberOf(slot) ? Color::Parse(this->*MemberOf(slot)).WithAlpha(1) : Color(); }

ClanLogo& ClanLogo::Apply(const Ptr<ClanLogoVO>& part) {
    switch (part->LogoPartEnum()) {
    case ClanLogoPartEnum::Banner: BannerVo = part; break;
    case ClanLogoPartEnum::Symbol: SymbolVo = part; break;
    case ClanLogoPartEnum::Pattern: PatternVo = part; break;
    case ClanLogoPartEnum::None: break;
    }
    return *this;
}

ClanLogo& ClanLogo::Apply(Color color, ColorSlot slot) {
    if (MemberOf(slot)) this->*MemberOf(slot) = color.ToText();
    return *this;
}

}
