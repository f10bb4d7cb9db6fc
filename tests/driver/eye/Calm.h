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
  bool isLost_ = false;  // at the last look(), the field in which the merchant types had lost the focus
};

}  // namespace velmora
