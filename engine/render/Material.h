#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Geometry.h"

#include <string>
#include <string_view>

namespace Com::Velquor {

class Sprite;
class Texture;
struct ResourceBytes;

// Named values that change how a graphic is drawn. A change affects all graphics with this material; `Copy` makes one that can be changed
// alone.
class Material {
public:
    static constexpr const char* ResourceKind = "material";
    static constexpr const char* MaskPower = "_MaskPower";
    static constexpr const char* DissolveAmount = "_DissolveAmount";
    static constexpr const char* RadialLength = "_RadialLength";
    static constexpr const char* EllipseSize = "_EllipseSize";
    static constexpr const char* SourceBottomLeft = "_SourceRecBL";
    static constexpr const char* SourceTopRight = "_SourceRecTR";

    // How the material changes the look of a graphic. Most of this follows from the values that `SetFloat` and `SetVector` set.
    struct Effects {
        bool isAdditive = false;
        float opacity = 1;
        float ring = 1;
        bool bulges = false; // the graphic isn't shown, but enlarges what lies behind it, like a lens
        float bulge = 0;
        Rect bulgeArea; // in canvas units from the picture's centre
    };

    static Ptr<Material> Decode(std::string_view id, const ResourceBytes& bytes);
    // Finds a material or a text style. If there is none of that id, that is logged, and a plain material is returned.
    static Ptr<Material> Load(std::string_view id);

    explicit Material(std::string name = {});
    Material(const Material&);
    virtual ~Material();
    virtual Ptr<Material> Copy() const;

    const std::string& Name() const { return name; }
    const Effects& GetEffects() const { return effects; }
    // The picture that particles with this material show; may be empty.
    const Ptr<Sprite>& GetSprite() const { return sprite; }

    // The properties that effects read by name. One that was never set is zero or empty.
    float GetFloat(std::string_view property) const;
    void SetFloat(std::string_view property, float value);
    Vec3 GetVector(std::string_view property) const;
    void SetVector(std::string_view property, Vec3 value);
    Ptr<Texture> GetTexture(std::string_view property) const;
    void SetTexture(std::string_view property, Ptr<Texture> value);

private:
    void Refresh();

    std::string name;
    Effects effects;
    Ptr<Sprite> sprite;
    Dictionary<std::string, float> floats;
    Dictionary<std::string, Vec3> vectors;
    Dictionary<std::string, Ptr<Texture>> textures;
};

}
