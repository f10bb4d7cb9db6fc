#pragma once

#include "screens/Screen.h"
#include "shenghuo/appointments/AppointmentModel.h"

namespace velmora {

// One appointment. The merchant can call the customer, and accept or refuse the appointment while it waits.
class AppointmentDetailView : public Screen {
 public:
  explicit AppointmentDetailView(const OrderPtr& order);
};

}  // namespace velmora
