#pragma once
#include "game/Corvane.h"

#include <string>

// The customer support's pages, which open outside the game and know who is asking.
namespace Com::Velquor::Corvane::SupportLinks {

std::string GetHelpUrl(std::string_view queryType = {}, bool useVIPStatus = true);
void OpenHelp();

bool CanDeleteAccount();
void OpenDeleteAccount();

}
