/*
 * Lists the shop's appointments page by page and opens the details of a tapped one. A row's button
 * sends ACCEPT_ORDER, which bubbles up to this screen and becomes a request to AppointmentModel.
 * The result comes back as APPOINTMENT_DECIDED and changes the row's record in place, so it shows
 * even when the list is scrolled down and renew() does nothing.
 */
#include "shenghuo/appointments/AppointmentView.h"

#include "shenghuo/Reports.h"

namespace velmora {

AppointmentView::AppointmentView() : Screen("我的预约") {
  using namespace SHEvent;
  // The list does not load at once, because the listener for TOGGLE_CURRENT_VIEW below starts the
  // loading through renew().
  list_ = body->add<PagedList<AppointmentViewRender>>(APPOINTMENT_REFRESH_PAGE_ONE_LIST_REQUEST,
                                                      APPOINTMENT_LOAD_NEXT_PAGE_ONE_LIST_REQUEST,
                                                      Paging{.pageSize = AppointmentModel::PAGE_SIZE,
                                                             .empty = "您暂时没有预约哦~",
                                                             .failed = AppointmentTexts::LIST_FAILED,
                                                             .loadsAtOnce = false,
                                                             .end = Paging::EMPTY_PAGE});
  list_->onTap = [](const OrderPtr& order) { Framework::getInstance().broadcast(SHOW_APPOINTMENT_DETAIL_VIEW, order); };
  hear(APPOINTMENT_DECIDED, [this](const QString& id, OrderVO::Type result) {
    list_->change(id, [result](OrderVO& order) { order.type = result; });
  });
  addEventListener(AcceptOrderEvent::ACCEPT_ORDER, listener(this, &AppointmentView::onAccept));
  addEventListener(TOGGLE_CURRENT_VIEW, [this](EventObject&) { renew(); });
  ReportLog::report(ReportLogKey::SH_SHOW_VIEW_APPOINTMENT);
}

// Refreshes the list only if it is scrolled to the top. Further down, the merchant would lose their place.
void AppointmentView::renew() {
  if (list_->list->list->scrollPosition() <= 0) list_->refresh();
}

// Marks the decision as made in the list, so the hint about its success leaves out where to find
// the list.
void AppointmentView::onAccept(AcceptOrderEvent& event) {
  ReportLog::report(ReportLogKey::SH_BUTTON_CONFIRMATION_APPOINTMENT_BY_APPOINTMENTPAGE);
  ask(SHEvent::APPOINTMENT_DETAIL_ACCEPT_REQUEST, {event.order, /*isListed=*/true}, Cover::BUSY, [this] { renew(); });
}

}  // namespace velmora
