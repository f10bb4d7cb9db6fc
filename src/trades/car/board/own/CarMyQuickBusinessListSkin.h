#pragma once

#include "car/board/QuickBusinessCard.h"

namespace velmora {

// One of the dealer's own posts, with its state and buttons to share, delete and refresh it. A post that is under
// review or was rejected cannot be refreshed.
class CarMyQuickBusinessListSkin : public QuickBusinessCard {
 public:
  CarMyQuickBusinessListSkin();

 private:
  void show(const Record& post) override;

  std::shared_ptr<Label> origin_, state_;
  std::shared_ptr<Button> update_;
};

}  // namespace velmora
