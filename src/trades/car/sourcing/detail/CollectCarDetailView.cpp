/*
 * Loads one car by the id of its post and shows it, with ways to share it, view its history, and
 * chat with or call its seller. The constructor only sends the request; its answer fills `car_`
 * and then builds everything that reads it. The seller's uid comes from `post_`, but the name and
 * the phone number come from the loaded car. Chat and history are opened by broadcasting events,
 * not by creating their screens here.
 */
#include "car/sourcing/detail/CollectCarDetailView.h"

#include "car/Reports.h"
#include "car/sourcing/detail/CarPage.h"
#include "car/sourcing/detail/CollectCarDetailModel.h"
#include "events/ChatEvent.h"
#include "events/Reports.h"
#include "forms/publication/PublishedPost.h"
#include "model/Chat.h"
#include "runtime/Scroller.h"
#include "screens/Columns.h"
#include "screens/share/ShareCom.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

constexpr char NO_CHAT[] = "无法发起聊天，请稍候";
constexpr double CONTACT_HEIGHT = 120, CONTACT_MARGIN = 30, CONTACT_GAP = 16;
constexpr QSizeF CONTACT_BUTTON{134, 76};
constexpr QRgb DETAIL_GROUND = 0xF5F2F0, CONTACT_GROUND = 0x40352D;
constexpr Style SELLER_NAME{.color = 0xFFFFFF, .size = 30, .fontName = fonts::MEDIUM};
constexpr Style SELLER_PHONE{.color = 0xC7BFB3, .size = 26, .fontName = fonts::LIGHT};

}  // namespace

CollectCarDetailView::CollectCarDetailView(const CarAndSeller& post) : Screen("车源详情"), post_(post) {
  body->setBackgroundColor(DETAIL_GROUND);
  ask(CollectCarEvent::GET_COLLECT_CAR_DETAIL_INFO, post.infoId, Cover::BUSY, [this](const OfferedCar& car) {
    // `car_` must be set before the calls below, because the page and the contact box read it
    // while they are built. Until then, the screen offers no action that would work on an empty
    // car.
    car_ = car;
    addAction("分享", [this] { share(); });
    addPage();
    addContactBox();
  });
}

void CollectCarDetailView::addPage() {
  const auto operateScroller = body->add<Scroller>();
  // Leaves room at the bottom for the contact box, so that it does not cover the end of the page.
  operateScroller->fillBetween(0, CONTACT_HEIGHT);
  // Both taps open the same history; they differ only in the usage report that is sent first.
  operateScroller->setViewport(std::make_shared<CarPage>(
      car_, CarPage::Taps{[this] { enterHistoryView(ReportLogData::CAR_COLLECT_DETAIL_CLICK_CHANGEPRICE); },
                          [this] { enterHistoryView(ReportLogData::CAR_COLLECT_DETAIL_CLICK_UPDATEDETAIL); }}));
}

void CollectCarDetailView::addContactBox() {
  const auto contactBox = addLine(*body, CONTACT_GAP);
  contactBox->setBackgroundColor(CONTACT_GROUND);
  contactBox->setHeight(CONTACT_HEIGHT);
  contactBox->setBottom(0);
  contactBox->setPadding(CONTACT_MARGIN, 0);

  const auto seller = addColumn(*contactBox);
  seller->add<Label>(SELLER_NAME, car_.ownerName + car_.ownerStyle)->setPercentWidth(100);
  if (!car_.phoneNumber.isEmpty()) seller->add<Label>(SELLER_PHONE, car_.phoneNumber)->setPercentWidth(100);

  const auto addButton = [&](const Style& style, const QString& caption, void (CollectCarDetailView::*tapped)()) {
    const auto button = contactBox->add<Button>(style, caption);
    button->setSize(CONTACT_BUTTON.width(), CONTACT_BUTTON.height());
    // `tapped` is captured by value, because the click comes long after addButton() has returned.
    button->addEventListener(TouchEvent::CLICK, [this, tapped](EventObject&) { (this->*tapped)(); });
  };
  addButton(styles::WhiteButton_34_icon, "聊天", &CollectCarDetailView::enterChatView);
  addButton(styles::YellowButton_34, "电话", &CollectCarDetailView::callPhone);
}

bool CollectCarDetailView::isHisOwn() const {
  if (post_.uid != UserInfo::getInstance().selfUid) return false;
  showWarning("此车源由您自己发布");
  return true;
}

void CollectCarDetailView::callPhone() {
  if (isHisOwn()) return;
  // The report below counts only calls that were started: a tap on one's own car or a failed call
  // returns before it.
  if (!SmsManager::call(car_.phoneNumber)) return showWarning("无法获取电话号码");
  ReportLog::report(ReportLogData::CAR_COLLECT_DETAIL_CLICK_PHONE);
}

void CollectCarDetailView::enterChatView() {
  if (isHisOwn()) return;
  // Unlike for phone calls, the report is sent before the chat is known to be possible, so it also
  // counts taps that end with the NO_CHAT hint.
  ReportLog::report(ReportLogData::CAR_COLLECT_DETAIL_CLICK_CHAT);
  if (post_.uid.isEmpty()) return showWarning(NO_CHAT);
  ask(CollectCarEvent::GET_FRIEND, post_.uid, Cover::BUSY, [this](const std::shared_ptr<Friend>& seller) {
    // The chat gets the id of the post along with the seller, so that it knows which car the talk
    // is about.
    const ChatViewInfo chat{.partner = seller, .carData = ChatViewInfo::Car{post_.infoId}};
    Framework::getInstance().broadcast(ChatEvent::SHOW_VIEW, std::make_shared<ChatViewInfo>(chat));
  }).orSay(NO_CHAT);
}

// `report` names the part that was tapped. A second report, the same for both parts, then records
// the view of the history.
void CollectCarDetailView::enterHistoryView(const char* report) {
  ReportLog::report(report);
  Framework::getInstance().broadcast(CollectCarEvent::SHOW_COLLECT_CAR_HISTORY_VIEW,
                                     CarHistory{car_.carInfo, car_.historyArr});
  ReportLog::report(ReportLogData::CAR_COLLECT_HISTORY_VIEW);
}

void CollectCarDetailView::share() {
  ReportLog::report(CarReportLogData::CAR_SHOUCHE_FENXIANG_CLICK);
  ShareCom::offer({.title = "我为大家推荐",
                   .imageSource = car_.photoUrls.value(0, sharePictureOf({})),
                   .dis = car_.carInfo,
                   .disLink = car_.mUrl.isEmpty() ? Config::UPDATE_LINK() : car_.mUrl},
                  [](const ShareDataVo& shared) {
                    // The chosen target also serves as the name of the report, except for OTHER,
                    // which is not reported.
                    if (shared.appType != ShareTarget::OTHER) ReportLog::report(shared.appType);
                  });
}

}  // namespace velmora
