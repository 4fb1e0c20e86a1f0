#pragma once
#include "game/Corvane.h"

#include <string>

// Opens the pages of the customer support in the browser, with the player's id.
namespace Com::Velquor::Corvane::SupportLinks {

std::string GetHelpUrl(std::string_view queryType = {}, bool useVIPStatus = true);
void OpenHelp();

bool CanDeleteAccount();
void OpenDeleteAccount();

}
