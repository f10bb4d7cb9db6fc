#pragma once

#include "ui/badges/MessageDigital.h"
#include "ui/component/ToggleButtonBase.h"

namespace velmora {

// The button of a sub-tab, with a count. The first and the last button of the bar have round outer corners.
class CRMMsgNumRbtn : public ToggleButton {
 public:
  enum Place { FIRST, LAST };

  explicit CRMMsgNumRbtn(Place place, const QString& caption = {});
  // Sets the count on the button. A count below 1 is not shown.
  void setMsgNum(int count) { badge_->setMsgNum(count); }

 protected:
  void layoutContents(double width, double height) override;

 private:
  const std::shared_ptr<MessageDigital> badge_ = add<MessageDigital>();
};

}  // namespace velmora
