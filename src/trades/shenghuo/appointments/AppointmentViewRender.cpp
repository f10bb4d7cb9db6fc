/*
 * Draws one appointment as a row: icon, heading, phone number, description and, while it waits, a
 * button. The constructor creates the parts once, and fill() sets them for the current record. A
 * tap on the button does not decide anything here: it dispatches an event with the order, for the
 * screen around the list to handle.
 */
#include "shenghuo/appointments/AppointmentViewRender.h"

#include "screens/Columns.h"
#include "shenghuo/ShopStyles.h"
#include "shenghuo/TimeFormatUtil.h"

namespace velmora {
namespace {

constexpr double ORDER_HEIGHT = 190, TEXT_LEFT = 130, TEXT_INSET = 26, PHONE_TOP = 78, ACCEPT_GAP = 16;
constexpr QSizeF ACCEPT_SIZE{132, 68};

// DONE leaves the switch and shares the last icon with any value outside the enum.
const char* iconOf(OrderVO::Type type) {
  switch (type) {
    case OrderVO::WAIT_CONFIRM:
      return "resource3_0/shenghuo/dingdanqueding.png";
    case OrderVO::DENIED:
      return "resource3_0/shenghuo/dingdanjujue.png";
    case OrderVO::ABORTED:
      return "resource3_0/shenghuo/dingdanquxiao.png";
    case OrderVO::DONE:
      break;
  }
  return "resource3_0/shenghuo/dingdanyiqueren.png";
}

}  // namespace

AppointmentViewRender::AppointmentViewRender() : Pressable(ORDER_HEIGHT) {
  icon_->setMiddleLeft(MARGIN);

  const auto heading = addLine(*content);
  heading->setTop(TEXT_INSET);
  title_ = heading->add<Label>(ShopStyles::Title);
  // The title claims the whole width, which pushes the state and the time to the right end of the
  // line.
  title_->setPercentWidth(100);
  state_ = heading->add<Label>(ShopStyles::Remark);
  time_ = heading->add<Label>(ShopStyles::Time);
  phone_ = content->add<Label>(ShopStyles::Line);
  phone_->setTop(PHONE_TOP);
  description_ = content->add<Label>(ShopStyles::Remark);
  description_->setBottom(TEXT_INSET);
  for (Element* const line : std::initializer_list<Element*>{heading.get(), phone_.get(), description_.get()}) {
    line->setLeft(TEXT_LEFT);
    line->setRight(MARGIN);
  }

  accept_ = content->add<Button>(ShopStyles::CommentCommitButton, "确认");
  accept_->setRight(MARGIN);
  accept_->setBottom(TEXT_INSET);
  accept_->setSize(ACCEPT_SIZE.width(), ACCEPT_SIZE.height());
  accept_->addEventListener(TouchEvent::CLICK, [this](EventObject& tap) {
    // Without this, the tap would go on to the row around the button and could count as a tap on
    // the appointment too.
    tap.stopPropagation();
    // Looks at the record at the moment of the tap. A derived row may hold another kind of record,
    // for which the cast gives null, and the appointment may have been decided since the row was
    // filled.
    const auto order = std::dynamic_pointer_cast<OrderVO>(data());
    if (order && order->type == OrderVO::WAIT_CONFIRM) dispatchEvent(AcceptOrderEvent(order));
  });
}

void AppointmentViewRender::fill() {
  const OrderVO& order = record<OrderVO>();
  icon_->setImgSouce(iconOf(order.type));
  icon_->setCount(0);
  // Must come before the phone number and the state are set, because showTexts() clears both and
  // hides the button. That also removes what an earlier record left in the row.
  showTexts("预约订单", TimeFormatUtil::formatTime(order.date_time), order.description);
  phone_->setText(order.cellphone);
  if (order.type == OrderVO::WAIT_CONFIRM)
    offerToAccept(true);
  else
    state_->setText("[" + order.typeDescription() + "]");
}

void AppointmentViewRender::showTexts(const QString& title, const QString& time, const QString& description) {
  title_->setText(title);
  time_->setText(time);
  description_->setText(description);
  phone_->setText({});
  state_->setText({});
  offerToAccept(false);
}

// Keeps the lower two texts clear of the button: while it shows, they end 132 + 16 = 148 further
// left than usual. Without the button they get the full width back.
void AppointmentViewRender::offerToAccept(bool offers) {
  accept_->setVisible(offers);
  for (const auto& line : {phone_, description_})
    line->setRight(MARGIN + (offers ? ACCEPT_SIZE.width() + ACCEPT_GAP : 0));
}

void AppointmentViewRender::drawBackground(double, double) {
  isPrompt() ? graphics().clear() : drawGround(PLAIN, TEXT_LEFT);
}

}  // namespace velmora
