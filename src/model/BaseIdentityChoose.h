#pragma once

#include "runtime/ItemList.h"

namespace velmora {

// The trade that the user works in, chosen at login.
namespace BaseIdentityChooseType {
enum : int {
  DEFAULT = -1,  // none chosen
  HOUSE = 0,
  CAR = 1,
  SHENGHUO = 2,  // life services
  OTHER = 3,
  ZP = 4,  // recruitment
};
}

// One row of the identity list.
struct BaseIdentityChooseVO : Item {
  explicit BaseIdentityChooseVO(int id = BaseIdentityChooseType::DEFAULT, QString displayText = {},
                                bool selected = false)
      : id(id), displayText(std::move(displayText)), selected(selected) {}

  int id;
  QString displayText;
  bool selected;
};

}  // namespace velmora
