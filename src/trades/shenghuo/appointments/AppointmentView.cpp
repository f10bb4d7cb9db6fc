#include "shenghuo/appointments/AppointmentView.h"

#include "shenghuo/ReportLogKey.h"
#include "ui/alerts/Hints.h"

namespace velmora {

AppointmentView::AppointmentView() : Screen("我的预约") {
  using namespace SHEvent;
  setControllerId(CONTROLLER);
  list_ = body->add<PagedList<AppointmentViewRender>>(APPOINTMENT_REFRESH_PAGE_ONE_LIST_REQUEST,
                                                      APPOINTMENT_LOAD_NEXT_PAGE_ONE_LIST_REQUEST,
                                                      Paging{.pageSize = AppointmentModel::PAGE_SIZE,
                                                             .empty = "您暂时没有预约哦~",
                                                             .failed = AppointmentTexts::LIST_FAILED,
                                                             .loadsAtOnce = false});
  list_->onTap = [this](const OrderPtr& order) {
    opened_ = order;
    ask(SHOW_APPOINTMENT_DETAIL_VIEW, order);
  };
  addEventListener(AcceptOrderEvent::ACCEPT_ORDER, listener(this, &AppointmentView::onAccept));
  addEventListener(TOGGLE_CURRENT_VIEW, [this](EventObject&) { renew(); });
  ReportLogKey::send(ReportLogKey::SH_SHOW_VIEW_APPOINTMENT);
}

// Who works his way down the list stays where he is, and sees there what he has decided. Of an order that still waits
// the decision may be on its way.
void AppointmentView::renew() {
  const OrderPtr opened = std::exchange(opened_, nullptr);
  for (const OrderPtr& order : list_->records()) list_->redraw(*order);
  if (list_->list->list->scrollPosition() <= 0 || (opened && opened->type == OrderVO::WAIT_CONFIRM)) refreshData();
}

void AppointmentView::onAccept(AcceptOrderEvent& event) {
  ReportLogKey::send(ReportLogKey::SH_BUTTON_CONFIRMATION_APPOINTMENT_BY_APPOINTMENTPAGE);
  ask(SHEvent::DESK_APPOINTMENT_ACCEPT_REQUEST, event.order->id, Cover::BUSY, [this, order = event.order] {
    order->type = OrderVO::DONE;  // should the page not come
    renew();
    showSuccess("确认成功");
  }).orElse([](const Failure&) {});
}

}  // namespace velmora
