/*
 * Holds the numbered ids of the slot machines and lets other code search them through the short
 * enum of the header. Both enums have the same name, but the long one lies in the namespace `All`.
 * `GameOf` looks a title up in the names that `NamesOf` returns and carries the number over from
 * one enum to the other.
 */
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

namespace All {

// The id of a slot machine is its title followed by "Slots". Add a new one at the end, with the next number. The other numbers must stay,
// as stored records contain them.
ENUM(CasinoGamesEnum, None = 0, RaidSlots = 1, SunnySpreeSlots = 2, CaravanTroveSlots = 3, SpellHallSlots = 4, KnightCrestSlots = 5,
     SavannaHuntSlots = 6, TuskRunSlots = 7, ThroneHeartSlots = 8, CorvaneJackpotsSlots = 9, SugarPawsSlots = 10, ZigguratSlots = 11,
     StripeFangSlots = 12, HarlequinDialSlots = 13, SerpentMightSlots = 14, CorvaneWheelSlots = 15, GildedBoughSlots = 16,
     ApeIdolSlots = 17, CoralStormSlots = 18, LotusNightsSlots = 19, HiddenShaftSlots = 20, LuckyPouchSlots = 21, SandOpalSlots = 22,
     QuetzalStoneSlots = 23, StoneSeekerSlots = 24, RiverIdolSlots = 25, HarlequinKingSlots = 26, NileSpellSlots = 27, EmberHawkSlots = 28,
     ReefCaptainSlots = 29, UndeadEmpressSlots = 30, OutlawJackSlots = 31, OlympusBoltSlots = 32, ValorShrineSlots = 33, IronRamSlots = 34,
     SirenCoveSlots = 35, PrismPotSlots = 36, PrizeRushSlots = 37, PixieGlowSlots = 38, ChimeraTrailSlots = 39, PalmIsleSlots = 40,
     PeakPrizeSlots = 41, NeonBayDialSlots = 42, BigTopRingSlots = 43, SwiftPotSlots = 44, SilkRoadSecretSlots = 45, MooseMaxSlots = 46,
     LassoRunDeluxeSlots = 47, LuckDialSlots = 48, MoonLampSlots = 49, SnapBlazeSlots = 50, KingTouchSlots = 51, WyrmOrbMaxSlots = 52,
     JazzCellarSlots = 53, TwinArcSlots = 54, GrandCoinSlots = 55, VelvetDivaSlots = 56, TaikoMaxSlots = 57, GlintTowerMaxSlots = 58,
     StarPurseSlots = 59, ObeliskLordsSlots = 60, MintPressSlots = 61, SkyTalonSlots = 62, BambooGroveSlots = 63, LagoonSandsSlots = 64,
     JadeKoiSlots = 65, VeldTrekSlots = 66, ScorchPepperSlots = 67, DustyTrailSlots = 68, WyrmHoardSlots = 69, MaskedRiderSlots = 70,
     SwiftPotMaxSlots = 71, MagmaQueenSlots = 72, SwiftPotMaxStackSlots = 73, EruptionIsleSlots = 74, OlympusBoltMaxSlots = 75,
     GlintTowerFourSlots = 76, SphinxRuleSlots = 77, NeonStripSlots = 78, TripleIngotSlots = 79, SparklerMaxSlots = 80,
     SleuthSpinSlots = 81, ScorchPepperMaxSlots = 82, TaikoStackSlots = 83, IslandMythSlots = 84, BrightCaratSlots = 85,
     NeonStripMaxSlots = 86, MooseBucksSlots = 87, CrimsonCountSlots = 88, CauldronCoinsSlots = 89, AmberFieldsSlots = 90,
     TripleIngotMaxSlots = 91, FrostRealmSlots = 92, AshCityMaxSlots = 93, MoonLampMaxSlots = 94, ScorchPepperStackSlots = 95,
     TwinArcMaxSlots = 96, MirrorGardenSlots = 97, JadeWyrmSlots = 98, SwiftPotDialSlots = 99, SacredBellsSlots = 100, MesaCoinsSlots = 101,
     ZanyCoinSlots = 102, EmberTripleSlots = 103, CloudPupsSlots = 104, PepperFiestaSlots = 105, ScorchPepperStackMaxSlots = 106,
     StormCofferSlots = 107, FalconDiscSlots = 108, MooseVintageSlots = 109, KittyCrownSlots = 110, EmberTripleMaxSlots = 111,
     SilkThroneSlots = 112, MooseMaxTroveSlots = 113, VeldTrekDiceSlots = 114)

}

// The argument is a value of the long enum, a different type from the parameter, so this call
// picks that enum's own overload and doesn't call itself. Names that the header's enum lacks are
// therefore found, too.
const EnumNames& NamesOf(CasinoGamesEnum) { return NamesOf(All::CasinoGamesEnum()); }

// "MoonLampMax" is searched as "MoonLampMaxSlots" and gives 94. Pass the bare title: "RaidSlots"
// would become "RaidSlotsSlots" and give None. An empty title gives None as well, since no id is
// just "Slots".
CasinoGamesEnum GameOf(std::string_view title) {
    const EnumNames::Entry* entry = NamesOf(CasinoGamesEnum()).Find(std::string(title) + "Slots");
    // The header's enum has no enumerator for a number such as 94, but its underlying type is
    // fixed as `std::int32_t`, so it can hold it.
    return CasinoGamesEnum(entry ? entry->value : 0);
}

}
