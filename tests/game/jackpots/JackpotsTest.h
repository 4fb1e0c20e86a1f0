#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/casino/jackpots/ProgressivesState.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

// A player at machines whose jackpots grow only when the test says so.
class JackpotsTest : public MachineFixture {
public:
    static PoolRow Row(std::string_view id) { return GameEngine::GetVO<SlotsProgressivesDataVO>(id); }
    static std::int64_t Tweened(std::string_view id) { return ProgressivesManager::Get()->GetProgressiveTweenedValue(Row(id)); }
    static Ref<CompetitiveSocketManager> Socket() { return GameEngine::GetService<CompetitiveSocketManager>(); }

    static std::int64_t NumberOf(std::string_view path) { return Parse::Long(Text::Replace(TextOf(path), ",", "")).value(); }

    // Handles a message as if it had come over the socket.
    static void Receive(std::string_view message) { Socket()->OnWebSocketEngineReceiveMessage(std::string(message)); }
    static void SetOwnPool(const char* rowId, std::int64_t amount) {
        ProgressivesState::Get()->UpdateProgressivesValues(
            {Create<ProgressivesDataTO>(ProgressivesDataTO{List<std::string>{rowId}, {amount}})});
    }
};

}
