/*
 * Shows one appointment as three cards, for the service, the customer and the state, with a pair
 * of buttons below. A tap on a button does not alter the sheet: it sends a request that carries
 * the order, and AppointmentModel broadcasts APPOINTMENT_DECIDED with the resulting state. The
 * sheet hears that event, writes the state into its order, and updates the state line and the
 * buttons. A decision taken on another screen therefore shows here too.
 */
#include "shenghuo/appointments/AppointmentDetailView.h"

#include "screens/Columns.h"
#include "shenghuo/Reports.h"
#include "shenghuo/ShopStyles.h"
#include "ui/alerts/AlertView.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/SmsManager.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr double CARD_GAP = 20, FACT_GAP = 28, OPERATION_HEIGHT = 88;
constexpr QSizeF ORDER_IMAGE_SIZE{140, 110};

// The content of the screen: the service, the customer, the state, and the buttons to accept or refuse.
class AppointmentSheet : public Panel {
 public:
  explicit AppointmentSheet(const OrderPtr& order) : order_(order) {
    fillParent();
    const auto page = addScrollingColumn(*body, CARD_GAP);
    addService(*addCard(*page));
    addCustomer(*addCard(*page));
    addState(*addCard(*page));
    addOperations(*page);
    // Must come after addState() and addOperations(), which create the label and the bar that
    // showState() uses.
    showState();
    // The event is broadcast for whichever appointment was decided, so others are skipped by their
    // id. The state is written into the shared record, so everyone who holds the same OrderPtr
    // sees it.
    hear(SHEvent::APPOINTMENT_DECIDED, [this](const QString& id, OrderVO::Type result) {
      if (id != order_->id) return;
      order_->type = result;
      showState();
    });
  }

 private:
  static std::shared_ptr<VGroup> addCard(VGroup& page) {
    const auto card = addColumn(page, FACT_GAP, ShopStyles::MARGIN);
    card->setBackgroundColor(ShopStyles::PAPER);
    return card;
  }
  static std::shared_ptr<Label> addFact(Element& parent, const QString& text, const Style& style = ShopStyles::Line) {
    const auto fact = parent.add<Label>(style, text);
    fact->setPercentWidth(100);
    return fact;
  }

  void addService(VGroup& card) const {
    const auto line = addLine(card, FACT_GAP);
    const auto frame = line->add<Group>();
    frame->setBackgroundColor(ShopStyles::GROUND);
    const auto orderImage = frame->add<BitmapImage>(order_->imageUrl);
    orderImage->setScaleMode(Picture::ZOOM);
    orderImage->setSize(ORDER_IMAGE_SIZE.width(), ORDER_IMAGE_SIZE.height());
    addFact(*line, order_->description, ShopStyles::WrappedTitle);
  }

  void addCustomer(VGroup& card) const {
    const auto line = addLine(card);
    const auto facts = addColumn(*line, FACT_GAP);
    addFact(*facts, "用户名:" + order_->client_id);
    addFact(*facts, "电    话:" + order_->cellphone);
    const auto call = line->add<BitmapImage>("resource3_0/zp/phone.png");
    // Leave out everything after a pause sign in the number: the phone would send it as key presses. The customer has
    // typed the number, and could so choose something in a telephone menu in the merchant's name.
    call->addEventListener(TouchEvent::CLICK, [number = SmsManager::recipient(order_->cellphone)](EventObject&) {
      ReportLog::report(ReportLogKey::SH_BUTTON_PHONE_BY_APPOINTMENTDETAILPAGE);
      SmsManager::call(number);
    });
  }

  // Leaves the first line empty, because showState() writes it now and after each decision. The
  // other lines do not change while the sheet is open.
  void addState(VGroup& card) {
    status_ = addFact(card, {});
    // A time of 0 means that the server's time could not be read. The caption then stands without
    // a time, instead of showing a date in 1970.
    const qint64 made = order_->date_time;
    addFact(card, "预约时间:" + (made ? TimeShift::getTimeByFormat("YYYY.MM.DD HH:NN:SS", made) : QString()));
    addFact(card, "预约编号:" + order_->id);
  }

  void addOperations(VGroup& page) {
    operateBar_ = addLine(page, ShopStyles::MARGIN);
    operateBar_->setPadding(ShopStyles::MARGIN, ShopStyles::MARGIN);
    // Takes the handler as a pointer to a method, so that both buttons share one set-up. Each asks
    // for 50 percent of the bar's width.
    const auto addButton = [this](const Style& style, const QString& caption, void (AppointmentSheet::*tapped)()) {
      const auto button = operateBar_->add<Button>(style, caption);
      button->setPercentWidth(50);
      button->setHeight(OPERATION_HEIGHT);
      button->addEventListener(TouchEvent::CLICK, [this, tapped](EventObject&) { (this->*tapped)(); });
    };
    addButton(styles::WhiteButton_34_icon, "拒绝预约", &AppointmentSheet::deny);
    addButton(styles::YellowButton_34, "确认预约", &AppointmentSheet::accept);
  }

  // Sends the request at once, while deny() asks the merchant first. The braces leave isListed
  // false, so the hint after a success also tells where the list of appointments is.
  void accept() {
    ReportLog::report(ReportLogKey::SH_BUTTON_CONFIRMATION_APPOINTMENT_BY_APPOINTMENTDETAILPAGE);
    ask(SHEvent::APPOINTMENT_DETAIL_ACCEPT_REQUEST, {order_});
  }

  // The tap is reported before the question is shown, so the report also counts merchants who then
  // cancel. The request is sent only from the button that confirms.
  void deny() {
    ReportLog::report(ReportLogKey::SH_BUTTON_DENIAL_APPOINTMENT_BY_APPOINTMENTDETAILPAGE);
    const auto carryOut = [this] { ask(SHEvent::APPOINTMENT_DETAIL_DENY_REQUEST, {order_}); };
    AlertView::ask("确定要拒绝该预约吗?", {{"确定", {bound(carryOut)}}, {"取消"}});
  }

  // The one place that derives the display from the order's type. The buttons show only for
  // WAIT_CONFIRM, so they disappear once an appointment is accepted, refused or cancelled.
  void showState() {
    status_->setText("预约状态:" + order_->typeDescription());
    operateBar_->setVisible(order_->type == OrderVO::WAIT_CONFIRM);
  }

  const OrderPtr order_;
  std::shared_ptr<Label> status_;
  std::shared_ptr<HGroup> operateBar_;
};

}  // namespace

AppointmentDetailView::AppointmentDetailView(const OrderPtr& order) : Screen("预约详情") {
  setBackgroundColor(ShopStyles::GROUND);
  body->add<AppointmentSheet>(order);
  ReportLog::report(ReportLogKey::SH_SHOW_VIEW_APPOINTMENT_DETAIL);
}

}  // namespace velmora
