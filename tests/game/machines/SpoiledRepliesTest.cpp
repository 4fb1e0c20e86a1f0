// One field of one reply is wrong, if possible in the middle of a feature. The machine must play on, or show the error popup, whose restart
// leads back into the game. No coin may be lost either way. CORVANE_SPOILS sets the number of tries for each machine; "all" spoils every
// field of every reply, which takes hours. CORVANE_FUZZ_SEED gives other tries.
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/ui/controls/Button.h"
#include "framework/ui/popups/BaseModalPopupView.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/registry/MachineDescription.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Meddler.h"

namespace Com::Velquor::Corvane {
namespace {

struct Spoiling {
    std::string path;
    JsonValue* field;
    JsonValue value;
};

List<JsonValue> WrongValuesFor(const JsonValue& value) {
    if (value.IsBool()) return {!value.AsBool()};
    if (value.IsNumber()) return {0, value.AsDouble() == 1 ? 2 : 1, -1, 1000};
    if (value.IsText()) return {"", "9@9,"};
    if (!value.IsArray() || value.Count() == 0) return {nullptr};
    JsonValue shorter = value, longer = value;
    shorter.Items().TakeLast();
    longer.Add(value[0]);
    return {JsonValue::Array(), shorter, longer};
}

// Lists all ways to spoil a value and its parts. In an array, only the first entry is spoiled.
void ListSpoilings(const std::string& path, JsonValue& value, List<Spoiling>& spoilings) {
    for (JsonValue& wrong : WrongValuesFor(value))
        if (wrong != value) spoilings.Add({path, &value, std::move(wrong)});
    if (value.IsArray() && value.Count() > 0) ListSpoilings(path + "[0]", value.Items()[0], spoilings);
    if (value.IsObject())
        for (auto& member : value.Members()) ListSpoilings(path + "." + member.key, member.value, spoilings);
}

class SpoiledRepliesTest : public MachineFixture {
protected:
    struct Try {
        std::string outcome;
        // The number of the reply that is spoiled, from 0. If the outcome has fewer replies, the last one is spoiled.
        int reply = 0;
        // If true, the client is killed after that reply, and the record with which the game resumes is spoiled instead.
        bool isOnResume = false;
        std::function<const Spoiling*(const List<Spoiling>&)> choose;
    };
    struct Ending {
        bool isSpoiled = false, wasLastReply = false, cameToPopup = false;
    };

    void SetUp() override {
        meddler.StepIn();
        MachineFixture::SetUp();
    }

    Ending PlayThrough(const Try& attempt) {
        Ending ending;
        std::string story = attempt.outcome;
        const auto spoil = [&](JsonValue& record) {
            List<Spoiling> spoilings;
            for (auto& member : record.Members()) ListSpoilings(member.key, member.value, spoilings);
            if (const Spoiling* chosen = attempt.choose(spoilings)) {
                story += Format(", reply {0}{1}: {2} = {3}", replies.Count() - 1, attempt.isOnResume ? " resumed" : "", chosen->path,
                                chosen->value.ToText());
                *chosen->field = chosen->value;
                ending.isSpoiled = true;
            }
        };
        bool isDone = false, isKillDue = false;
        meddler.spoil = [&](JsonValue& answer) {
            JsonValue* record = answer.Contains("CurrentGameSTO") ? answer.Find("CurrentGameSTO") : answer.Find("SlotData");
            if (!record) return;
            const bool isLast = !Session().round;
            if (isDone || (replies.Count() <= attempt.reply && !isLast)) return;
            if (attempt.isOnResume && !isLast && !std::exchange(isKillDue, true)) return;
            ending.wasLastReply = isLast;
            isDone = true;
            spoil(*record);
        };

        try {
            Begin(attempt.outcome);
            PlayOn([&] { return isKillDue; });
            if (isKillDue) {
                Restart();
                if (IsInLobby()) GameEngine::GetService<CorvaneGameModulesManger>()->ResumeCasinoGame();
                Await([] { return Machine() && Machine()->ActiveController(); });
                PlayOn();
            }
            // The spoiled reply may have an effect only in the next spin.
            if (!ErrorPopup()) Begin("lose"), PlayOn();
            ending.cameToPopup = bool(ErrorPopup());
            ForgetErrors();
            if (ending.cameToPopup || !IsInSync()) Recover();
            EXPECT_TRUE(IsInSync()) << story;
            EXPECT_EQ(Text::Join(Errors(), "\n"), "") << story;
        } catch (const std::exception& failure) {
            ADD_FAILURE() << story << "\n" << failure.what();
        }
        meddler.spoil = nullptr;
        return ending;
    }

    // The outcomes with a feature or an animation of their own; if there are none, all outcomes.
    List<std::string> Outcomes() const {
        const auto asked = Plan().outcomes.Where([](const Server::Outcome& each) { return each.in.empty() && each.sideBet == 0; });
        const auto features = asked.Where([](const Server::Outcome& each) { return !each.IsPlain() || !each.steps[0].own.IsNull(); });
        return (features.IsEmpty() ? asked : features).Select([](const Server::Outcome& each) { return each.name; });
    }

    static Try Spoiled(std::string outcome, int reply, bool isOnResume, std::string path, JsonValue value) {
        return {std::move(outcome), reply, isOnResume, [=, chosen = Spoiling()](const List<Spoiling>& all) mutable {
                    chosen = {path, all.Find([&](const Spoiling& each) { return each.path == path; }).field, value};
                    return chosen.field ? &chosen : nullptr;
                }};
    }

private:
    static bool IsInLobby() { return GameEngine::GetService<CorvaneGameModulesManger>()->IsInLobby(); }

    // The popup for an error, whose first button restarts the game; empty if none is open.
    static Ref<SceneObject> ErrorPopup() {
        const auto popup = Scene::Root().GetInChildren<BaseModalPopupView>();
        const auto title = popup ? popup->OwnerSceneObject().Find("window/title") : nullptr;
        for (const char* key :
             {"GlobalErrorPopupTitle", "ConnectionErrorTitle", "MultipleDeviceDetectedTitle", "CasinoLoadFailedPopupTitle"})
            if (title && title->Get<Label>()->Text() == GameEngine::GetLocalizedString(key)) return &popup->OwnerSceneObject();
        return {};
    }

    void Await(const std::function<bool()>& holds) {
        if (!StepUntil([&] { return holds() || ErrorPopup(); }, 30)) Throw("Neither the game nor a popup has come");
    }

    void Begin(const std::string& outcome) {
        replies.Clear();
        LiveSession().seed = 1;
        LiveSession().asked.Clear();
        for (int option = 0; option < Plan().buy.Count(); ++option)
            if (outcome == Server::MachinePlan::BuyOutcome(option)) return Buy(option);
        Ask(outcome);
    }

    // Plays as a player who spins whenever he can, until no feature is open.
    void PlayOn(const std::function<bool()>& isOver = [] { return false; }) {
        for (int beat = 0; !isOver(); ++beat) {
            const auto machine = Machine();
            if (beat % 4 == 0 && ErrorPopup()) return;
            if (beat > 5 * Patience) Throw(Format("The machine waits for \"{0}\"", machine ? machine->WaitsFor() : "its screen"));
            const bool isIdle = machine && machine->IsReadyToSpin() && machine->SpinButton()->Interactable();
            if (isIdle && machine->IsAtRest() && !replies.IsEmpty() && !IsFeatureOpen()) return;
            if (machine && (isIdle || machine->IsShowingWinnings()) && IsFeatureOpen() == !replies.IsEmpty())
                TryTap(*machine->SpinButton());
            if (machine && !machine->IsSpinning() && !ErrorPopup()) PressSomething();
            else if (machine && machine->IsHeld() && !ErrorPopup()) PressSomething();
            for (int frame = 0; frame < 6 && !isOver(); ++frame) Step();
        }
    }

    // Presses the button of the error popup, which restarts the game, and goes back to the machine. If only the client's balance is wrong,
    // the popup comes when the player leaves the machine.
    void Recover() {
        if (!ErrorPopup()) GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome();
        Await([] { return false; });
        const auto run = Stats();
        StepSeconds(1);
        Tap("window/primaryButton");
        if (!StepUntil([&] { return !run; }, 2)) Throw("The popup did not restart the game");
        ForgetErrors();
        AwaitStart();
        EXPECT_TRUE(IsInSync()) << "after the restart";
        if (!Session().round) Play("enter " + Plan().title + "\n wait machine");
        else if (IsInLobby()) Play("resume");
        // The machine may open with a choice that the player has to make. This takes a moment to appear.
        StepSeconds(1);
        PlayOn();
    }

    Meddler meddler{backend};
};

struct SpoiledRepliesOfEachMachine : SpoiledRepliesTest, testing::WithParamInterface<std::string> {
    void TryAll(const std::string& outcome, bool isOnResume) {
        for (int reply = 0, spoiling = 0; !HasFailure();) {
            const auto next = [&](const List<Spoiling>& all) { return all.HasIndex(spoiling) ? &all[spoiling] : nullptr; };
            const Ending ending = PlayThrough({outcome, reply, isOnResume, next});
            if (ending.isSpoiled) ++spoiling;
            else if (ending.wasLastReply) return;
            else ++reply, spoiling = 0;
        }
    }
};

TEST_P(SpoiledRepliesOfEachMachine, NeverHangIt) {
    const auto variable = [](const char* name, const char* otherwise) { return std::string(std::getenv(name) ?: otherwise); };
    const std::string tries = variable("CORVANE_SPOILS", "4");
    Enter(GetParam());
    if (tries == "all") {
        for (const std::string& outcome : Outcomes())
            for (const bool isOnResume : {false, true}) TryAll(outcome, isOnResume);
        return;
    }

    Random chance(std::hash<std::string>()(GetParam() + variable("CORVANE_FUZZ_SEED", "")));
    // A field with its default value seldom matters to the machine, so this prefers others.
    const auto pick = [&](const List<Spoiling>& all) {
        const Spoiling* chosen = &all[chance.Index(all.Count())];
        for (int again = 0; again < 3 && (*chosen->field == 0 || *chosen->field == "" || chosen->field->IsNull()); ++again)
            chosen = &all[chance.Index(all.Count())];
        return chosen;
    };
    for (int i = 0; i < Parse::Long(tries).value() && !HasFailure(); ++i)
        EXPECT_TRUE(PlayThrough({chance.Pick(Outcomes()), chance.Index(4), i % 4 == 3, pick}).isSpoiled);
}

std::vector<std::string> TitlesToSpoil() {
    std::vector<std::string> titles;
    for (const MachineDescription& machine : MachineDescription::All()) titles.emplace_back(MachineDescription::TitleOf(machine.game));
    return titles;
}

INSTANTIATE_TEST_SUITE_P(, SpoiledRepliesOfEachMachine, testing::ValuesIn(TitlesToSpoil()), [](const auto& test) { return test.param; });

TEST_F(SpoiledRepliesTest, RespinsThatEndTooEarlyHangNothing) {
    Enter("MaskedRider");
    PlayThrough(Spoiled("noNewCoin", 1, false, "NumberOfRespins", 0));
    // Here the respins are won in a free game. The spoiled reply says that no respin is left, so the client takes the next respin for a
    // spin of the base game. It must not hang.
    PlayThrough(Spoiled("respinsOnLastSpin", 3, false, "NumberOfRespins", 0));
}

TEST_F(SpoiledRepliesTest, FreeSpinsOfAMachineWithoutAFreeGameAreNone) {
    Enter("SacredBells");
    EXPECT_FALSE(PlayThrough(Spoiled("plainRespins", 0, false, "NumberOfFreeSpins", 1)).cameToPopup);
}

TEST_F(SpoiledRepliesTest, ResumedRespinsSurviveCellsThatTheyNeverHeld) {
    Enter("MaskedRider");
    EXPECT_TRUE(PlayThrough(Spoiled("noNewCoin", 1, true, "CurrentRespinSymbols", "9@9,")).isSpoiled);
}

}
}
