#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "shenghuo/appointments/AppointmentModel.h"
#include "ui/badges/RecentListIconCom.h"

namespace velmora {

// Sent when the button in an appointment's row is tapped. The event bubbles.
struct AcceptOrderEvent : EventObject {
  static constexpr char ACCEPT_ORDER[] = "ACCEPT_ORDER";

  explicit AcceptOrderEvent(OrderPtr order) : EventObject(ACCEPT_ORDER, true), order(std::move(order)) {}
  const OrderPtr order;
};

// An appointment in a list. While it waits for the merchant, the row has a button to accept it; afterwards, the row
// shows its state.
class AppointmentViewRender : public Pressable<PlainRow> {
 public:
  using Record = OrderVO;

  AppointmentViewRender();
  static QString idOf(const OrderVO& order) { return order.id; }

 protected:
  void fill() override;
  void drawBackground(double width, double height) override;
  // For derived rows about something else than an appointment. Shows these texts, and hides the phone number, the state
  // and the button. Leaves the icon as it is.
  void showTexts(const QString& title, const QString& time, const QString& description);

  const std::shared_ptr<RecentListIconCom> icon_ = content->add<RecentListIconCom>();

 private:
  void offerToAccept(bool offers);

  std::shared_ptr<Label> title_, state_, time_, phone_, description_;
  std::shared_ptr<Button> accept_;
};

}  // namespace velmora
