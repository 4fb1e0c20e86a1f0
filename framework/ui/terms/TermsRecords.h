#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor::Pelmont {

// Which terms of service the player has yet to accept.
struct TermsConfig {
    std::string LatestVersion, AcceptedVersion;
    std::string LatestVersionURL; // the address of the terms as plain text
    bool FirstTC = false;         // whether the player has never accepted any version
    bool IsApplicable = false;    // whether the terms must be shown to him

    FIELDS(TermsConfig, void, LatestVersion, AcceptedVersion, LatestVersionURL, FirstTC, IsApplicable)
};

}
