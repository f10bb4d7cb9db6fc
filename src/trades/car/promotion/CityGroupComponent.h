#pragma once

#include "model/VipInfo.h"
#include "ui/component/Group.h"

namespace velmora {

// The selected cities as chips, three to a row. A tap on a chip removes its city.
class CityGroupComponent : public VGroup {
 public:
  CityGroupComponent();

  QList<int> ids() const;
  // Appends the city, unless one with the same name is there.
  void addCity(const DispLocal& city);

 private:
  void removeCity(int index);

  QList<DispLocal> dataList_;
  const std::shared_ptr<Group> chips_ = add<Group>();
};

}  // namespace velmora
