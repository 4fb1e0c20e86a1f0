#pragma once
#include "game/data/player/PlayerShare.h"

namespace Com::Velquor::Pelmont {
class IModalPopupView;
}

namespace Com::Velquor::Corvane {

class BaseServiceCall;
class PlayerHomeView;

// What the player has won or bought, from the moment it is his until he has seen it. When the game ends in between, the lobby tells of it
// at the next start. The large wins of machines are kept without being asked for.
class UnseenWin : public PlayerShare {
public:
    static constexpr const char *Spin = "UnseenSpin", *Prize = "UnseenPrize";

    // `text` is the key of what the lobby says, with the amount as {0}. There is one of each text: a newer one takes its place.
    // One that `isDue` is told when he is next in the lobby, also without a new start.
    static void Keep(std::string_view text, std::int64_t amount, bool isDue = false);
    // Before and after a claim whose prize only its answer names. Should that never come, the next start tells what the balance has gained.
    static void Await(std::string_view text);
    static void Hear(std::string_view text, const BaseServiceCall& claim);
    static void Forget(std::string_view text);

    bool ShowIn(PlayerHomeView& lobby);

protected:
    void OnCreated() override;

private:
    static void Note(std::string_view text, const std::string& amount, bool isDue);
    void TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) override;
    void TakeSlotsReply(const SlotsReply& reply) override;

    Ref<IModalPopupView> popup;
    List<std::string> textsOfThisRun;
};

}
