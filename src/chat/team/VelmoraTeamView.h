#pragma once

#include "screens/Screen.h"
#include "screens/web/PageFrame.h"

namespace velmora {

// All notices of the product's team as one web page, above the ways to features, activities and feedback. Each time
// that it comes to the front it shows them anew.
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
