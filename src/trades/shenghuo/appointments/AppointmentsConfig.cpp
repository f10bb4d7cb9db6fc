#include "events/IMEvent.h"
#include "screens/ScreenOpener.h"
#include "shenghuo/ShenghuoConfig.h"
#include "shenghuo/appointments/AppointmentDetailView.h"
#include "shenghuo/appointments/AppointmentView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

class AppointmentViewController : public ScreenOpener {
 public:
  AppointmentViewController() {
    serve(SHEvent::SHOW_APPOINTMENT_DETAIL_VIEW, [](const OrderPtr& order) {
      ViewNavigator::instance().pushView(std::make_shared<AppointmentDetailView>(order));
    });
  }

  void showAppointmentViewByMiPush(const QString& /*from*/, const QString& messageType) {
    if (messageType == PUSH_TYPE_NEW_APPOINTMENT) openAnew<AppointmentView>();
  }
};

}  // namespace

void ShenghuoConfig::declareAppointments() {
  bean<AppointmentModel>("appointmentModel").with(&AppointmentModel::userInfo, "userInfo");
  bean<AppointmentViewController>(AppointmentView::CONTROLLER)
      .with(&ScreenController::model, "appointmentModel")
      .on(IMEvent::MIPUSH_CLICK, &AppointmentViewController::showAppointmentViewByMiPush);
  bean<ScreenController>(AppointmentDetailView::CONTROLLER).with(&ScreenController::model, "appointmentModel");
}

}  // namespace velmora
