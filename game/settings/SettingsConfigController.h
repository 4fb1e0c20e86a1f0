#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/values/TimeSpan.h"
#include "framework/core/config/BaseGameConfigController.h"
#include "game/settings/SettingKinds.h"

namespace Com::Velquor::Corvane {

struct SlotSymbolVO;

// What the few settings that depend on the player need to know. The owner of the player's stats registers it as a service.
class ISettingsPlayer : public virtual IGameService {
public:
    virtual bool IsInvitational() const = 0;
    virtual bool IsHighRoller() const = 0;
    virtual bool HasInvitationalNumber() const = 0;
    // Of the player's VIP tier; empty when there is none.
    virtual std::string VIPSupportURL() const = 0;
};

// The settings table, with one typed getter for each line of Catalogue.def. A key without a row throws at its reader.
class SettingsConfigController : public BaseGameConfigController<SettingVO> {
public:
    using TextMap = Dictionary<std::string, std::string>;

    static constexpr const char* CUSTOMER_SUPPORT_URL = "https://corvane.example/support";

#define SETTING_AT(Kind, Getter, ...) SettingKind::Kind::Result Getter() const;
#define OPTIONAL_SETTING SETTING_AT
#define SYMBOLS_SETTING(Getter, Key)                                                                                                       \
    template <class Symbol = SlotSymbolVO> const List<Ptr<Symbol>>& Getter() const {                                                       \
        return Read<typename SettingKind::ListOf<SettingKind::Row<Symbol>>::CachedAtOnce>(#Getter, #Key);                                  \
    }
#include "game/settings/Catalogue.def"

    // For code that several machines share: `Get<SettingKind::BonusPairs>(title + "HyperSpinInfoDic")`. A name is a getter's or a key.
    template <class Kind> typename Kind::Result Get(std::string_view name) const { return Read<Kind>(name, KeyOf(name)); }
    std::string GetText(std::string_view name) const { return TextAt(KeyOf(name)); }
    bool Has(std::string_view name) const { return static_cast<bool>(GetVO(KeyOf(name))); }

    // The row of `id`, "_" and the text of `suffixId`; else, with a warning, that of `id`.
    Ptr<SettingVO> GetSettingsSuffixVO(std::string_view id, std::string_view suffixId) const;
    // Answers before there is a configuration too.
    static std::string TryGetCustomerSupportURL(bool useVIPStatus = true);
    TimeSpan GiftingTimeSpanInterval() const;

    void CacheBetLevelsList() const;
    // `unlocksAtLevel` is 0 unless a higher player level would open the bet level.
    bool IsBetLevelUnlocked(int playerLevel, int betLevelIndex, std::int64_t& unlocksAtLevel) const;
    const List<std::int64_t>& BlackjackMinBetsList(bool isCIVT) const;
    // Here `unlocksAtLevel` is set for an open table too.
    bool IsBlackjackBetLevelUnlocked(int playerLevel, int betLevelIndex, std::int64_t& unlocksAtLevel) const;

    // From a symbol's id to the sound of its landing.
    const TextMap& KittyCrownLandingSoundDict() const;
    const TextMap& MoonLampMaxLandingSoundsDic() const;
    const TextMap& MooseMaxTroveLandingSoundDict() const;

    std::string KittyCrownFreeGameOutroAudioId() const { return {}; }
    std::string StormCofferMultSoundId(int index) const;
    std::string MagmaQueenGetRandomReplacementSymbolId() const;
    std::string MaskedRiderGetRandomReplacementSymbolId() const;
    // The id itself when the symbol has no double.
    std::string GetMirrorGardenDoubleSymbolsId(std::string_view symbolId) const;
    Vec2 GetEruptionIsleBlockSize(std::string_view blockType) const;
    // Reads "x&y", unless `sizeVector` is set already.
    static Vec2 GetVectorFromString(std::string_view vectorStr, Vec2 sizeVector = {});

    // These three give values of classes that belong to the machines, so their caller names the class.

    // Of JackpotTypeEnum. A piece that is not exactly the name of a value is skipped.
    template <class JackpotType> List<JackpotType> EmberTripleMaxExcludeProgressiveFromLauncherList() const {
        List<JackpotType> types;
        for (const std::string& name : StringExtensions::TrimSplit(EmberTripleMaxExcludeProgressiveFromLauncherStr(), '&')) {
            const EnumNames::Entry* entry = NamesOf(JackpotType()).Find(name);
            if (entry && entry->name == name) types.Add(static_cast<JackpotType>(entry->value));
        }
        return types;
    }

    // Of TaikoStackRespinModeInfo, made from the mode's index and its text.
    template <class ModeInfo> const List<ModeInfo>& TaikoStackRespinModeInfoArray() const {
        return Remember<List<ModeInfo>>("TaikoStackRespinModeInfoArray", SettingKind::Keep::WhenComplete, [this](List<ModeInfo>& modes) {
            for (const std::string& mode : TaikoStackRespinModesArr()) modes.Add(ModeInfo(modes.Count(), mode));
        });
    }

    // Of WyrmOrbMaxFreeGameModesVO, in the order of their table.
    template <class Mode> const List<Ptr<Mode>>& WyrmOrbMaxFreeGameModesVoList() const {
        return Remember<List<Ptr<Mode>>>("WyrmOrbMaxFreeGameModesVoList", SettingKind::Keep::AtOnce,
                                         [](List<Ptr<Mode>>& modes) { modes = GameEngine::GetVOList<Mode>(); });
    }

private:
    template <class T> struct Slot : Object {
        T value;
    };

    static std::string_view KeyOf(std::string_view name);
    const std::string& TextAt(std::string_view key) const;

    template <class Kind> typename Kind::Result Read(std::string_view getter, std::string_view key) const {
        if constexpr (requires { Kind::When; }) {
            using Value = typename Kind::Source::Value;
            if (Kind::When == SettingKind::Keep::UnlessEmpty && !caches.Contains(getter) && TextAt(key).empty()) {
                static const Value nothing;
                return nothing;
            }
            return Remember<Value>(getter, Kind::When, [&](Value& value) { Kind::Source::Fill(value, TextAt(key)); });
        } else {
            return Kind::From(TextAt(key));
        }
    }

    template <class T, class Filler> const T& Remember(std::string_view getter, SettingKind::Keep when, Filler fill) const {
        if (const Ptr<Object>* kept = caches.Find(getter)) return dynamic_cast<const Slot<T>&>(**kept).value;
        const Ptr<Slot<T>> slot = Create<Slot<T>>();
        if (when == SettingKind::Keep::AtOnce) caches.Set(getter, slot);
        fill(slot->value);
        caches.Set(getter, slot);
        return slot->value;
    }

    const TextMap& LandingSounds(const std::string& title, SettingKind::Keep when, const TextMap& soundsBySymbol) const;

    mutable Dictionary<std::string, Ptr<Object>> caches;
    mutable TimeSpan giftingInterval;
};

// The way to a setting: `GameSettings().LowCoinsPopupAssetId()`. Throws while there is no configuration.
const SettingsConfigController& GameSettings();

}
