#pragma once
#include "game/Corvane.h"

#include <string>

namespace Com::Velquor::Corvane {

// Sends the player to the customer support when something has gone wrong. Its pages open in the browser, and know who is asking.
class CRMManager {
public:
    static void ContactSupportWithOptionalErrorCode(std::string_view errorCode = {});
    static void ContactSupportForPurchaseError(std::string_view transactionId);
    // Escaped for an address. It also works before the start-up has a player.
    static std::string GetPlayerIdForCustomerSupport();
};

}
