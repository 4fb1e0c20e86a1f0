#pragma once
#include "game/Corvane.h"

#include <string>

namespace Com::Velquor::Corvane {

// Opens the pages of the customer support in the browser, with the player's id.
class CRMManager {
public:
    static void ContactSupportWithOptionalErrorCode(std::string_view errorCode = {});
    static void ContactSupportForPurchaseError(std::string_view transactionId);
    // The player's id, escaped for a web address. Also works before the player is loaded.
    static std::string GetPlayerIdForCustomerSupport();
};

}
