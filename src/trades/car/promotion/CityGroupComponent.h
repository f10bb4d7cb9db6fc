#pragma once

#include "model/VipInfo.h"
#include "ui/component/Group.h"

namespace velmora {

// The chosen cities as chips, three to a row. A tap on a chip takes its city out.
class CityGroupComponent : public VGroup {
 public:
  CityGroupComponent();

  QList<int> ids() const;
  // At the end, unless one of this name is there.
  void addCity(const DispLocal& city);

 private:
  void removeCity(int index);

  QList<DispLocal> dataList_;
  const std::shared_ptr<Group> chips_ = add<Group>();
};

}  // namespace velmora
