#include "shell/workbench/BaseDeskView.h"

#include "desk/CommonToolsGroupCom.h"
#include "desk/WorkBenchBubble.h"
#include "events/CarWorkbenchEvent.h"
#include "events/HouseEvents.h"
#include "events/ViewEvents.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr Style NAME{.color = 0x40352D, .size = 38, .fontName = fonts::MEDIUM, .maxLines = 1};
constexpr Style FIGURE{.color = 0xF0A422, .size = 44, .fontName = fonts::HELVETICA};
constexpr double MARGIN = 30, GAP = 20, ACTIVITY_HEIGHT = 114;
constexpr QRgb GROUND = 0xF5F2F0, LINE = 0xE0DBD7;

std::shared_ptr<HGroup> addBand(VGroup& page, double height) {
  const auto band = page.add<HGroup>();
  band->setPercentWidth(100);
  band->setHeight(height);
  band->setVerticalAlign(BoxLayout::MIDDLE);
  band->setBackgroundColor(0xFFFFFF);
  return band;
}

// One thing that happened: what it is, the latest of it in a bubble, and how many are new.
template <class Dot, class Bubble>
std::shared_ptr<Dot> addActivity(Group& area, const QString& caption, const std::shared_ptr<Element>& badge) {
  area.setPercentWidth(100);
  area.setHeight(ACTIVITY_HEIGHT);
  area.setBackgroundColor(GROUND);
  const auto label = area.add<Label>(styles::BlackLabel_34, caption);
  label->setLeft(MARGIN);
  label->setVerticalCenter(0);
  const auto dot = area.add<Dot>();
  dot->setLeft(132);
  dot->setVerticalCenter(0);
  const auto bubble = area.add<Bubble>();
  bubble->setLeft(176);
  bubble->setRight(150);
  bubble->setVerticalCenter(0);
  badge->setRight(66);
  badge->setVerticalCenter(0);
  area.addElement(badge);
  const auto arrow = area.add<BitmapImage>("resource3_0/icon/rightArrow.png");
  arrow->setRight(MARGIN);
  arrow->setVerticalCenter(0);
  return dot;
}

}  // namespace

BaseDeskView::BaseDeskView()
    : Screen("工作台", TAB),
      publishBtn(std::make_shared<Button>(styles::YellowButton_34_hiddenBg, "发布")),
      pvLabel(std::make_shared<Group>()),
      recLabel(std::make_shared<Group>()),
      chatLabel(std::make_shared<Group>()),
      operateScroller(std::make_shared<Scroller>()),
      optionGroup(std::make_shared<VGroup>()),
      showNameLabel(std::make_shared<Label>(NAME)),
      netState_(std::make_shared<NetStateTip>()) {
  name = "baseDesk";
  setBackgroundColor(GROUND);
  publishBtn->setVisible(false);
  netState_->setVisible(false);
  netState_->setIncludeInLayout(false);
}

void BaseDeskView::createChildren() {
  Screen::createChildren();
  const auto column = body->add<VGroup>();
  column->setPercentWidth(100);
  column->setPercentHeight(100);
  column->setGap(0);
  publishBtn->setRight(0);
  publishBtn->setTop(headerBar->headBarTop);
  publishBtn->setWidth(130);
  publishBtn->setHeight(headerBar->headBarContentHeight);
  headerBar->addElement(publishBtn);
  column->addElement(netState_);

  const auto page = std::make_shared<VGroup>();
  page->setGap(GAP);
  page->setPaddingBottom(GAP);
  addFigures(*page);
  addActivity(*page);
  optionGroup->setPercentWidth(100);
  optionGroup->setGap(0);
  page->addElement(optionGroup);
  operateScroller->setViewport(page);
  operateScroller->setPercentWidth(100);
  operateScroller->setPercentHeight(100);
  column->addElement(operateScroller);
}

void BaseDeskView::addFigures(VGroup& page) {
  const auto block = page.add<VGroup>();
  block->setPercentWidth(100);
  block->setGap(0);
  const auto person = addBand(*block, 100);
  person->setPaddingLeft(MARGIN);
  person->setPaddingRight(MARGIN);
  person->setGap(16);
  statusSelectImage_ = person->add<RichBitmapImage>();
  showNameLabel->setPercentWidth(100);
  person->addElement(showNameLabel);
  setIsOnline(isOnline_);

  const auto figures = addBand(*block, 128);
  figures->setGap(0);
  const auto add = [&](const QString& caption) {
    const auto cell = figures->add<VGroup>();
    cell->setPercentWidth(100);
    cell->setGap(4);
    cell->setHorizontalAlign(BoxLayout::MIDDLE);
    const auto figure = cell->add<Label>(FIGURE, "0");
    cell->add<Label>(styles::GrayLabel_26, caption);
    return figure;
  };
  postCount_ = add("我的信息");
  postCount_->setText("-");
  for (const auto& [number, caption] : {std::pair(&news_, "昨日新增"), std::pair(&visits_, "昨日浏览")})
    number->showIn([figure = add(caption)](int count) { figure->setText(QString::number(count)); });
}

void BaseDeskView::addActivity(VGroup& page) {
  const auto block = page.add<VGroup>();
  block->setPercentWidth(100);
  block->setGap(1);
  block->setBackgroundColor(LINE);
  const auto badge = [] { return std::make_shared<widgets::MessageDigital>(); };
  const auto visitors = badge(), recommendations = badge(), messages = badge();
  const auto visitorDot =
      velmora::addActivity<DynamicMessageIconTop, WorkBenchBubbleFangKe>(*pvLabel, "访客", visitors);
  const auto recommendationDot =
      velmora::addActivity<DynamicMessageIconMiddle, WorkBenchBubbleTuiJian>(*recLabel, "推荐", recommendations);
  const auto messageDot =
      velmora::addActivity<DynamicMessageIconBottom, WorkBenchBubbleChat>(*chatLabel, "聊天", messages);
  for (const auto& area : {pvLabel, recLabel, chatLabel}) block->addElement(area);

  visitors_.showIn([visitors](int count) { visitors->setCount(count); });
  recommendations_.showIn([recommendations](int count) { recommendations->setCount(count); });
  const auto follow = [this](auto& value, auto show) {
    show();
    follow_.push_back(value.addNotifier(show));
  };
  UnReadNews& news = UnReadNews::getInstance();
  WorkBenchData& data = WorkBenchData::getInstance();
  follow(news.baseDeskPrintNum, [this, &news] { visitors_.setValue(news.baseDeskPrintNum); });
  follow(news.baseDeskRecommendNum, [this, &news] { recommendations_.setValue(news.baseDeskRecommendNum); });
  follow(data.isHaveNewFangKe, [visitorDot, &data] { visitorDot->icon->setHasNewMessage(data.isHaveNewFangKe); });
  follow(data.isHaveNewTuiJianMessage,
         [recommendationDot, &data] { recommendationDot->icon->setHasNewMessage(data.isHaveNewTuiJianMessage); });
  follow(news.msgNewsNum, [messages, messageDot, &news] {
    messages->setCount(news.msgNewsNum);
    messageDot->icon->setHasNewMessage(news.msgNewsNum > 0);
  });
}

void BaseDeskView::setUserInfo(const std::shared_ptr<UserInfo>& userInfo) {
  if (std::exchange(userInfo_, userInfo)) return;
  addRows();
}

void BaseDeskView::addRows() {
  const int trade = userInfo_->industryId;
  if (trade == BaseIdentityChooseType::HOUSE) addRow<HouseOperateGroupBroker>(&BaseDeskView::onCheckIn);
  if (trade == BaseIdentityChooseType::CAR) {
    addRow<JJOperateGroup>(&BaseDeskView::onBoard);
    addRow<MyCustomerOperateGroup>(&BaseDeskView::onCustomers);
  }
  addRow<OperateGroupTZ>(&BaseDeskView::onPosts);
  addRow<HouseOperateGroupTools>(&BaseDeskView::onTools);
}

template <class Row>
void BaseDeskView::addRow(void (BaseDeskView::*onTap)(EventObject&)) {
  optionGroup->add<Row>()->addEventListener(TouchEvent::CLICK, listener(this, onTap));
}

void BaseDeskView::setIsOnline(bool online) {
  isOnline_ = online;
  netState_->setVisible(!online);
  netState_->setIncludeInLayout(!online);
  if (statusSelectImage_)
    statusSelectImage_->setSource(online ? "resource3_0/icon/userOnLine.png" : "resource3_0/icon/userOffline.png");
}

void BaseDeskView::setPostCount(const QString& count) {
  postCount_->setText(count);
}

void BaseDeskView::setYesterday(int news, int pageViews) {
  news_.setValue(news);
  visits_.setValue(pageViews);
}

// The rows

void BaseDeskView::onCheckIn(EventObject&) {
  dispatchEvent(HouseEvents(HouseEvents::HOUSE_BROKER_CLICK, true));
}

void BaseDeskView::onBoard(EventObject& event) {
  CustomKeyValueProxy& settings = CustomKeyValueProxy::getInstance();
  if (settings.select(JJOperateGroup::OPENED_KEY).isEmpty()) settings.insert(JJOperateGroup::OPENED_KEY, "true");
  static_cast<JJOperateGroup*>(event.currentTarget())->newIconImage->setVisible(false);
  dispatchEvent(ClassifyBtnEvent(ClassifyBtnEvent::SHOW_JJ_VIEW, true));
}

void BaseDeskView::onCustomers(EventObject&) {
  dispatchEvent(ClassifyBtnEvent(ClassifyBtnEvent::SHOW_CUSTOMER_VIEW, true));
}

void BaseDeskView::onPosts(EventObject&) {
  const auto channel = std::make_shared<VipBrokerData>();
  channel->vid = "";
  channel->title = "我的信息";
  channel->showName = "信息管理";
  dispatchEvent(ClassifyBtnEvent(ClassifyBtnEvent::CLICK, true, false, channel));
}

void BaseDeskView::onTools(EventObject&) {
  const auto tools = std::make_shared<CommonToolsGroupCom>();
  tools->addEventListener(CarWorkbenchEvent::CAR_COMMON_TOOLS_CLICK, listener(this, &BaseDeskView::onTool));
  PopUpManager::getInstance().showWindow(tools, PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN,
                                         true);
}

void BaseDeskView::onTool(EventObject& event) {
  const std::any tool = static_cast<CarWorkbenchEvent&>(event).data;
  PopUpManager::getInstance().cleanPool();
  dispatchEvent(HouseEvents(HouseEvents::HOUSE_TOOLS_CLICK, true, false, tool));
}

}  // namespace velmora
