#pragma once
#include "framework/core/localization/BaseLocalizationManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The game's texts, and the random names for new players.
class LocalizationManager : public BaseLocalizationManager {
public:
    std::string LocalizationFileCDNPath(const std::string& version) const override;

    // Makes up a name for a player: two words, one from each of two lists. Empty if a list is empty.
    std::string GetRandomizedCallSign() const;
    bool IsRandomCallSign(std::string_view callSign) const;

protected:
    bool UsesStoredDocument() const override;
    Ptr<ILocalizationSerializer> SerializeLocalizationJSON(std::string_view json) const override;
    void PostInitProcessing() override;

private:
    List<std::string> TextsOf(std::string_view sheetName) const;
};

}
