#pragma once

#include "driver/eye/Hands.h"

namespace velmora {

// While the merchant's hands are still, nothing takes the keyboard from what he is typing, or closes a panel that he
// has open. What lies under his finger stays there.
class Calm {
 public:
  Calm(Hands& hands, std::function<void(const QString& wrong)> complain);

  void look(const Stage& stage);

 private:
  void lookAtKeyboard(const Stage& stage);
  void lookAtPanels(const Stage& stage);

  const Hands& hands_;
  const std::function<void(const QString&)> complain_;
  bool isLost_ = false;                                             // the keyboard, since he typed last
  std::vector<std::pair<std::weak_ptr<Element>, QString>> panels_;  // with their words
};

}  // namespace velmora
