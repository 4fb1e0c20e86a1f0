#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

Graphic::Graphic() : Visual(Role::Graphic) {}
Graphic::~Graphic() = default;

void Graphic::SetColor(Color value) {
    Change(color, value);
    Change(alpha, 1.f);
}

void Graphic::SetMaterial(Ptr<Material> value) { Change(material, value); }

}
