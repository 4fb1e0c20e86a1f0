#pragma once
#include "engine/core/Enlisted.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// What a level opens, as its popup says it. A feature that opens with a level declares this in a file of its own:
//     const LevelNews tables([](int level) { return level == LevelOfTables() ? GameEngine::GetLocalizedString("LevelUpOpensTable") : "";
//     });
struct LevelNews : Enlisted<LevelNews> {
    using Tell = std::string (*)(int level);
    explicit LevelNews(Tell tell) : tell(tell) {}

    // Empty for a level that opens nothing.
    static std::string Of(int level) {
        for (const LevelNews* one : All())
            if (std::string news = one->tell(level); !news.empty()) return news;
        return {};
    }

    Tell tell;
};

}
