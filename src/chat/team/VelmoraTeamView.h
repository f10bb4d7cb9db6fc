#pragma once

#include "screens/Screen.h"
#include "screens/web/PageFrame.h"

namespace velmora {

// Shows the notices of the product's team as a web page. Buttons below the page open the features, the activities and
// the feedback form.
class VelmoraTeamView : public Screen {
 public:
  VelmoraTeamView();

 private:
  void addStrip();
  void onCurrent(EventObject&);
  void showNotices();

  const std::shared_ptr<PageFrame> page_ = body->add<PageFrame>();
  std::shared_ptr<Label> empty_;
};

}  // namespace velmora
