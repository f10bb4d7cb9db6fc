/*
 * Shows a listing's web page above a bar with the owner, the contact state and the button. The bar
 * must be built before showHouse() and showCount() run, since both write into its labels. The
 * listing's record is shared, so a state change just makes showHouse() read it again. The number
 * of brokers is kept in this screen: it comes from one request and goes up by one after a
 * successful grab.
 */
#include "house/owners/QFYHouseDetailView.h"

#include "screens/web/PageFrame.h"
#include "ui/styles/LabelStyles.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

constexpr double BAR_HEIGHT = 132, BAR_MARGIN = 20, BAR_GAP = 10, BAR_LINE_GAP = 6, LONGEST_OWNER = 200;
constexpr QRgb BAR_GROUND = 0xF5F2F0;
constexpr Style OWNER{.color = 0x000000, .size = 30, .fontName = fonts::MEDIUM, .bold = true};

}  // namespace

QFYHouseDetailView::QFYHouseDetailView(const HousePtr& house) : Screen("房源详情"), house_(house) {
  const auto page = body->add<PageFrame>();
  page->setBottom(BAR_HEIGHT);
  page->load(withQuery(house->url, {{"source", "velmora"}}));
  addBottomBar();
  showHouse();
  showCount();
  // The event may concern another listing. As showHouse() reads only house_, it then sets the same
  // values again.
  hear(HouseEvent::HOUSE_STATE_CHANGE, [this](const HousePtr&) { showHouse(); });
  // If this request fails, no message is shown and yqCount stays nullopt.
  ask(HouseEvent::REFRESH_QFY_COUNT, house, Cover::NONE, [this](int brokers) {
    yqCount = brokers;
    showCount();
  }).orElse([](const Failure&) {});
}

void QFYHouseDetailView::addBottomBar() {
  const auto bottomBar = body->add<Group>();
  bottomBar->setBackgroundColor(BAR_GROUND);
  bottomBar->fillWidth(BAR_HEIGHT);
  bottomBar->setBottom(0);

  const auto lines = bottomBar->add<VGroup>();
  lines->setLeft(BAR_MARGIN);
  lines->setRight(BAR_MARGIN + HouseButton::WIDTH);
  lines->setVerticalCenter(0);
  lines->setGap(BAR_LINE_GAP);
  const auto owner = lines->add<HGroup>();
  owner->setGap(BAR_GAP);
  owner->setVerticalAlign(BoxLayout::MIDDLE);
  owner->add<Label>(OWNER, house_->contacts)->setMaxSize(LONGEST_OWNER, BAR_HEIGHT);
  phoneTextField = owner->add<SignedLabel>();
  const auto notes = lines->add<HGroup>();
  notes->setGap(0);
  contactStatusTextField = notes->add<Label>(styles::BlueLabel_26);
  houseTip = notes->add<Label>(styles::GrayLabel_26);

  houseButton = bottomBar->add<HouseButton>();
  houseButton->setMiddleRight(BAR_MARGIN);
  houseButton->addEventListener(TouchEvent::CLICK, [this](EventObject&) { onButton(); });
}

void QFYHouseDetailView::showHouse() {
  contactStatusTextField->setText(house_->state == House::CONTACT ? "已联系　" : "");
  phoneTextField->show(*house_);
  houseButton->show(house_->state);
  // Must follow show(), so that this text stays on the button while the request is under way.
  if (house_->isBeingGrabbed) houseButton->setText("抢房中...");
}

void QFYHouseDetailView::showCount() {
  houseTip->setText(figure(yqCount) + "人已抢该房源");
}

void QFYHouseDetailView::onButton() {
  // A listing that is already his leads to the owner. In a state other than NORMAL, a tap does
  // nothing.
  if (house_->isHis())
    ask(HouseEvent::CONTACT_OWNER, house_);
  else if (house_->state == House::NORMAL)
    ask(HouseEvent::GET_HOUSE, HouseGrab{house_}, Cover::NONE, [this] {
      // An unknown count stays unknown: 4 becomes 5, but nullopt does not become 1.
      if (yqCount) ++*yqCount;
      showCount();
    }).withoutSuccessHint();
}

}  // namespace velmora
