#pragma once
#include "backend/slots/Spin.h"

// Hold and respin: the respin symbols stay, each other cell turns on its own, and their values are paid at the end.
namespace Com::Velquor::Server::Respins {

// The cells that hold no respin symbol: grid by grid, column by column.
List<HeldSymbol> FreePlaces(const Spin& spin);

// Gives the respin symbols of an ordinary spin their values. They are in Round::held for this reply, or until its respins end.
void Land(Spin& spin);
// Turns the free cells and counts the respin.
void Turn(Spin& spin);
// Starts the respins that the step awards, pays those that have ended, and writes the fields.
void Settle(Spin& spin);
// What every record says: the worth of the prizes at this bet.
void DescribePrizes(Spin& spin);

}
