#include "framework/ui/screens/BaseBlockerSpinnerView.h"

#include "engine/script/ScriptPlayer.h"
#include "engine/ui/graphics/Afterimage.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/screens/IUIManager.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseBlockerSpinnerView)

static const ScriptCondition idle("idle",
                                  [] { return !GameEngine::HasService<IUIManager>() || !GameEngine::UIManager()->HasBlockerSpinner(); });

void BaseBlockerSpinnerView::OnEnable() { Afterimage::SetAwaitsNext(true); }
void BaseBlockerSpinnerView::OnDisable() { Afterimage::SetAwaitsNext(false); }

void BaseBlockerSpinnerView::SetSpinnerText(std::string_view text) { spinnerText->SetText(text); }

}
