#pragma once

#include "ui/lists/SlidingRow.h"

namespace velmora {

// A row with a system message: sender, subject, time, and a dot while it is unread.
class SystemMessageRenderer : public SlidingRow {
 public:
  SystemMessageRenderer();

 private:
  void showRecord() override;

  std::shared_ptr<Label> title_, info_, time_;
  std::shared_ptr<Element> unread_, arrow_;
  Tween timeEntry_;
};

}  // namespace velmora
