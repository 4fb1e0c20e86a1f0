#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor::Pelmont {

// Which terms of service the player has yet to accept.
struct TermsConfig {
    std::string LatestVersion, AcceptedVersion;
    std::string LatestVersionURL; // of their plain text
    bool FirstTC = false;         // no version was ever accepted
    bool IsApplicable = false;    // they must be shown

    FIELDS(TermsConfig, void, LatestVersion, AcceptedVersion, LatestVersionURL, FirstTC, IsApplicable)
};

}
