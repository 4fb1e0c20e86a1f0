#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Corvane {

// A mode of the free game. The text in the settings has its rows, columns, windows and spins: "3~5~4~8" is four windows of three rows and
// five columns, and eight spins.
struct TaikoStackRespinModeInfo {
    TaikoStackRespinModeInfo(int index, const std::string& text) : modeIndex(index) {
        const List<std::string> numbers = Text::Split(text, '~', Text::Empties::Drop);
        int at = 0;
        for (int* number : {&numOfRows, &numOfColumns, &numOfMachines, &numOfFreeSpins}) *number = Parse::Int(numbers[at++]).value();
    }

    int modeIndex;
    int numOfRows = 0, numOfColumns = 0, numOfMachines = 0, numOfFreeSpins = 0;
};

}
