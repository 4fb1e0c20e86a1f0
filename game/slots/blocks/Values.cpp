#include "game/slots/blocks/Values.h"

#include "engine/core/text/Parse.h"
#include "engine/core/values/Random.h"
#include "engine/core/values/Saturate.h"
#include "engine/core/values/WeightedDraw.h"
#include "engine/render/Sprite.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/IntegerExtensions.h"

namespace Com::Velquor::Corvane {

COMPONENT(JackpotLooks)

std::string Values::Draw(const Fillers& fillers, std::int64_t bet) {
    std::string drawn;
    WeightedDraw draw(Random::Shared());
    for (const auto& [text, weight] : fillers)
        if (draw.Takes(weight)) drawn = text;
    const std::optional<double> times = Parse::Double(drawn);
    return times ? std::to_string(Saturate::RoundToLong(*times * double(bet))) : drawn;
}

std::string Values::Shown(const std::string& text) {
    const std::optional<std::int64_t> amount = Parse::Long(text);
    return amount ? IntegerExtensions::FormatWithCommas(*amount, true) : text;
}

void Values::Write(Label& label, const std::string& text) {
    label.SetText(Shown(text));
    if (const auto looks = label.OwnerSceneObject().Get<JackpotLooks>()) looks->Dress(label, text);
}

void JackpotLooks::Dress(Label& label, const std::string& text) {
    if (!plainStyle) plainStyle = label.Style();
    std::string jackpot = text;
    for (const auto& [name, key] : textKeys) {
        const std::string read = GameEngine::GetLocalizedString(key);
        if (text != name && text != read) continue;
        jackpot = name;
        label.SetText(read);
    }
    const Ptr<TextStyle>* style = styles.Find(jackpot);
    label.SetStyle(style ? *style : plainStyle);
    if (!medal) return;
    medal->SetSprite(medals.Get(jackpot));
    medal->OwnerSceneObject().SetActive(medals.Contains(jackpot));
}

std::string JackpotLooks::NameOf(const Ref<Label>& label, const std::string& jackpot) {
    const auto looks = label ? label->OwnerSceneObject().Get<JackpotLooks>() : nullptr;
    const std::string* key = looks ? looks->textKeys.Find(jackpot) : nullptr;
    return GameEngine::GetLocalizedString(key ? *key : "Prize" + jackpot);
}

}
