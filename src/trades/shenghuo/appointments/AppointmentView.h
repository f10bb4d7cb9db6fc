#pragma once

#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "shenghuo/appointments/AppointmentViewRender.h"

namespace velmora {

// All appointments of the shop. They are loaded anew each time the screen comes to the front.
class AppointmentView : public Screen {
 public:
  static constexpr char CONTROLLER[] = "shAppointmentViewController";

  AppointmentView();

  void refreshData() { list_->refresh(); }

 private:
  void onAccept(AcceptOrderEvent& event);

  std::shared_ptr<PagedList<AppointmentViewRender>> list_;
};

}  // namespace velmora
