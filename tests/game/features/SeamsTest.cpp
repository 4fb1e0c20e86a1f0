#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/economy/UnlimitedStorage.h"
#include "framework/core/modules/BaseGameModule.h"
#include "game/ApplicationHooks.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "tests/game/lobby/LobbyScreenTest.h"

// A feature that exists only here, a duck pond, joins the game without a change in any other file.
namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;

List<std::string> pondLog;

struct PondSlice {
    int Ducks = 0;

    FIELDS(PondSlice, void, Ducks)
};

struct PondState : FeatureState, UnlimitedStorage {
    PondState() : FeatureState(Place{110}) {}

    static void Note(std::string_view what, const OtherMembers& slices) {
        pondLog.Add(Format("{0} {1}", what, slices.As<PondSlice>()->Ducks));
    }
    void TakePayload(const FetchPlayerServiceResponse& reply) override { Note("payload", reply.Slices); }
    void TakeBatchReply(const BaseBatchResponse& reply) override { Note("batch", reply.Slices); }
    void TakeSlotsReply(const SlotsReply& reply) override { Note(reply.kind == SlotsReply::Spin ? "spin" : "opening", reply.Slices); }

    List<std::string> SupportedItems() const override { return {"VIPPoints", "Crumbs"}; }
    std::int64_t CurrentStoredAmount(std::string_view itemId) const override { return items.Get(itemId); }
    void AddToStorage(const std::string& itemId, std::int64_t amount) override { items.Ensure(itemId) += amount; }

    Dictionary<std::string, std::int64_t> items;
};

struct DryPondState : FeatureState {
    void TakePayload(const FetchPlayerServiceResponse&) override {
        pondLog.Add("dry");
        Throw("the pond is dry");
    }
};

struct PondManager : Object, virtual IGameService {
    void Destroy() override {}
    bool isFeeding = false;
};

struct PondView : Component, IScreenGuest {
    void Suspend() override { pondLog.Add("suspend"); }
    void Resume() override { pondLog.Add("resume"); }
    void ToggleCriticalContent(bool isOn) override { mayLeave = isOn; }
    bool ShowSpinResult(const Delegate<void()>& done) override { return bool(onShown = done); }

    bool mayLeave = true;
    Delegate<void()> onShown;

    FIELDS(PondView, Component)
};

struct SeamsTest : LobbyScreenTest {
    SeamsTest() { pondLog.Clear(); }
    ~SeamsTest() override { Kill(); }

    template <class State> static void AddState() { GameEngine::GetService<PlayerStateManager>()->RegisterStateContoller(Create<State>()); }

    static Ref<PondView> AddPond(ScreenGuests& guests, const Ref<SceneObject>& parent) {
        const Ref<SceneObject> pond = SceneObject::Create("pond", parent);
        return guests.Adopt(pond->Add<PondView>());
    }
};

TEST_F(SeamsTest, AFeatureStateGetsItsSliceOfEveryReplyAfterOneThatFails) {
    const Server::PlayerPayloadHook payload([](Server::Call&, FetchPlayerServiceResponse& reply) { reply.Slices.Add(PondSlice{1}); });
    const Server::BatchReplyHook batch([](Server::Call&, BaseBatchResponse& reply) { reply.Slices.Add(PondSlice{2}); });
    const Server::SpinHook spin({.answer = [](Server::Call&, const Server::Spin&, JsonValue& reply) { reply.Set("Ducks", 3); }});
    Start();
    AddState<PondState>();
    AddState<DryPondState>();
    Stats()->RequestFetchStateIfInLobby();
    StepSeconds(1);
    EXPECT_THAT(pondLog, ElementsAre("dry", "payload 1", "batch 2"));
    ExpectError("the pond is dry", 1);

    Play("enter ScorchPepper \n wait idle \n tap spinButton \n wait 1s \n wait idle");
    EXPECT_THAT(pondLog, testing::IsSupersetOf({"opening 0", "spin 3"}));
}

TEST_F(SeamsTest, HeGetsInThoughNoFeatureIsToldOfHim) {
    const Server::PlayerPayloadHook silence([](Server::Call&, FetchPlayerServiceResponse& reply) { reply.Slices = {}; });
    for (int start = 0; start < 2; ++start) {
        Start();
        Play("enter ScorchPepper \n wait idle \n tap spinButton \n wait 1s \n wait idle");
        EXPECT_TRUE(IsInSync());
        Kill();
    }
}

TEST_F(SeamsTest, AFeatureStateTakesOverTheItemsThatWereOnlyAccepted) {
    Start();
    AddState<PondState>();
    const auto storages = GameEngine::GetService<IStorageManager>();
    for (const char* id : {"VIPPoints", "Crumbs"}) {
        EXPECT_TRUE(storages->Store(Create<BaseStorageItem>(id, 5)) && storages->Store(Create<BaseStorageItem>(id, -2)));
        EXPECT_EQ(storages->GetStoredAmount(id), 3) << id;
    }
}

TEST_F(SeamsTest, StartUpStepsRunInTheOrderOfTheirPlaces) {
    const StartUpStep last(StartUp::PushNotifications, [] { pondLog.Add("last"); });
    const StartUpStep other(StartUp::OtherServices, [] { pondLog.Add(GameEngine::HasService<PondManager>() ? "finds it" : "too early"); });
    const StartUpStep pond(StartUp::Bingo, RegisterNew<PondManager>);
    const StartUpStep first(StartUp::GameSocket, [] { pondLog.Add(Stats()->IsNewPlayer() ? "too early" : "first"); });
    Start();
    EXPECT_THAT(pondLog, ElementsAre("first", "finds it", "last"));
}

TEST_F(SeamsTest, AServiceHearsOfPauseAndResumeAndCanKeepTheGameFromReloading) {
    const ApplicationHooks<PondManager> hooks({.pause = [](auto&) { pondLog.Add("pause"); },
                                               .resume = [](auto&) { pondLog.Add("resume"); },
                                               .reconnect = [](auto&) { pondLog.Add("reconnect"); },
                                               .shutDown = [](auto&) { pondLog.Add("shut down"); },
                                               .blocksReload = [](PondManager& pond) { return pond.isFeeding; }});
    const auto leaveFor = [](int hours) {
        PutAwayFor(TimeSpan::FromHours(hours));
        StepSeconds(1.5);
        return std::exchange(pondLog, {});
    };
    Start();
    EXPECT_TRUE(leaveFor(0).IsEmpty()) << "without the service";

    RegisterNew<PondManager>();
    GameEngine::GetService<PondManager>()->isFeeding = true;
    EXPECT_THAT(leaveFor(24), ElementsAre("pause", "resume", "reconnect"));
    GameEngine::GetService<PondManager>()->isFeeding = false;
    EXPECT_THAT(leaveFor(24), ElementsAre("pause", "shut down"));
}

TEST_F(SeamsTest, AGameWithAModuleOfItsOwnIsEnteredAndLeft) {
    struct PondModule : BaseGameModule {
        PondModule() : BaseGameModule("PondModule") {}
        void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override {
            SetTransitionCallbacks(onSuccess, onFailure);
            OnModuleTransitionSuccess();
        }
    };
    const GameModuleFeature pond([]() -> Ptr<IGameModule> { return Create<PondModule>(); });
    Start();
    const auto modules = GameEngine::GetService<CorvaneGameModulesManger>();
    modules->LoadGameModule("PondModule", CasinoGameFamilyEnum::Blackjack);
    StepSeconds(3);
    EXPECT_EQ(modules->CurrentModuleName(), "PondModule");
    modules->LoadPlayerHome();
    StepSeconds(3);
    EXPECT_TRUE(IsUsable());
}

TEST_F(SeamsTest, GuestsOfTheLobbyAndItsBarsRestWhileAGameCoversThem) {
    const GuestOf<HomeBottomBarView> broken([](HomeBottomBarView&) { Throw("no room for a pond"); });
    const GuestOf<HomeBottomBarView> button([](HomeBottomBarView& bar) {
        bar.Guests().Add<Component>("lobbyEventButton", bar.Events())->OwnerSceneObject().SetName("pondButton");
        AddPond(bar.Guests(), bar.LeftWing());
    });
    const GuestOf<PlayerHomeView> lobby([](PlayerHomeView& home) { AddPond(home.Guests(), &home.OwnerSceneObject()); });
    const GuestOf<PlayerTopBarView> top([](PlayerTopBarView& bar) { pondLog.Add(bar.Options().isAtMachine ? "machine's bar" : "bar"); });
    Start();
    ExpectError("no room for a pond", 1);
    Play("enter ScorchPepper \n wait idle \n tap homeButton \n wait for settingsButton \n wait 3s");
    EXPECT_THAT(pondLog, ElementsAre("bar", "suspend", "suspend", "machine's bar", "resume", "resume", "bar"));
}

TEST_F(SeamsTest, AGuestOfAMachineIsLockedWhileItPlaysAndCanHoldItsResult) {
    static Ref<PondView> pond;
    const GuestOf<BaseSlotsHomeView> guest([](BaseSlotsHomeView& screen) { pond = AddPond(screen.Guests(), screen.GuestLayer()); });
    Start();
    Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait 200ms");
    EXPECT_FALSE(pond->mayLeave);
    ASSERT_TRUE(StepUntil([] { return bool(pond->onShown); }, 20));
    StepSeconds(3);
    const auto machine = pond->OwnerSceneObject().GetInParent<BaseSlotsHomeView>()->SlotMachineView();
    EXPECT_FALSE(machine->IsAtRest());
    std::exchange(pond->onShown, {})();
    Play("wait idle");
    EXPECT_TRUE(pond->mayLeave);
}

}
}
