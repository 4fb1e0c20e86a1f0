#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/GameEngine.h"
#include "game/Corvane.h"

#include <array>

namespace Com::Velquor::Corvane {

enum class ApplicationMoment { Pause, Resume, Reconnect, Quit, ShutDown };

// The base of all `ApplicationHooks`. With it, CorvaneEngine calls the hooks of all services without knowing their classes. A service uses
// only `ApplicationHooks` itself.
class BaseApplicationHooks : public Enlisted<BaseApplicationHooks> {
public:
    static void RunAll(ApplicationMoment moment) {
        for (const BaseApplicationHooks* hooks : All()) Guarded([&] { hooks->Run(moment); });
    }
    static bool IsReloadBlocked() {
        // doesn't stop at the first hook that blocks, as each of them logs its reason
        return All().Count([](const BaseApplicationHooks* hooks) { return hooks->BlocksReload(); }) > 0;
    }

protected:
    ~BaseApplicationHooks() = default;

private:
    virtual void Run(ApplicationMoment moment) const = 0;
    virtual bool BlocksReload() const = 0;
};

// What a service does when the app pauses, resumes or ends. Declare it as a static object in the service's own file. The hooks only run
// while the service is registered.
//     const ApplicationHooks<ChatManager> hooks({.pause = [](ChatManager& chat) { chat.Disconnect(); }});
template <class Service> class ApplicationHooks final : BaseApplicationHooks {
public:
    struct Hooks {
        // Called after the player's state was saved, and before the event about the pause.
        void (*pause)(Service&) = nullptr;
        // `resume` is called when the player returns to the app, unless the game restarts then. Sockets connect again in `reconnect`, which
        // is called a second later.
        void (*resume)(Service&) = nullptr;
        void (*reconnect)(Service&) = nullptr;
        // Called before the player's state is saved for the last time.
        void (*quit)(Service&) = nullptr;
        // Called when CorvaneEngine is destroyed, also for a restart of the game. Listeners and routines no longer exist, but assets do.
        void (*shutDown)(Service&) = nullptr;
        // Whether something would be lost if the game restarted after a long pause.
        bool (*blocksReload)(Service&) = nullptr;
    };

    explicit ApplicationHooks(const Hooks& hooks) : hooks(hooks) {}

private:
    void Run(ApplicationMoment moment) const override {
        const auto hook = std::array{hooks.pause, hooks.resume, hooks.reconnect, hooks.quit, hooks.shutDown}[std::size_t(moment)];
        if (Service* service = GameEngine::FindService<Service>(); service && hook) hook(*service);
    }
    bool BlocksReload() const override {
        Service* service = GameEngine::FindService<Service>();
        return service && hooks.blocksReload && hooks.blocksReload(*service);
    }

    Hooks hooks;
};

}
