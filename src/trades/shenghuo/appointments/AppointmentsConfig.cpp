/*
 * Declares the model of the appointments and the two controllers that open their screens. Both
 * controllers get the same model by its bean name, and the model gets the user's data. Events
 * decide what opens: one for the list, one for the details, and a click on a push message.
 */
#include "events/NotificationEvents.h"
#include "screens/ScreenOpener.h"
#include "shenghuo/ShenghuoConfig.h"
#include "shenghuo/appointments/AppointmentDetailView.h"
#include "shenghuo/appointments/AppointmentView.h"

namespace velmora {
namespace {

class AppointmentViewController : public ScreenOpener {
 public:
  // Clicks on messages of other types arrive here too and are ignored.
  void showAppointmentViewByMiPush(const QString& /*from*/, const QString& messageType) {
    if (messageType == PUSH_TYPE_NEW_APPOINTMENT) openAnew<AppointmentView>();
  }
};

}  // namespace

void ShenghuoConfig::declareAppointments() {
  bean<AppointmentModel>("appointmentModel").with(&AppointmentModel::userInfo, "userInfo");
  bean<AppointmentViewController>("shAppointmentViewController")
      .with(&ScreenController::model, "appointmentModel")
      .on(SHEvent::SHOW_MY_APPOINTMENT_VIEW, &ScreenController::open<AppointmentView>)
      .on(IMEvent::MIPUSH_CLICK, &AppointmentViewController::showAppointmentViewByMiPush);
  bean<ScreenController>("shappointmentDetailViewController")
      .with(&ScreenController::model, "appointmentModel")
      .on(SHEvent::SHOW_APPOINTMENT_DETAIL_VIEW, &ScreenController::open<AppointmentDetailView, OrderPtr>);
}

}  // namespace velmora
