#pragma once

#include "runtime/ItemList.h"

namespace velmora {

// The trade that the merchant works in. They choose it at the login, and can change it in the settings.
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

// One row of the list in which the merchant chooses their trade.
struct BaseIdentityChooseVO : Item {
  explicit BaseIdentityChooseVO(int id = BaseIdentityChooseType::DEFAULT, QString displayText = {},
                                bool selected = false)
      : id(id), displayText(std::move(displayText)), selected(selected) {}

  int id;
  QString displayText;
  bool selected;
};

}  // namespace velmora
