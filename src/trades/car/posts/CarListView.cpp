/*
 * Builds the screen with the dealer's posts and keeps its tabs, search, batch mode and lists
 * consistent. Each tab has a CarListPanel, and all panels share selection_, which holds both the
 * ticks and whether the batch mode is on. Events about pushes, promotions, edits and deletions
 * change the rows of all panels in place, while selecting a tab reads its list anew. Captions, the
 * batch bar and the cover under the search field are derived in update(), which has to run after
 * each change to the state they depend on.
 */
#include "car/posts/CarListView.h"

#include "car/Reports.h"
#include "events/CarWorkbenchEvent.h"
#include "events/PostingEvents.h"
#include "model/CarWorkbenchData.h"
#include "model/DictionaryKey.h"
#include "runtime/Stage.h"
#include "screens/batch/PushDays.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double CAR_BATCH_BUTTON_WIDTH = 160;

}  // namespace

CarListView::CarListView() {
  const std::vector<const CarListKind*> kinds = CarConstDefinition::offered();
  QStringList captions;
  for (const CarListKind* const kind : kinds) captions.append(kind->caption);

  const auto column = body->add<VGroup>();
  column->fillParent();
  column->setGap(0);
  tabs_ = column->add<TabStrip>(captions);
  tabs_->onTap = [this](int index) { showTab(index); };
  addTools(*column);
  const auto area = column->add<Group>();
  area->fillParent();
  for (const CarListKind* const kind : kinds) addPanel(*area, *kind);
  area->addElement(tools_->searchMengCeng);
  addBatchBar(*column);
  addAction("发布", [this] { publish(); });

  followPosts();
  // Comes last because showTab() uses panels_, tools_, batchBtn_ and batchBar_, which the calls
  // above create.
  showTab(0);
}

void CarListView::leave() {
  ReportLog::report(ReportLogData::MAINVERTICALTAB_BTN_CLICK);
  close();
  Framework::getInstance().broadcast(CarWorkbenchEvent::SHOW_CAR_DEST_TAB);
}

// The parts of the screen

void CarListView::addTools(VGroup& column) {
  tools_ = column.add<SlidingSearchBar>();
  tools_->searchInput->setPrompt("搜索车源标题");
  tools_->canSearch = [this] { return allPosts().hasRows(); };
  tools_->onSearch = [this](const QString& text) {
    // Only the panel in front gets the text. The empty text makes the others show their whole
    // lists again.
    for (const auto& panel : panels_) panel->search(panel->visible() ? text : QString());
    update();
  };
  tools_->onFocus = [this](bool focused) {
    isHaveFocus_ = focused;
    if (focused) ReportLog::report(current().kind.searchReport);
    // Focus on the search field ends the batch mode, while losing the focus leaves the mode as it
    // is. The call is needed in both cases, since it ends in update(), which shows or hides the
    // cover.
    setBatchStatus(selection_->areShown() && !focused);
  };
  tools_->searchMengCeng->fillParent();
  tools_->searchMengCeng->addEventListener(TouchEvent::CLICK, [this](EventObject&) { stage()->setFocus(nullptr); });
  batchBtn_ = tools_->toolGroup->add<Button>(views::SearchBtnStyle);
  batchBtn_->setWidth(CAR_BATCH_BUTTON_WIDTH);
  batchBtn_->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    const bool on = !selection_->areShown();
    // The batch mode cannot start without posts, but it can still be ended if the list has become
    // empty meanwhile.
    if (on && !allPosts().hasRows()) return;
    setBatchStatus(on);
    ReportLog::report(on ? ReportLogData::CAR_BATCH_CLICK_MYPOST : ReportLogData::CAR_BATCH_CANCEL);
  });
}

void CarListView::addPanel(Group& area, const CarListKind& kind) {
  const auto panel = area.add<CarListPanel>(kind, selection_);
  panel->onTap = [this](const OwnCar& car) { onTap(car); };
  panel->onFoundTap = [this](const OwnCar& car) { open(car); };
  panel->onChange = [this] { update(); };
  // The lambda may keep this reference, since `kind` is one of the constants in
  // CarConstDefinition, which live as long as the program.
  panel->onPull = [this, &kind] {
    tools_->close();
    ReportLog::report(kind.tabReport);
  };
  panels_.push_back(panel);
}

void CarListView::addBatchBar(VGroup& column) {
  // Gives the bar the posts that can be ticked. Pushed ones are left out, as in onTap(): of three
  // posts with one pushed, two ids are returned.
  batchBar_ = column.add<BatchBar>("确认推送", selection_, [this] {
    QStringList ids;
    for (const OwnCar& car : allPosts().cars())
      if (!car->pushStatus) ids.append(car->postID);
    return ids;
  });
  batchBar_->onOperate = [this] { choosePushDays(bound([this](int days) { pushTicked(days); })); };
  batchBar_->operateBtn->addEventListener(TouchEvent::CLICK,
                                          [](EventObject&) { ReportLog::report(ReportLogData::CAR_BATCH_OPERATE); });
  batchBar_->allSelectBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    if (batchBar_->isSelectAllStatus) ReportLog::report(ReportLogData::CAR_BATCH_ALL_SELECT);
  });
}

void CarListView::followPosts() {
  using namespace CarListEvent;
  // `change` edits a post in all lists.
  // `place` adds a post to the list `kind` or, if `belongs` is false, removes it there. It can add only `opened_`, the
  // post that was opened last, since the events below carry the id of a post, but not its record. It adds this post
  // only to the list in front: the other lists are read anew when their tabs are selected.
  const auto change = [this](const QString& id, const auto& edit) {
    for (const auto& panel : panels_) panel->change(id, edit);
  };
  const auto place = [this](const QString& id, const CarListKind& kind, bool belongs) {
    if (!belongs) {
      // If the membership does not include the list, no panel matches and nothing happens.
      for (const auto& panel : panels_)
        if (&panel->kind == &kind) panel->remove(id);
    } else if (&current().kind == &kind && opened_ && opened_->postID == id) {
      current().put(opened_);
    }
  };
  hear(PUSH_STATUS_CHANGED, [=, this](const QString& id, bool isPushed) {
    // place() runs before change(), so that a post that was just added to the list also gets the
    // new status.
    place(id, CarConstDefinition::MY_PUSH_LIST, isPushed);
    change(id, [=](MyPostListDataVo& car) { car.pushStatus = isPushed; });
    // Leaves the batch mode once a ticked post has been pushed and the bar has no ticked post
    // left. A push of a post that was not ticked does not end it.
    if (isPushed && selection_->has(id) && batchBar_->ticked().isEmpty()) setBatchStatus(false);
  });
  hear(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, [=, this](const QString& id, ClickPromotionStatus status) {
    // A paused promotion keeps its post in the list. Only NOT_USED removes it.
    place(id, CarConstDefinition::MY_JINGZHUN_LIST, status != ClickPromotionStatus::NOT_USED);
    for (const auto& panel : panels_) panel->learn(id, [=](MyPostListDataVo& car) { car.jingzhunStatus = status; });
  });
  hear(IMEvent::UPDATE_CAR_POST_VIEW, [change](const QString& id, const QString& title) {
    change(id, [&](MyPostListDataVo& car) { car.title = title; });
  });
  hear(POST_DELETED, [this](const QString& id) {
    for (const auto& panel : panels_) panel->remove(id);
  });
  // Only the list in front is read here. The others follow in showTab(), which loads a list
  // whenever its tab is selected.
  for (const Event<>& event : {BACK_TO_LIST_FROM_DETAILVIEW, CarPostEvent::POST_TAKEN})
    hear(event, [this] { current().load(); });
}

// Tabs and captions

void CarListView::showTab(int index) {
  // Has to be set first, because current() and so the rest of this method depend on it.
  tab_ = size_t(index);
  tabs_->setSelectIndex(index);
  for (const auto& panel : panels_) panel->setVisible(panel == panels_[tab_]);
  // The batch button is of use only on the first tab, and only if the membership includes pushing.
  // In all other cases the bar offers just the search.
  tools_->setSearchOnly(&current() != &allPosts() || !CarWorkbenchData::getInstance().offersPush());
  // Ticks refer to the first tab's posts, so the batch mode does not outlast a change of tab. The
  // call also updates the title to the new tab's caption.
  setBatchStatus(false);
  current().load();
  ReportLog::report(current().kind.tabReport);
}

// Derives everything from the present state, so it can be called at any time and repeatedly, also
// when the rows of a hidden panel have changed.
void CarListView::update() {
  const bool isBatch = selection_->areShown();
  headerBar->setTitle(isBatch ? "批量推送" : current().kind.caption);
  batchBtn_->setText(isBatch ? "取消推送" : "批量推送");
  batchBar_->update();
  // The cover gives way as soon as there are results, so that the dealer can tap them while the
  // field still has the focus.
  tools_->searchMengCeng->setVisible(isHaveFocus_ && !current().showsResults());
}

// The dealer's actions

void CarListView::onTap(const OwnCar& car) {
  // In the batch mode a tap only toggles the tick, or warns if the post is pushed already. It
  // neither opens the post nor sends a report.
  if (selection_->areShown())
    return car->pushStatus ? showWarning("信息已推送过") : selection_->set(car->postID, !selection_->has(car->postID));
  open(car);
  ReportLog::report(current().kind.rowReport);
}

void CarListView::open(const OwnCar& car) {
  stage()->setFocus(nullptr);
  // Set before the broadcast, so that place() already knows the post when events about it arrive.
  opened_ = car;
  Framework::getInstance().broadcast(CarPostEvent::SHOW_CAR_DETAIL_VIEW, car);
}

void CarListView::publish() {
  Framework::getInstance().broadcast(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, true, QString(DictionaryKey::POST_TYPE_SHC));
  ReportLog::report(current().kind.publishReport);
}

void CarListView::setBatchStatus(bool on) {
  selection_->setShown(on);
  update();
}

void CarListView::pushTicked(int days) {
  const QStringList ticked = batchBar_->ticked();
  QList<MemberPush> pushes;
  // Takes the records from the list, so the pushes are in the order of the rows, not of the ticks,
  // and a post that has left the list is skipped.
  for (const OwnCar& car : allPosts().cars())
    if (ticked.contains(car->postID)) pushes.append({car->post(), days});
  if (pushes.isEmpty()) return;
  // The batch mode and its ticks stay until the callback runs.
  ask(CarListEvent::BATCH_PUSH_EVENT, pushes, Cover::BUSY, [this] { setBatchStatus(false); });
}

}  // namespace velmora
