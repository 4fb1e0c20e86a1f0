#pragma once
#include "engine/core/Enlisted.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// What a new level unlocks, as a text for the popup about the level. A feature that a level unlocks declares this in a file of its own:
//     const LevelNews tables([](int level) { return level == LevelOfTables() ? GameEngine::GetLocalizedString("LevelUpOpensTable") : "";
//     });
struct LevelNews : Enlisted<LevelNews> {
    using Tell = std::string (*)(int level);
    explicit LevelNews(Tell tell) : tell(tell) {}

    // The text about what this level unlocks. Empty if it unlocks nothing.
    static std::string Of(int level) {
        for (const LevelNews* one : All())
            if (std::string news = one->tell(level); !news.empty()) return news;
        return {};
    }

    Tell tell;
};

}
