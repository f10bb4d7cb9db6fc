#pragma once

#include "driver/eye/Hands.h"

namespace velmora {

// Complains if something takes the keyboard from the field in which the merchant types, or changes a button under the
// merchant's finger.
class Calm {
 public:
  Calm(Hands& hands, std::function<void(const QString& wrong)> complain);

  void look(const Stage& stage);

 private:
  const Hands& hands_;
  const std::function<void(const QString&)> complain_;
  std::weak_ptr<TextField> lost_;  // the field in which the merchant types, if it had lost the focus at the last look()
};

}  // namespace velmora
