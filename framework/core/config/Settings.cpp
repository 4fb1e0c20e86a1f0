/*
 * Finds a setting by going from the configuration manager to the table of SettingVO rows and then
 * to the row, and yields null as soon as one of them is absent. Text turns that null into an
 * exception, and the typed readers convert what Text returns anew on each call. The readers ending
 * in Or ask Has first, so they do a second lookup but don't throw for a missing row.
 */
#include "framework/core/config/Settings.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/StringExtensions.h"

namespace Com::Velquor::Pelmont {

CONFIG_TABLE(Settings, SettingVO)

namespace Settings {

using StringExtensions::StringToTypeValue;

bool IsAvailable() { return GameEngine::HasService<IGameConfigManager>(); }
bool Has(std::string_view key) { return Find(key); }

const std::string* Find(std::string_view key) {
    const IGameConfigManager* config = GameEngine::FindService<IGameConfigManager>();
    const IGameConfigController* table = config ? config->FindOwner(KeyOfType<SettingVO>()) : nullptr;
    const Ptr<IValueObject>* row = table ? table->Rows().Find(key) : nullptr;
    return row ? &RowAs<SettingVO>(*row)->Value : nullptr;
}

const std::string& Text(std::string_view key) {
    const std::string* text = Find(key);
    if (!text) Throw(Format("There is no setting [{0}]", key));
    return *text;
}

int Int(std::string_view key) { return StringToTypeValue<int>(Text(key)); }
float Float(std::string_view key) { return StringToTypeValue<float>(Text(key)); }
bool Flag(std::string_view key) { return StringToTypeValue<bool>(Text(key)); }
List<std::string> Texts(std::string_view key) { return Velquor::Text::Split(Text(key), '&', Velquor::Text::Empties::Drop); }

std::string TextOr(std::string_view key, std::string_view otherwise) { return Has(key) ? Text(key) : std::string(otherwise); }
// The fallback stands in for a missing row, not for a bad text: with `otherwise` 5, a row holding
// "abc" gives 0.
int IntOr(std::string_view key, int otherwise) { return Has(key) ? Int(key) : otherwise; }
float FloatOr(std::string_view key, float otherwise) { return Has(key) ? Float(key) : otherwise; }
bool FlagOr(std::string_view key, bool otherwise) { return Has(key) ? Flag(key) : otherwise; }

}

}
