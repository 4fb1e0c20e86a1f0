#include "game/slots/sequences/StageVeil.h"

#include "engine/core/Clock.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/RawImage.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

COMPONENT(StageVeil)

namespace {

// The symbols that have won a feature fly to the message about it. They take at least this long, even if the message appears at once.
constexpr float ShortestSeconds = 0.45f;
constexpr float ShareOfFlight = 0.6f;
constexpr float ArcHeight = 1.6f;
constexpr float OpeningSeconds = 0.3f;
// How long a total that flies to the win meter first waits until its message has faded, and how long it then flies.
constexpr float MessageFadeSeconds = 0.2f, CarrySeconds = 0.3f;
// How long the machine stays dark once the message is out of sight.
constexpr double AfterMessageSeconds = 0.3;

}

Ref<StageVeil> StageVeil::Of(const BaseSlotsMachineView& machine) {
    // Remembers the last veil found, as each spin calls this several times, and a search looks at all symbols.
    static Ref<StageVeil> last;
    const SceneObject& screen = machine.OwnerSceneObject();
    if (!last || !last->OwnerSceneObject().IsInside(screen)) last = screen.GetInChildren<StageVeil>(Search::IncludeInactive);
    return last;
}

void StageVeil::KeepBehind(const Ref<Animator>& machine, bool isKept) {
    if (!machine || !machine->HasParameter("IsBehind")) return;
    machine->SetBool("IsBehind", isKept && (machine->GetBool("IsVisible") || machine->GetBool("IsBehind")));
}

void StageVeil::FallFor(const Ref<Component>& view) {
    holders.RemoveAll([&](const Holder& holder) { return holder.view == view; });
    holders.Add({view, {}});
    cloth->SetBool("IsDown", true);
}

void StageVeil::CloseFor(const Ref<Component>& view) {
    FallFor(view);
    curtain->SetTrigger("Close");
}

void StageVeil::LetGo(const Component& view, double inSeconds) {
    for (Holder& holder : holders)
        if (holder.view.Get() == &view && !holder.secondsLeft) holder.secondsLeft = inSeconds;
}

void StageVeil::OnUpdate() {
    if (holders.IsEmpty()) return;
    for (Holder& holder : holders)
        if (holder.secondsLeft) *holder.secondsLeft -= Clock::DeltaTime();
    holders.RemoveAll(
        [](const Holder& holder) { return holder.secondsLeft.value_or(1) <= 0 || !holder.view || !holder.view->IsActiveAndEnabled(); });
    if (!holders.IsEmpty()) return;
    cloth->SetBool("IsDown", false);
    OpenTotal();
}

StageVeil::Waiting StageVeil::PlaceOf(const SceneObject& object) {
    return {object.LocalToWorld(object.LocalRect().Center()), object.Height() * object.WorldScale().y};
}

void StageVeil::Gather(const SymbolViews& symbols) {
    hidden = nullptr;
    waiting = symbols.Select([](const Ref<BaseReelSymbolComponent>& symbol) {
        Waiting one = PlaceOf(symbol->SymbolImage()->OwnerSceneObject());
        one.onReel = symbol;
        one.symbol = symbol->SymbolImage()->ShownSprite();
        if (const auto value = symbol->OwnerSceneObject().GetInChildren<Label>()) {
            one.amount = value->Text();
            one.style = value->Style();
        }
        return one;
    });
}

void StageVeil::HideGathered() {
    if (!waiting.IsEmpty()) hidden = waiting.First().symbol;
    waiting.Clear();
}

StageVeil::Waiting StageVeil::PlaceOf(Label& amount) {
    Waiting one = PlaceOf(amount.OwnerSceneObject());
    one.amount = amount.Text();
    // A copy of the amount flies to the next message. It is as high as the digits on the label, so that it covers them exactly until it
    // leaves.
    one.height = amount.FontSize() * amount.OwnerSceneObject().WorldScale().y;
    return one;
}

void StageVeil::Gather(Label& amount) { waiting = {PlaceOf(amount)}; }

void StageVeil::GatherCoins(const Label& amount) {
    waiting = {PlaceOf(amount.OwnerSceneObject())};
    waiting.First().symbol = coins->GetSprite();
}

// If the symbol is animated, makes its flying copy as large as the animation shows it, and hides the symbol on the reel unless
// `keepsSymbols` is set.
void StageVeil::TakeOff(Waiting& one) {
    const auto film = one.onReel && one.onReel->IsAnimating() ? one.onReel->RenderTarget() : nullptr;
    if (!film) return;
    one.height *= film->OwnerSceneObject().Scale().y;
    if (keepsSymbols) return;
    one.onReel->OwnerSceneObject().GetOrAdd<CanvasGroup>()->SetAlpha(0);
    gone.Add(one.onReel);
}

Ref<SceneObject> StageVeil::AddLikeness(const Waiting& of) {
    const Ref<SceneObject> likeness = (of.symbol ? flyingSymbol : flyingAmount)->Instantiate(air);
    likeness->SetWorldPosition(of.place);
    if (of.symbol) likeness->Get<Image>()->SetSprite(of.symbol);
    const Ref<Label> amount = likeness->GetInChildren<Label>();
    amount->SetText(of.amount);
    if (of.style) amount->SetStyle(of.style);
    likeness->SetScale(of.height / (air->WorldScale().y * (of.symbol ? likeness->Height() : amount->FontSize())));
    return likeness;
}

void StageVeil::Clear() {
    flight.Kill();
    isTotalKept = false;
    for (const auto& likeness : std::exchange(likenesses, {})) likeness->Destroy();
    for (const auto& symbol : std::exchange(gone, {}))
        if (symbol) symbol->OwnerSceneObject().Get<CanvasGroup>()->SetAlpha(1);
}

void StageVeil::FlyToMessage(float seconds) {
    // No amount flies to a message that appears almost at once: the message would show the amount before it could arrive.
    if (seconds < ShortestSeconds) waiting.RemoveAll([](const Waiting& one) { return !one.symbol; });
    if (waiting.IsEmpty()) return OpenTotal();
    Clear();
    for (Waiting& one : waiting) TakeOff(one);
    likenesses = std::exchange(waiting, {}).Select([this](const Waiting& one) { return AddLikeness(one); });
    const float together = std::max(seconds, ShortestSeconds), away = together * ShareOfFlight;
    const Vec2 middle = emblem->OwnerSceneObject().WorldPosition();
    flight = Sequence::New(this);
    for (const auto& likeness : likenesses) {
        const Vec2 from = likeness->WorldPosition();
        flight.Insert(0, Tween::Path(likeness, {(from + middle) * 0.5f + Vec2{0, ArcHeight}, middle}, away).Ease(Ease::InOutQuad));
        flight.Insert(0, Tween::Scale(likeness, 1, away));
    }
    flight.InsertCallback(away, {this, &StageVeil::Meet});
    flight.InsertCallback(together, {this, &StageVeil::Open});
    flight.InsertCallback(together + OpeningSeconds, {this, &StageVeil::Clear});
}

void StageVeil::Keep(Label& amount) {
    if (!IsDown()) return;
    Clear();
    likenesses = {AddLikeness(PlaceOf(amount))};
    isTotalKept = true;
}

void StageVeil::Carry(Label& amount, Label& winMeter) {
    if (!IsDown()) return;
    Clear();
    const Waiting from = PlaceOf(amount), to = PlaceOf(winMeter);
    const Ref<SceneObject> total = AddLikeness(from);
    likenesses = {total};
    flight = Sequence::New(this)
                 .AppendInterval(MessageFadeSeconds)
                 .Append(Tween::MoveWorld(total, to.place, CarrySeconds).Ease(Ease::InOutQuad))
                 .Join(Tween::Scale(total, total->Scale() * (to.height / from.height), CarrySeconds).Ease(Ease::InOutQuad))
                 .AppendCallback({this, &StageVeil::Clear});
}

void StageVeil::OpenTotal() {
    if (!std::exchange(isTotalKept, false)) return;
    Open();
    flight = Sequence::New(this).InsertCallback(OpeningSeconds, {this, &StageVeil::Clear});
}

// Called when the winning symbols have flown to the middle of the screen. Shows one picture there, that of the first symbol, instead of all
// of them. If an amount has flown instead of symbols, it stays.
void StageVeil::Meet() {
    const Ref<Image> symbol = likenesses.First()->Get<Image>();
    if (!symbol) return;
    for (const auto& likeness : likenesses) likeness->SetActive(false);
    ShowEmblem(symbol->GetSprite());
}

void StageVeil::OpenIcon(float seconds) {
    if (!waiting.IsEmpty() || seconds < ShortestSeconds) return;
    Clear();
    flight = Sequence::New(this);
    flight.InsertCallback(seconds * (1 - ShareOfFlight), {this, [this] { ShowEmblem(hidden ? hidden : icon->GetSprite()); }});
    flight.InsertCallback(seconds, {this, &StageVeil::Open});
}

void StageVeil::ShowEmblem(const Ptr<Sprite>& sprite) {
    face->SetSprite(sprite);
    emblem->OwnerSceneObject().SetActive(true);
}

// Called as a message appears in the middle of the screen. Lets the picture or the amount that has flown there disappear.
void StageVeil::Open() {
    emblem->SetTriggerIfActive("Open");
    for (const auto& likeness : likenesses)
        if (const auto amount = likeness->Get<Animator>()) amount->SetTriggerIfActive("Open");
}

// The dark background of a message. On a machine with a StageVeil, the veil is used instead.
class MessageBackdrop : public Component {
protected:
    void OnEnable() override {
        sequence = OwnerSceneObject().GetInParent<BaseSlotGameUISequenceView>();
        const auto machine = sequence ? sequence->OwnerMachineView() : nullptr;
        veil = machine ? StageVeil::Of(*machine) : nullptr;
        if (!veil) return;
        OwnerSceneObject().Get<Image>()->SetAlpha(0);
        veil->FallFor(sequence);
        veil->FlyToMessage(0);
    }

    void OnDisable() override {
        if (veil && sequence) veil->LetGo(*sequence, AfterMessageSeconds);
    }

private:
    Ref<BaseSlotGameUISequenceView> sequence;
    Ref<StageVeil> veil;

    FIELDS(MessageBackdrop, Component)
};

COMPONENT(MessageBackdrop)

}
