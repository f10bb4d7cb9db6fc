#pragma once

#include "car/board/QuickBusinessCard.h"

namespace velmora {

// One of the dealer's own posts, with how it stands and what he can do to it.
class CarMyQuickBusinessListSkin : public QuickBusinessCard {
 public:
  CarMyQuickBusinessListSkin();

 private:
  void show(const Record& post) override;

  std::shared_ptr<Label> origin_, state_;
  std::shared_ptr<Button> update_;
};

}  // namespace velmora
