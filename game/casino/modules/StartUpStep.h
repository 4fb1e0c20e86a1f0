#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/GameEngine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The features' places in the start-up, in their order. A service may count on those before it.
// clang-format off
enum class StartUp {
    // Configuration and player are there, assets are not.
    GameSocket, ChatSocket, Raids,
    // The manifest is synced.
    Store,
    // Bundles are loaded and audio exists. A feature that nobody counts on needs no place of its own: it takes OtherServices.
    SocialLogin, PlatformLogin, Progressives, VIP, MysteryProgressives, Battles, Triggers, Scratchers, Quests, CasinoGames, DeepLinks,
    Tournaments, ClanTournaments, MiniTournaments, Raffle, EmailSubscription, Bingo, TimedBonus, DailyRewards, Loyalty, Leaderboards,
    SpeechRecognition, Clans, Inbox, Invitational, Doobers, RateUs, Haptics, Holiday, GiftBox, HostChat, Collections, GamePass, Journey,
    Puzzle, ChainSales, OtherServices,
    // All services exist.
    StartQuests, ConnectGameSocket, ConnectRaids,
    // Lazy loading has begun.
    PushNotifications
};
// clang-format on

// A feature's share of the start-up, as a static object in its own file:
//     const StartUpStep startUp(StartUp::Inbox, RegisterNew<InboxManager, IInbox>);
class StartUpStep : public Enlisted<StartUpStep> {
public:
    StartUpStep(StartUp place, void (*run)()) : place(place), run(run) {}

    static void Run(StartUp first, StartUp last);

private:
    StartUp place;
    void (*run)();
};

// Makes a service, and registers it under its class and under each of `Contracts`.
template <class Service, class... Contracts> void RegisterNew() {
    const Ptr<Service> service = Create<Service>();
    GameEngine::RegisterService<Service>(service);
    (GameEngine::RegisterService<Contracts>(service), ...);
}

}
