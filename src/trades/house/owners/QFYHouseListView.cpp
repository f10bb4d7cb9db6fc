#include "house/owners/QFYHouseListView.h"

#include "house/Reports.h"
#include "house/owners/QFYHouseListViewTab.h"
#include "runtime/DLogger.h"
#include "screens/GuidePicture.h"
#include "screens/MenuButton.h"
#include "screens/PagedList.h"
#include "ui/widgets/EffectGroup.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

using Row = QFYDisposeHouseListRenderer;
using Houses = PagedList<Row, Nothing, HousePage>;

constexpr double REMINDER_HEIGHT = 64;
constexpr QRgb REMINDER_GROUND = 0xFFF6E5;
constexpr Style REMINDER{.color = 0x66452E, .size = 26, .fontName = fonts::LIGHT};

}  // namespace

// The content of one tab: the server's message about the list, and the list.
class QFYHouseListView::Shelf : public Group {
 public:
  Shelf(const Houses::Source& firstPage, const Houses::Source& nextPages, const QString& empty) {
    fillBetween(0, QFYHouseListViewTab::HEIGHT);
    setBackgroundColor(REMINDER_GROUND);
    const auto reminder = add<Label>(REMINDER);
    reminder->setSides(Row::MARGIN);
    reminder->setTop((REMINDER_HEIGHT - *REMINDER.size * 1.5) / 2);

    const auto frame = add<Group>();
    frame->setBackgroundColor(0xFFFFFF);
    frame->fillBetween(0, 0);
    houses_ = frame->add<Houses>(firstPage, nextPages,
                                 Paging{.pageSize = QFYHouseListDataModel::PAGESIZE,
                                        .empty = empty,
                                        .loadsAtOnce = false,
                                        .end = Paging::EMPTY_PAGE});
    houses_->onPage = [this, reminder, &frame = *frame](const HousePage& page) {
      isLoaded_ = true;
      if (page.msg.isEmpty()) return;
      reminder->setText(page.msg);
      frame.setTop(REMINDER_HEIGHT);
    };
    houses_->onTap = [](const HousePtr& house) {
      Framework::getInstance().broadcast(HouseEvent::SHOW_QFY_HOUSE_DETAIL_VIEW, house);
      ReportLog::report(HouseReportLogData::QFY_DETAIL_CLICK);
    };
  }

  void open(bool shown) {
    setVisible(shown);
    if (!shown) return;
    if (isLoaded_ && !isOutdated_) return houses_->hasFailed() ? houses_->refreshAtTop() : void();
    isLoaded_ = isOutdated_ = false;
    houses_->refresh();
  }
  // Call it when the list may lack a listing. The list is requested again when the broker is at its top or, if it is
  // hidden, when it is next shown. An earlier request that is still under way does not count: its answer may lack the
  // listing, too.
  void outdate() {
    isLoaded_ = false;
    isOutdated_ = !visible();
    if (visible()) houses_->refreshAtTop();
  }
  // Updates the row that shows the changed listing. `changed` may be another record than the row's, since each fetch
  // creates new records.
  void follow(const House& changed) {
    const HousePtr listed = houses_->find(changed.hid);
    if (!listed) return;
    if (changed.isHis()) listed->state = changed.state;
    houses_->redraw(*listed);
  }

 private:
  std::shared_ptr<Houses> houses_;
  bool isLoaded_ = false, isOutdated_ = false;
};

QFYHouseListView::QFYHouseListView() {
  using namespace HouseEvent;
  setCanShowMainMenu(true);
  headerBar->add<MenuButton>(*headerBar)->addEventListener(TouchEvent::CLICK, [](EventObject&) {
    DLogger::log("exitHouseListView");
  });
  houseListViewGroup_ = body->add<Shelf>(REFRESH_HOUSE_LIST, LOAD_HOUSE_LIST, "暂时没有新的业主房源");
  disposeHouseListViewGroup_ = body->add<Shelf>(REFRESH_DISPOSEHOUSE_LIST, LOAD_DISPOSEHOUSE_LIST, "还没有抢到房源");
  tab = body->add<QFYHouseListViewTab>();
  effectGroup = body->add<EffectGroup>();

  for (QFYIMTabItem* const item : {tab->houseListTab.get(), tab->disposeHouseListTab.get()})
    item->addEventListener(TouchEvent::CLICK, [this, item](EventObject&) { select(*item); });
  addEventListener(Row::HOUSE_ITEM_CLICK, listener(this, &QFYHouseListView::onButton));
  hear(HOUSE_STATE_CHANGE, [this](const HousePtr& house) {
    houseListViewGroup_->follow(*house);
    disposeHouseListViewGroup_->follow(*house);
    // Load the grabbed listings again even after a failure: the broker may have got the listing although the server's
    // answer was lost.
    if (!house->isBeingGrabbed && house->state != House::CONTACT) disposeHouseListViewGroup_->outdate();
    if (!house->isBeingGrabbed && house->state == House::VALID) flyToGrabbed(house, tapped_.take(house->hid).lock());
  });

  select(*tab->houseListTab);
  ask(SHOW_QFY_GUIDE, {}, Cover::NONE, [this](bool isDue) {
    if (isDue) add<GuidePicture>("resource3_0/guide/qfy.png");
  }).orElse([](const Failure&) {});
}

void QFYHouseListView::select(const QFYIMTabItem& item) {
  if (item.selected()) return;
  const bool isGrabbed = &item == tab->disposeHouseListTab.get();
  headerBar->setTitle(item.iconText);
  tab->houseListTab->setSelected(!isGrabbed);
  tab->disposeHouseListTab->setSelected(isGrabbed);
  houseListViewGroup_->open(!isGrabbed);
  disposeHouseListViewGroup_->open(isGrabbed);
  if (isGrabbed) tab->disposeHouseListTab->clearInfo();
}

void QFYHouseListView::onButton(Row::ButtonEvent& event) {
  const HousePtr house = event.data;
  if (house->isHis()) return void(ask(HouseEvent::CONTACT_OWNER, house));
  if (house->state != House::NORMAL) return;
  tapped_[house->hid] = std::static_pointer_cast<Row>(event.target()->shared_from_this());
  ask(HouseEvent::GET_HOUSE, HouseGrab{house}, Cover::NONE).withoutSuccessHint();
}

void QFYHouseListView::flyToGrabbed(const HousePtr& house, const std::shared_ptr<Row>& row) {
  QFYIMTabItem& target = *tab->disposeHouseListTab;
  const auto land = [this, &target] {
    if (!target.selected()) target.increase();
  };
  // Leave out the animation if the broker has grabbed the listing on its detail screen, or if the listing's row is
  // hidden or shows another listing by now.
  if (!row || row->data() != house || !houseListViewGroup_->visible()) return land();
  effectGroup->setEffectTarget(row);
  if (!effectGroup->play(effectGroup->fromStage(target.toStage({target.width() / 2, 0})), land)) land();
}

}  // namespace velmora
