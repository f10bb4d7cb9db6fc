/*
 * Builds the desk page once in the constructor and then changes it only through values that arrive
 * later. A count goes from a property or setter into a rolling counter, and the counter writes the
 * label, so the label can lag behind the value. Flags and the unread number skip the counters and
 * go straight to dots and badge. Taps on the check-in and tools rows leave the screen as
 * HouseEvents, and checkIn() sends its own request and shows the answer.
 */
#include "desk/DeskScreen.h"

#include "desk/BrokerOperationsView.h"
#include "desk/CheckInCalls.h"
#include "desk/CommonToolsGroupCom.h"
#include "desk/WorkBenchBubble.h"
#include "events/CarWorkbenchEvent.h"
#include "events/HouseEvents.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "screens/Columns.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/styles/LabelStyles.h"
#include "ui/widgets/MessageDigital.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

constexpr Style NAME{.color = 0x40352D, .size = 38, .fontName = fonts::MEDIUM, .maxLines = 1};
constexpr Style FIGURE{.color = 0xF0A422, .size = 44, .fontName = fonts::HELVETICA};
constexpr double MARGIN = 30, GAP = 20, ACTIVITY_HEIGHT = 114, PERSON_HEIGHT = 100, FIGURES_HEIGHT = 128,
                 PUBLISH_WIDTH = 130;
constexpr QRgb GROUND = 0xF5F2F0, LINE = 0xE0DBD7;

std::shared_ptr<HGroup> addBand(VGroup& page, double height) {
  const auto band = page.add<HGroup>();
  band->fillWidth(height);
  band->setVerticalAlign(BoxLayout::MIDDLE);
  band->setBackgroundColor(0xFFFFFF);
  return band;
}

// Fills one row of the desk, for example the row for visitors. From left to right: caption, dot, speech bubble,
// `badge`, arrow. Returns the dot.
template <class Dot, class Bubble>
std::shared_ptr<Dot> addActivity(Group& area, const QString& caption, const std::shared_ptr<Element>& badge) {
  // The children are placed by fixed distances that depend on each other. The dot's column is 24
  // wide, so it spans 110 to 134 and leaves 4 before the bubble at 138. On the right the bubble
  // stops at 144 to leave room for the badge at 66 and the arrow at 30. A wider caption, dot or
  // badge needs these numbers changed together.
  area.fillWidth(ACTIVITY_HEIGHT);
  area.setBackgroundColor(GROUND);
  const auto label = area.add<Label>(styles::BlackLabel_34, caption);
  label->setMiddleLeft(MARGIN);
  const auto dot = area.add<Dot>();
  dot->setMiddleLeft(110);
  const auto bubble = area.add<Bubble>();
  bubble->setLeft(138);
  bubble->setRight(144);
  bubble->setVerticalCenter(0);
  badge->setMiddleRight(66);
  area.addElement(badge);
  const auto arrow = area.add<BitmapImage>("resource3_0/icon/rightArrow.png");
  arrow->setMiddleRight(MARGIN);
  return dot;
}

}  // namespace

// Members are initialized in the order of their declaration in the class, not in the order of this
// list. `numbers_` takes `*operateScroller`, and the counter references come from `numbers_.add`,
// so the header must keep the scroller first, then `numbers_`, then the counters.
DeskScreen::DeskScreen(RollingNumber::Kind yesterday)
    : Screen("工作台", TAB),
      publishBtn(headerBar->add<Button>(styles::YellowButton_34_hiddenBg, "发布")),
      pvLabel(std::make_shared<Group>()),
      recLabel(std::make_shared<Group>()),
      chatLabel(std::make_shared<Group>()),
      operateScroller(std::make_shared<Scroller>()),
      optionGroup(std::make_shared<VGroup>()),
      showNameLabel(std::make_shared<Label>(NAME)),
      netState_(std::make_shared<NetStateTip>()),
      yesterdayNew_(numbers_.add(yesterday)),
      yesterdayVisit_(numbers_.add(yesterday)) {
  setBackgroundColor(GROUND);
  publishBtn->setRight(0);
  publishBtn->setTop(headerBar->headBarTop);
  publishBtn->setSize(PUBLISH_WIDTH, headerBar->headBarContentHeight);

  const auto page = std::make_shared<VGroup>();
  page->setGap(GAP);
  page->setPaddingBottom(GAP);
  addFigures(*page);
  addActivities(*page);
  optionGroup->setPercentWidth(100);
  optionGroup->setGap(0);
  page->addElement(optionGroup);
  operateScroller->setViewport(page);
  operateScroller->fillParent();

  const auto column = body->add<VGroup>();
  column->fillParent();
  column->setGap(0);
  // The network tip stands outside the scroller, so it does not scroll away with the page.
  column->addElement(netState_);
  column->addElement(operateScroller);
  // Has to come after addFigures(), which creates the status image that setIsOnline() changes.
  setIsOnline(true);
}

void DeskScreen::addFigures(VGroup& page) {
  const auto block = addColumn(page);
  const auto person = addBand(*block, PERSON_HEIGHT);
  person->setPadding(MARGIN, 0);
  person->setGap(16);
  statusSelectImage_ = person->add<RichBitmapImage>();
  showNameLabel->setPercentWidth(100);
  person->addElement(showNameLabel);

  // Must be set before the loop, because addFigure() puts its cell into this band.
  figures_ = addBand(*block, FIGURES_HEIGHT);
  figures_->setGap(0);
  for (const auto& [number, caption] : {std::pair(&yesterdayVisit_, "昨日浏览"), std::pair(&yesterdayNew_, "昨日新增")})
    number->showIn([figure = addFigure(caption)](int count) { figure->setText(QString::number(count)); });
}

std::shared_ptr<Label> DeskScreen::addFigure(const QString& caption) {
  const auto cell = std::make_shared<VGroup>();
  cell->setPercentWidth(100);
  cell->setGap(4);
  cell->setHorizontalAlign(BoxLayout::MIDDLE);
  const auto figure = cell->add<Label>(FIGURE, NOT_KNOWN);
  cell->add<Label>(styles::GrayLabel_26, caption);
  // Inserting at index 0 puts each new figure left of the earlier ones. addFigures() therefore
  // adds views first and new posts second, which reads as new posts, views from left to right. A
  // figure added later by a derived desk stands before both.
  figures_->addElementAt(cell, 0);
  return figure;
}

// Shows the present value first, because a notifier reports only later changes. The notifier works
// only as long as it exists, so it is kept in `following_`, which is declared last and thus
// destroyed before the counters that the callbacks use. `value` is captured by reference and must
// outlive the screen or belong to it. std::type_identity_t keeps the second parameter out of
// template deduction, so that a plain lambda can be passed.
template <class Value>
void DeskScreen::follow(QProperty<Value>& value, std::function<void(std::type_identity_t<Value>)> show) {
  show(value);
  following_.push_back(value.addNotifier([&value, show] { show(value); }));
}

void DeskScreen::addActivities(VGroup& page) {
  const auto block = addColumn(page, 1);
  block->setBackgroundColor(LINE);
  // Only the chats have a badge, since their number counts unread messages. The other two numbers are plain text: they
  // include visitors and recommendations that the merchant has already seen.
  const auto figure = [] { return std::make_shared<Label>(styles::GrayLabel_26); };
  const auto visitors = figure(), recommendations = figure();
  const auto messages = std::make_shared<widgets::MessageDigital>();
  const auto visitorDot = addActivity<DynamicMessageIconTop, WorkBenchBubbleFangKe>(*pvLabel, "访客", visitors);
  const auto recommendationDot =
      addActivity<DynamicMessageIconMiddle, WorkBenchBubbleTuiJian>(*recLabel, "推荐", recommendations);
  const auto messageDot = addActivity<DynamicMessageIconBottom, WorkBenchBubbleChat>(*chatLabel, "聊天", messages);
  for (const auto& area : {pvLabel, recLabel, chatLabel}) block->addElement(area);

  // Gives an empty text for 0 or less, so a row without news shows no number: 3 with "次" becomes
  // "3次", 0 becomes "".
  const auto counted = [](int count, const char* unit) {
    return count > 0 ? QString::number(count) + unit : QString();
  };
  fangKeCount_.showIn([=](int count) { visitors->setText(counted(count, "次")); });
  tuiJianCount_.showIn([=](int count) { recommendations->setText(counted(count, "位")); });
  // `visitorCount_` holds the target and the counter holds what is on display. Since the property
  // starts at 0, this first call sets the counter to 0; count() later binds the property, and this
  // notifier passes the new results on.
  follow(visitorCount_, [this](int count) { fangKeCount_.setValue(count); });
  follow(recommendationCount_, [this](int count) { tuiJianCount_.setValue(count); });
  WorkBenchData& data = WorkBenchData::getInstance();
  follow(data.isHaveNewFangKe, [visitorDot](bool isNew) { visitorDot->icon->setHasNewMessage(isNew); });
  follow(data.isHaveNewTuiJianMessage,
         [recommendationDot](bool isNew) { recommendationDot->icon->setHasNewMessage(isNew); });
  // Badge and dot share one number here, so they agree. The dots of the other two rows follow
  // separate flags and can be empty while a number is shown.
  follow(UnReadNews::getInstance().msgNewsNum, [messages, messageDot](int count) {
    messages->setCount(count);
    messageDot->icon->setHasNewMessage(count > 0);
  });
}

// A binding records the properties that its function reads while it runs, so the two functions
// must read their QProperty values inside the call for updates to arrive. Whatever they capture
// must stay valid as long as the binding does. A failed request's -1 becomes 0 here and then an
// empty text in the row. A second call replaces both bindings, while the notifiers from
// addActivities() stay.
void DeskScreen::count(const std::function<int()>& visitors, const std::function<int()>& recommendations) {
  // A count is -1 if the request for it has failed.
  visitorCount_.setBinding([=] { return std::max(visitors(), 0); });
  recommendationCount_.setBinding([=] { return std::max(recommendations(), 0); });
}

// The screen keeps no flag of its own: isOnline() reads the visibility of this tip.
void DeskScreen::setIsOnline(bool online) {
  netState_->setOnline(online);
  statusSelectImage_->setSource(online ? "resource3_0/icon/userOnLine.png" : "resource3_0/icon/userOffline.png");
}

void DeskScreen::checkIn(const VilageInfo& community) {
  // The request gets its own copy of the community, so the caller's object need not live until the
  // answer arrives.
  const CheckIn wanted{std::make_shared<VilageInfo>(community),
                       HouseReportLogData::HOUSE_BROKER_REGISTRATION_DESK_CLICK};
  ask(HouseEvent::CLICK_REGISTRATION_EVENT, wanted, Cover::BUSY, [](const SignInResp& done) {
    // The broker's state may not be loaded yet, hence the test for null.
    if (const auto& state = BrokerRegistrationManager::getInstance().brokerStateData()) state->is_interrupt = false;
    // The result window needs both an award day and an amount; if either is missing, the short
    // message is shown instead. Both paths tell the merchant the result, so the general success
    // hint is turned off.
    if (done.award_day.isEmpty() || done.cur_money == 0) return tellCheckIn(done);
    PopUpManager::getInstance().cleanPool();
    PopUpManager::getInstance().showWindow(std::make_shared<BrokerOperationsResultView>(done));
  }).withoutSuccessHint();
}

void DeskScreen::setYesterday(int news, int pageViews) {
  yesterdayNew_.setValue(news);
  yesterdayVisit_.setValue(pageViews);
}

void DeskScreen::addCheckInRow() {
  optionGroup->add<HouseOperateGroupBroker>()->addEventListener(
      TouchEvent::CLICK, [this](EventObject&) { dispatchEvent(HouseEvents(HouseEvents::HOUSE_BROKER_CLICK, true)); });
}

// `isSimple` is captured by value because the tap comes long after this call has returned. Rows
// appear in the order in which the desk adds them.
void DeskScreen::addToolsRow(bool isSimple) {
  optionGroup->add<HouseOperateGroupTools>()->addEventListener(TouchEvent::CLICK,
                                                               [this, isSimple](EventObject&) { showTools(isSimple); });
}

void DeskScreen::showTools(bool isSimple) {
  const auto tools = std::make_shared<CommonToolsGroupCom>(isSimple);
  // Each tap creates a new window, so listeners do not pile up on it.
  tools->addEventListener(CarWorkbenchEvent::CAR_COMMON_TOOLS_CLICK, listener(this, &DeskScreen::onTool));
  PopUpManager::getInstance().showWindow(tools, PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN,
                                         true);
}

void DeskScreen::onTool(EventObject& event) {
  // Copied before the pop-ups are cleared, so that the tool's id does not depend on the window
  // that sent it. The cast relies on this handler being registered only for
  // CAR_COMMON_TOOLS_CLICK.
  const std::any tool = static_cast<CarWorkbenchEvent&>(event).data;
  // Comes before the dispatch, so that a window opened by the event's receiver is not cleared with
  // the tools.
  PopUpManager::getInstance().cleanPool();
  dispatchEvent(HouseEvents(HouseEvents::HOUSE_TOOLS_CLICK, true, false, tool));
}

}  // namespace velmora
