#pragma once
#include "framework/core/config/IGameConfigController.h"

namespace Com::Velquor::Pelmont {

// The part of a table's controller that doesn't depend on the class of its rows.
class RowOwner : public Object, public IGameConfigController {
public:
    // The tables' `OnParentConfigParsed` functions are called in this order, lowest first. If a controller needs another table's index in
    // that function, it declares a higher HookOrder.
    static constexpr int HookOrder = 0;

    explicit RowOwner(TypeKey supportedVO) : supportedVO(supportedVO) {}

    TypeKey SupportedVO() const override { return supportedVO; }
    const RowsById& Rows() const final { return vosDic; }
    void Init() override {}
    void Destroy() override { vosDic.Clear(); }
    void ClearData() override { vosDic.Clear(); }
    void OnParentConfigParsed() override {}
    using IGameConfigController::UpdateData;
    void UpdateData(RowsById rows) override { vosDic = std::move(rows); }

private:
    RowsById vosDic;
    TypeKey supportedVO;
};

// Holds the rows of one configuration table. `Row` is their class or an interface of it. Derive from this class to add indexes and
// searches.
template <class Row> class BaseGameConfigController : public RowOwner {
public:
    BaseGameConfigController() : RowOwner(KeyOfType<Row>()) {}

    template <class T = Row> Ptr<T> GetVO(std::string_view id) const { return RowOwner::GetVO<T>(id); }
    template <class T = Row> Dictionary<std::string, Ptr<T>> GetAllVOs() const { return RowOwner::GetAllVOs<T>(); }
    template <class T = Row> List<Ptr<T>> GetVOList() const { return RowOwner::GetVOList<T>(); }
};

}
