#include "engine/ui/controls/Dropdown.h"

#include "engine/platform/Input.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>

namespace Com::Velquor {

COMPONENT(Dropdown)

void Dropdown::OnWake() {
    Base::OnWake();
    item->OwnerSceneObject().SetActive(false);
    menu->SetActive(false);
    Set(value, false);
}

void Dropdown::OnDisable() {
    Base::OnDisable();
    Close();
}

void Dropdown::SetOptions(List<std::string> to) {
    Close();
    options = std::move(to);
    Set(value, false);
}

void Dropdown::Set(int index, bool notify) {
    const int former = std::exchange(value, std::max(0, std::min(index, options.Count() - 1)));
    label->SetText(options.IsEmpty() ? "" : options[value]);
    if (notify && value != former) onValueChanged(value);
}

bool Dropdown::IsOpen() const { return !rows.IsEmpty(); }

void Dropdown::OnPointerClick(const PointerEvent& event) {
    if (event.hovered.Contains(menu)) return;
    if (IsOpen()) Close();
    else if (CanBeUsed()) Open();
}

void Dropdown::Open() {
    if (IsOpen() || options.IsEmpty()) return;
    const SceneObject& pattern = item->OwnerSceneObject();
    for (int i = 0; i < options.Count(); ++i) {
        const Ref<SceneObject> row = rows.Add(pattern.Clone(pattern.Parent()));
        row->SetName("item" + std::to_string(i));
        row->SetActive(true);
        row->GetInChildren<Label>(Search::IncludeInactive)->SetText(options[i]);
        row->Get<Button>()->SetOnClick({this, [this, i] {
                                            Close();
                                            SetValue(i);
                                        }});
    }
    menu->SetActive(true);
    watching = Start(CloseOnPressOutside());
}

void Dropdown::Close() {
    watching.Stop();
    for (const Ref<SceneObject>& row : std::exchange(rows, {}))
        if (row) row->Destroy();
    if (menu) menu->SetActive(false);
}

Routine Dropdown::CloseOnPressOutside() {
    for (;;) {
        co_await NextFrame{};
        if (!Input::WasPointerPressed()) continue;
        const Ref<SceneObject> pressed = Pointer::ObjectAt(Input::PointerPosition());
        if (!pressed || pressed->GetInParent<Dropdown>().Get() != this) break;
    }
    watching = {};
    Close();
}

}
