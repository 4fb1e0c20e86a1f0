#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/GameEngine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The steps of the game's start, in their order. What a step starts may use the services of earlier steps.
// clang-format off
enum class StartUp {
    // From here on, the configuration and the player are loaded, but no assets.
    GameSocket, ChatSocket, Raids,
    // From here on, the manifest, which lists all assets, is up to date.
    Store,
    // From here on, the bundles are loaded and audio exists. Use `OtherServices` for a service that no other service needs.
    SocialLogin, PlatformLogin, Progressives, VIP, MysteryProgressives, Battles, Triggers, Scratchers, Quests, CasinoGames, DeepLinks,
    Tournaments, ClanTournaments, MiniTournaments, Raffle, EmailSubscription, Bingo, TimedBonus, DailyRewards, Loyalty, Leaderboards,
    SpeechRecognition, Clans, Inbox, Invitational, Doobers, RateUs, Haptics, Holiday, GiftBox, HostChat, Collections, GamePass, Journey,
    Puzzle, ChainSales, OtherServices,
    // From here on, all services exist.
    StartQuests, ConnectGameSocket, ConnectRaids,
    // From here on, the bundles that the game doesn't need at its start are loading in the background.
    PushNotifications
};
// clang-format on

// What a feature does in the start-up. It declares this as a static object in its own file:
//     const StartUpStep startUp(StartUp::Inbox, RegisterNew<InboxManager, IInbox>);
class StartUpStep : public Enlisted<StartUpStep> {
public:
    StartUpStep(StartUp place, void (*run)()) : place(place), run(run) {}

    static void Run(StartUp first, StartUp last);

private:
    StartUp place;
    void (*run)();
};

// Makes a service, and registers it under its own class and under each of `Contracts`.
template <class Service, class... Contracts> void RegisterNew() {
    const Ptr<Service> service = Create<Service>();
    GameEngine::RegisterService<Service>(service);
    (GameEngine::RegisterService<Contracts>(service), ...);
}

}
