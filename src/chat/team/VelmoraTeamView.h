#pragma once

#include "chat/team/WaitingPage.h"
#include "screens/Screen.h"

namespace velmora {

// All notices of the product's team as one web page, above the ways to features, activities and feedback. Each time
// that it comes to the front it shows them anew.
class VelmoraTeamView : public Screen {
 public:
  VelmoraTeamView();

 private:
  void addStrip();
  void onCurrent(EventObject&);
  void showGuide();
  void showNotices();

  const std::shared_ptr<WaitingPage> page_ = body->add<WaitingPage>();
  std::shared_ptr<Label> empty_;
};

}  // namespace velmora
