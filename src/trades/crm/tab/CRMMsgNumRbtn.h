#pragma once

#include "ui/badges/MessageDigital.h"
#include "ui/component/ToggleButtonBase.h"

namespace velmora {

// The button of a sub-tab, with a count at its corner. Those at the ends of their bar are round there.
class CRMMsgNumRbtn : public ToggleButton {
 public:
  enum Place { FIRST, LAST };

  explicit CRMMsgNumRbtn(Place place, const QString& caption = {});
  // It shows from 1 on.
  void setMsgNum(int count) { badge_->setMsgNum(count); }

 protected:
  void layoutContents(double width, double height) override;

 private:
  const std::shared_ptr<MessageDigital> badge_ = add<MessageDigital>();
};

}  // namespace velmora
