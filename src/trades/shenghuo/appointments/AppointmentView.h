#pragma once

#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "shenghuo/appointments/AppointmentViewRender.h"

namespace velmora {

// All appointments of the shop. The list is loaded again each time the screen comes to the front, unless it is scrolled
// down.
class AppointmentView : public Screen {
 public:
  AppointmentView();

 private:
  void onAccept(AcceptOrderEvent& event);
  void renew();

  std::shared_ptr<PagedList<AppointmentViewRender>> list_;
};

}  // namespace velmora
