#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/JadeWyrm/JadeWyrmSettings.h"
#include "game/machines/cash/buckets/BucketMachineView.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::JadeWyrm {

using JadeWyrmSlotDataSTO = BucketSlotDataSTO;
MACHINE(JadeWyrm, BucketBaseLogic, BucketFreeLogic)

// The scroll over a reel. In the free game the reel wins it by filling up with pearls. At the end the scroll unrolls down the reel, prize
// by prize, and pays the prize at which it stops.
class JadeWyrmScroll : public Component {
public:
    // Shows how many pearls the reel still needs to win this scroll. Returns true if the last one has just landed.
    bool ShowMissing(int pearls) {
        const bool wasWon = animator->GetBool("IsWon");
        animator->SetBool("IsNear", pearls == 1);
        animator->SetBool("IsWon", pearls == 0);
        return pearls == 0 && !wasWon;
    }

    void RollUp() {
        unrolling.Kill();
        sheet->SetSizeDelta({sheet->SizeDelta().x, 0});
        for (const auto& text : passedTexts) text->SetText("");
        for (const char* state : {"IsNear", "IsWon", "IsDark", "Reveal", "IsRead"}) animator->SetBool(state, false);
    }

    // Darkens the reel and shows the `prizes` that its scroll may hold. If the reel hasn't won the scroll, `prizes` is empty and the scroll
    // stays closed.
    void BreakSeal(const List<std::string>& prizes) {
        for (int i = 0; i < aheadTexts.Count(); ++i) aheadTexts[i]->SetText(prizes.At(i));
        animator->SetBool("IsDark", true);
        animator->SetBool("Reveal", !prizes.IsEmpty());
    }

    // Unrolls the scroll to its next prize. The earlier ones stay visible above.
    void UnrollTo(int step, const std::string& prize) {
        if (step > 0 && passedTexts.HasIndex(step - 1)) passedTexts[step - 1]->SetText(prizeText->Text());
        prizeText->SetText(prize);
        animator->SetTrigger("Unroll");
        const float length = FirstLength + StepLength * float(std::min(step, Steps - 1));
        unrolling = Tween::Size(sheet, {sheet->SizeDelta().x, length}, UnrollSeconds).Ease(Ease::OutBack);
    }

    void Tremble() { animator->SetTrigger("Tremble"); }
    // Shows that the scroll unrolls no further, so that the player gets the prize at which it has stopped.
    void End(bool isGreatest) {
        animator->SetBool("IsRead", true);
        if (isGreatest) animator->SetTrigger("Greatest");
    }

    static constexpr int Steps = 6; // in how many steps the scroll becomes as long as the reel
    static constexpr float UnrollSeconds = 0.3f;

private:
    static constexpr float FirstLength = 146, StepLength = 111;

    Tween unrolling;

    Ref<Animator> animator;
    Ref<SceneObject> sheet;
    Ref<Label> prizeText;
    List<Ref<Label>> passedTexts, aheadTexts;

    FIELDS(JadeWyrmScroll, Component, animator, sheet, prizeText, passedTexts, aheadTexts)
};

// The view of this machine. In the free game, a reel that is full of pearls wins the scroll above it. At the end the pearls fall into
// purses, a dragon burns the scrolls' seals, and all scrolls unroll together, the one with the greatest prize longest.
class JadeWyrmMachineView : public BucketMachineView {
public:
    bool IsValidComponent() override { return mysteryRewardAnimators.Count() == Buckets && Base::IsValidComponent(); }
    void RollScrolls() {
        for (int col = 0; col < Buckets; ++col) HideReward(col);
    }

    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        for (int col = 0; mode == MachineMode::Free && col < Buckets; ++col) ShowMissing(col);
    }

    void OnReelStopped(Ref<BaseReelView> reel) override {
        if (IsInFreeGame()) hasWonScroll |= ShowMissing(reel->ReelNumber());
        Base::OnReelStopped(std::move(reel));
    }

    void PreOnAllReelsStopped() override {
        if (!std::exchange(hasWonScroll, false)) return Base::PreOnAllReelsStopped();
        CallAfter(WonSeconds, Hold("a won scroll", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    }

protected:
    void HideReward(int col) override { mysteryRewardAnimators[col]->RollUp(); }

    // Collects the pearls reel by reel, from the bottom up. Those with a jackpot come last.
    Routine FillBuckets(List<Cell> cells) override {
        const auto rank = [this](Cell cell) { return std::tuple(!State().At(cell)->Jackpot.empty(), cell.col, -cell.row); };
        cells.Sort([&](Cell a, Cell b) { return rank(a) < rank(b); });
        scale.Begin(cells.Count(), cells.Count());
        for (const Cell cell : cells) {
            if (!State().At(cell)->Jackpot.empty()) co_await Seconds{JackpotSeconds};
            const auto arrive = [=, this] {
                AddToBucket(cell.col, State().WorthOf(cell));
                scale.PlayNext();
            };
            Send(pearl, TakeValue(cell)->SymbolImage()->OwnerSceneObject(), BucketAt(cell.col), {this, arrive});
            co_await Seconds{PearlSeconds};
        }
        co_await Seconds{flightSeconds};

        List<int> won;
        for (int col = 0; col < Buckets; ++col)
            if (IsInFreeGame() && State()[col].MysteryReward > 0) won.Add(col);
        if (won.IsEmpty()) co_return;
        Routine fire = BurnSeals(won);
        co_await fire;
        Routine reading = Unroll(won);
        co_await reading;
    }

    Routine EmptyBuckets(BucketList filled) override {
        for (const auto& purse : filled) purse->Tip();
        co_await Seconds{TipSeconds};
        scale.Begin(filled.Count(), filled.Count());
        List<Running> receipts;
        for (const auto& purse : filled) {
            NoteProgress();
            const std::int64_t coins = Pour(*purse);
            const auto arrive = [=, this, &receipts] { receipts.Add(Routines::Start(ReceiveCoins(coins))); };
            Send(coin, purse->OwnerSceneObject(), WinNumberText()->OwnerSceneObject(), {this, arrive});
            co_await Seconds{PurseSeconds};
        }
        co_await Seconds{flightSeconds + LookSeconds};
        for (Running& receipt : receipts) co_await receipt;
    }

private:
    static constexpr float WonSeconds = 0.8f, PearlSeconds = 0.14f, JackpotSeconds = 0.5f, TipSeconds = 0.6f, PurseSeconds = 0.2f,
                           LookSeconds = 0.5f;

    bool ShowMissing(int col) {
        return mysteryRewardAnimators[col]->ShowMissing(ReelAt(col)->NumberOfDisplayedSymbols() - State()[col].TransferSymbolsList.Count());
    }

    // Lets a copy of `effect` fly, as several may be on their way at once.
    void Send(const Ptr<Template>& effect, const SceneObject& from, const SceneObject& to, Delegate<void()> arrive) {
        PlaySound("CoinShootSoundId");
        const Ref<SceneObject> flying = effect->Instantiate(&OwnerSceneObject());
        flying->SetWorldPosition(from.WorldPosition());
        const auto land = [=] {
            flying->Destroy();
            arrive();
        };
        Tween::MoveWorld(flying, to.WorldPosition(), flightSeconds).Ease(Ease::InQuad).OnComplete({this, land});
    }

    // Each reel has a scroll above it, closed by a seal. A dragon leaps in front of the reels and burns the seals from left to right. Then
    // the scrolls of the reels `cols` show which prizes they may pay.
    Routine BurnSeals(List<int> cols) {
        constexpr float LeapSeconds = 0.95f, RiseSeconds = 0.15f, ReelSeconds = 0.13f, SmokeSeconds = 0.3f;
        NoteProgress();
        Perform("Fire");
        co_await Seconds{LeapSeconds};
        fireBall->SetTrigger("Sweep");
        PlaySound("DragonFireSoundId");
        co_await Seconds{RiseSeconds};
        const auto prizes = Prizes().Select([](std::int64_t prize) { return FormatCount(prize, {CountForm::Short}); });
        for (int col = 0; col < Buckets; ++col) {
            mysteryRewardAnimators[col]->BreakSeal(cols.Contains(col) ? prizes : List<std::string>());
            co_await Seconds{ReelSeconds};
        }
        co_await Seconds{SmokeSeconds};
    }

    void Perform(const char* animation) {
        hero->Play(animation, {}, {this, [this] { hero->Play("Idle", {}, {}, true); }});
    }

    // The prizes that a scroll may hold, the smallest first.
    List<std::int64_t> Prizes() const {
        const std::int64_t bet = Saturate::Multiply(ActiveController()->PendingPlayerBet(), std::max<std::int64_t>(Data()->WinsTimes(), 1));
        List<std::int64_t> prizes;
        for (const double timesBet : scrollPays)
            if (const std::int64_t prize = Saturate::RoundToLong(timesBet * double(bet)); !prizes.Contains(prize)) prizes.Add(prize);
        return prizes;
    }

    // The prizes that the reel's scroll shows, one after the other. It pays the last of them.
    List<std::int64_t> PrizesOn(int col) const {
        const std::int64_t held = State()[col].MysteryReward;
        List<std::int64_t> prizes = Prizes().Where([=](std::int64_t prize) { return prize < held; });
        prizes.Add(held);
        return prizes;
    }

    // Unrolls all scrolls together, prize by prize. Each stops at the prize that it pays, while the others go on.
    Routine Unroll(List<int> cols) {
        constexpr float DoubtSeconds = 0.35f, MoreDoubtSeconds = 0.08f, ReadSeconds = 0.5f, PrizeSeconds = 0.15f;
        cols.Sort([this](int a, int b) { return State()[a].MysteryReward < State()[b].MysteryReward; });
        const bool isWhole = State()[cols.Last()].MysteryReward >= Prizes().Last();
        const int steps = JadeWyrmScroll::Steps;
        scale.Begin(steps, steps);
        List<int> open = cols;
        for (int step = 0; !open.IsEmpty(); ++step) {
            NoteProgress();
            PlaySound("MysterySpinSoundId");
            scale.PlayNext();
            for (const int col : open) mysteryRewardAnimators[col]->UnrollTo(step, FormatCount(PrizesOn(col)[step], {CountForm::Short}));
            co_await Seconds{JadeWyrmScroll::UnrollSeconds};
            if (step < steps - 1) {
                for (const int col : open) mysteryRewardAnimators[col]->Tremble();
                co_await Seconds{DoubtSeconds + MoreDoubtSeconds * float(step)};
            }
            const List<int> ended = open.Where([&](int col) { return PrizesOn(col).Count() == step + 1; });
            if (!ended.IsEmpty()) {
                PlaySound("CoinRevealSoundId");
                Perform("Cheer");
            }
            for (const int col : ended) mysteryRewardAnimators[col]->End(ended.Count() == open.Count());
            open = open.Where([&](int col) { return !ended.Contains(col); });
        }
        co_await Seconds{ReadSeconds};
        if (isWhole) {
            Answer<> told;
            CallOutView::Of(*this)->Tell(GetLocalizedString("JadeWyrmWholeScroll"), told, &BucketAt(cols.Last()));
            co_await told;
        }
        for (const int col : cols) {
            const auto arrive = [=, this] { AddReward(col, State()[col].MysteryReward); };
            Send(coin, RewardText(col)->OwnerSceneObject(), BucketAt(col), {this, arrive});
            co_await Seconds{PrizeSeconds};
        }
        co_await Seconds{flightSeconds};
    }

    bool hasWonScroll = false;

    List<Ref<JadeWyrmScroll>> mysteryRewardAnimators;
    Ref<Skeleton4AnimationControllerComponent> hero;
    Ref<Animator> fireBall;
    Ptr<Template> pearl, coin;
    // The scrolls' prizes, as multiples of the bet. Likely prizes are listed more than once.
    List<double> scrollPays;

    FIELDS(JadeWyrmMachineView, BucketMachineView, mysteryRewardAnimators, hero, fireBall, pearl, coin, scrollPays)
};

// The message that opens the free game. Before it appears, the dragon breathes fire.
class JadeWyrmFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    using BaseFreeGameIntroSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        const auto breathe = [=, this] {
            fireBallAnimator->SetTrigger("Fire");
            AudioUtils::PlayAudioClip(owner->OwnSetting("DragonFireSoundId"));
        };
        const auto begin = [=, this] {
            baseGameDragon->Play("Idle", {}, {}, true);
            Base::StartSequence(owner, spins);
        };
        baseGameDragon->Play("Fire");
        fire.Kill();
        fire = Sequence::New(this).AppendInterval(1).AppendCallback({this, breathe}).AppendInterval(1).AppendCallback({this, begin});
    }

private:
    Tween fire;

    Ref<Skeleton4AnimationControllerComponent> baseGameDragon;
    Ref<Animator> fireBallAnimator;

    FIELDS(JadeWyrmFreeIntroSequence, BaseFreeGameIntroSequenceView, baseGameDragon, fireBallAnimator)
};

// The last message of the free game. After it, the dragon's fire hides how the base game comes back.
class JadeWyrmFreeOutroSequence : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override {
        const auto machine = Cast<JadeWyrmMachineView>(OwnerMachineView()).Get();
        const auto play = [this](const char* animation, bool loops) {
            return Action(this, [=, this] { freeGameDragon->Play(animation, {}, {}, loops); });
        };
        return {{Step::Message, At(0), MakeWay(1)},
                {Step::Message, At(1), Visible(freeOutroAnimator, true)},
                {Step::Message, Then(0), {machine, &JadeWyrmMachineView::RollScrolls}},
                {Step::Message, At(1.5), Ready()},
                {Step::Finish, At(0), Visible(freeOutroAnimator, false)},
                {Step::Finish, At(0), play("Fire", false)},
                {Step::Finish, At(1), Trigger(fireBallAnimator, "Fire")},
                {Step::Finish, At(1), Play(OwnerMachineView()->OwnSetting("DragonFireSoundId"))},
                {Step::Finish, At(2), Trigger(homeViewAnimator, "TriggerBaseGame")},
                {Step::Finish, At(2), EndOldWin()},
                {Step::Finish, At(2), play("Idle", true)},
                {Step::Finish, At(3), Done()}};
    }

private:
    Ref<Skeleton4AnimationControllerComponent> freeGameDragon;
    Ref<Animator> fireBallAnimator;

    FIELDS(JadeWyrmFreeOutroSequence, BaseFreeGameOutroSequenceView, freeGameDragon, fireBallAnimator)
};

COMPONENT(JadeWyrmScroll)
COMPONENT(JadeWyrmMachineView)
COMPONENT(JadeWyrmFreeIntroSequence)
COMPONENT(JadeWyrmFreeOutroSequence)

}
