#pragma once

#include "driver/eye/Hands.h"

namespace velmora {

// Nothing takes the keyboard from what the merchant is typing, and what lies under his finger stays there.
class Calm {
 public:
  Calm(Hands& hands, std::function<void(const QString& wrong)> complain);

  void look(const Stage& stage);

 private:
  const Hands& hands_;
  const std::function<void(const QString&)> complain_;
  bool isLost_ = false;  // the keyboard, since he typed last
};

}  // namespace velmora
