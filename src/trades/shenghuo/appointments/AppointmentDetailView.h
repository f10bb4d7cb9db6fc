#pragma once

#include "screens/Screen.h"
#include "shenghuo/appointments/AppointmentModel.h"

namespace velmora {

// One appointment: the merchant calls the customer, and accepts or refuses it while it waits.
class AppointmentDetailView : public Screen {
 public:
  explicit AppointmentDetailView(const OrderPtr& order);
};

}  // namespace velmora
