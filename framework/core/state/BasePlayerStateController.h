#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/state/IPlayerStateController.h"

namespace Com::Velquor::Pelmont {

// Keeps the player's records by type and id. A subclass gives the types to this constructor:
// `BasePlayerStateController(RecordTypes<StatsTO>())`.
class BasePlayerStateController : public Object, public IPlayerStateController {
public:
    explicit BasePlayerStateController(List<RecordType> supportedTOs);

    using IPlayerStateController::GetAllTOs;
    using IPlayerStateController::GetTO;
    using IPlayerStateController::UpdateData;

    const List<RecordType>& SupportedTOs() const override { return supportedTOs; }
    Ptr<ITransferObject> GetTO(TypeKey type, std::string_view id) const override;
    List<Ptr<ITransferObject>> GetAllTOs(TypeKey type) const override;
    void UpdateData(const Ptr<ITransferObject>& record, std::string_view idToRemove = {}) override;
    void ClearData() override;
    void Destroy() override;

protected:
    using Records = Dictionary<std::string, Ptr<ITransferObject>>;

    // Returns the type under which the record is stored: its own class or, if that isn't supported, the first supported type from which it
    // derives. Null if there is none.
    virtual TypeKey IsSupportedType(const ITransferObject& record) const;
    // Returns the stored records themselves, not a copy, for subclasses that read them in every frame. Null, with an error, if the type
    // isn't supported.
    const Records* RecordsOf(TypeKey type) const;

private:
    Dictionary<TypeKey, Records> storedTOsDic;
    List<RecordType> supportedTOs;
};

// A controller of records that a feature has declared with STATE_CONTROLLER.
struct DeclaredStateController {
    DeclaredStateController(TypeKey key, Ptr<IPlayerStateController> (*make)()) : key(key), make(make), next(std::exchange(first, this)) {}

    static inline constinit const DeclaredStateController* first = nullptr;
    TypeKey key;
    Ptr<IPlayerStateController> (*make)();
    const DeclaredStateController* next;
};

}

// Declares `Class` as a controller of the player's records. Write this in the class's .cpp. Each BasePlayerStateManager then makes one of
// them and registers it.
#define STATE_CONTROLLER(Class)                                                                                                            \
    static const ::Com::Velquor::Pelmont::DeclaredStateController declared##Class(                                                         \
        ::Com::Velquor::Pelmont::KeyOfType<Class>(),                                                                                       \
        []() -> ::Com::Velquor::Ptr<::Com::Velquor::Pelmont::IPlayerStateController> { return ::Com::Velquor::Create<Class>(); });
