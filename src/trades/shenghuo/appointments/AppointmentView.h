#pragma once

#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "shenghuo/appointments/AppointmentViewRender.h"

namespace velmora {

// All appointments of the shop. They are loaded anew when the screen comes to the front with the first of them in
// sight.
class AppointmentView : public Screen {
 public:
  AppointmentView();

 private:
  void onAccept(AcceptOrderEvent& event);
  void renew();

  std::shared_ptr<PagedList<AppointmentViewRender>> list_;
};

}  // namespace velmora
