#pragma once
#include "engine/core/values/TimeSpan.h"
#include "framework/core/config/BaseGameConfigController.h"
#include "game/settings/SettingKinds.h"

namespace Com::Velquor::Corvane {

// What the settings need to know about the player, as a few of them depend on him.
class ISettingsPlayer : public virtual IGameService {
public:
    virtual bool IsInvitational() const = 0;
    virtual bool IsHighRoller() const = 0;
    virtual bool HasInvitationalNumber() const = 0;
    // The support page of the player's VIP tier; empty if it has none.
    virtual std::string VIPSupportURL() const = 0;
};

class SettingsConfigController;

// Has a function for each setting in Catalogue.def, which reads its value from the settings table. It throws if the table lacks the
// setting. Machines and features have their own settings in their own folders: see OwnSettings.h.
class SettingsReader {
public:
    using TextMap = Dictionary<std::string, std::string>;

    SettingsReader(const SettingsConfigController& table) : table(&table) {}

#define SETTING_AT(Kind, Getter, ...) SettingKind::Kind::Result Getter() const;
#define OPTIONAL_SETTING SETTING_AT
#include "game/settings/Catalogue.def"

    // Reads a setting by name, for code that several machines share: `Get<SettingKind::BonusPairs>(title + "HyperSpinInfoDic")`. `name` is
    // the setting's key in the table, or the name of the function that reads this setting.
    template <class Kind> typename Kind::Result Get(std::string_view name) const { return Read<Kind>(name, KeyOf(name)); }
    std::string GetText(std::string_view name) const { return TextAt(KeyOf(name)); }
    bool Has(std::string_view name) const;

protected:
    const std::string& TextAt(std::string_view key) const;

    template <class Kind> typename Kind::Result Read(std::string_view getter, std::string_view key) const {
        if constexpr (requires { Kind::When; }) {
            using Value = typename Kind::Source::Value;
            if (Kind::When == SettingKind::Keep::UnlessEmpty && !Caches().Contains(getter) && TextAt(key).empty()) {
                static const Value nothing;
                return nothing;
            }
            return Remember<Value>(getter, Kind::When, [&](Value& value) { Kind::Source::Fill(value, TextAt(key)); });
        } else {
            return Kind::From(TextAt(key));
        }
    }

    template <class T, class Filler> const T& Remember(std::string_view getter, SettingKind::Keep when, Filler fill) const {
        Dictionary<std::string, Ptr<Object>>& caches = Caches();
        if (const Ptr<Object>* kept = caches.Find(getter)) return dynamic_cast<const Slot<T>&>(**kept).value;
        const Ptr<Slot<T>> slot = Create<Slot<T>>();
        if (when == SettingKind::Keep::AtOnce) caches.Set(getter, slot);
        fill(slot->value);
        caches.Set(getter, slot);
        return slot->value;
    }

private:
    template <class T> struct Slot : Object {
        T value;
    };

    static std::string_view KeyOf(std::string_view name);
    Dictionary<std::string, Ptr<Object>>& Caches() const;

    const SettingsConfigController* table;
};

class SettingsConfigController : public BaseGameConfigController<SettingVO>, public SettingsReader {
public:
    static constexpr const char* CUSTOMER_SUPPORT_URL = "https://corvane.example/support";

    SettingsConfigController() : SettingsReader(*this) {}

    // The setting whose key is `id`, "_" and the value of the setting `suffixId`. If it is missing, logs a warning and returns the setting
    // `id`.
    Ptr<SettingVO> GetSettingsSuffixVO(std::string_view id, std::string_view suffixId) const;
    // The address of the customer support for this player. This function also works before the configuration is loaded.
    static std::string TryGetCustomerSupportURL(bool useVIPStatus = true);
    TimeSpan GiftingTimeSpanInterval() const;

    void CacheBetLevelsList() const;
    // Whether the player's level allows this bet. `unlocksAtLevel` receives the level that will unlock it, or 0 if none will or it is
    // already unlocked.
    bool IsBetLevelUnlocked(int playerLevel, int betLevelIndex, std::int64_t& unlocksAtLevel) const;
    const List<std::int64_t>& BlackjackMinBetsList(bool isCIVT) const;
    // Whether the player may play at the table with this index. `unlocksAtLevel` receives the level that the table needs, in any case.
    bool IsBlackjackBetLevelUnlocked(int playerLevel, int betLevelIndex, std::int64_t& unlocksAtLevel) const;

private:
    friend SettingsReader;

    mutable Dictionary<std::string, Ptr<Object>> caches;
    mutable TimeSpan giftingInterval;
};

// All settings: `GameSettings().LowCoinsPopupAssetId()`. Throws if no configuration is loaded.
const SettingsConfigController& GameSettings();

}
