#include "chat/leads/list/LeadListScreen.h"

#include "chat/leads/list/LeadsModel.h"
#include "events/ChatListEvent.h"
#include "events/NewDay.h"
#include "ui/alerts/Hints.h"
#include "ui/component/BitmapImage.h"
#include "ui/styles/LabelStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr QRgb LIST_GROUND = 0xF5F2F0;
constexpr double EMPTY_GAP = 24, EMPTY_ABOVE_MIDDLE = -80, EMPTY_ICON_SIZE = 120, ADVICE_WIDTH = 480;
constexpr double HELP_RIGHT = 116, HELP_WIDTH = 72;

}  // namespace

LeadListScreen::LeadListScreen(const Kind& kind)
    : Screen(kind.title), list(body->add<EditableList>()), kind_(kind), empty_(body->add<VGroup>()) {
  setBackgroundColor(LIST_GROUND);
  list->fillBetween(0, 0);

  empty_->setVisible(false);
  empty_->setHorizontalCenter(0);
  empty_->setVerticalCenter(EMPTY_ABOVE_MIDDLE);
  empty_->setHorizontalAlign(BoxLayout::MIDDLE);
  empty_->setGap(EMPTY_GAP);
  const auto icon = empty_->add<BitmapImage>(kind.icon);
  icon->setSize(EMPTY_ICON_SIZE, EMPTY_ICON_SIZE);
  empty_->add<Label>(styles::BlackLabel_34, kind.empty);
  advice = empty_->add<Label>(styles::GrayLabel_28_center_wrap, kind.advice);
  advice->setWidth(ADVICE_WIDTH);

  const auto edit = addAction("编辑", [this] { toggleEditing(); });
  list->onEditing = [this, edit](bool editing) {
    edit->setText(editing ? "完成" : "编辑");
    catchUp();
  };
  list->addEventListener(ListBase::SCROLL, [this](EventObject&) { catchUp(); });
  addEventListener(TOGGLE_CURRENT_VIEW, [this](EventObject&) { loadInFront(); });
  hear(NEW_DAY, [this] {
    isBehind_ = true;
    catchUp();
  });
  hear(ChatListEvent::RECEIVE_NEW_MESSAGE, [this](const NewMessageNotice& notice) {
    // Also reload the rows for a notice about a chat message: the same notice is sent when a contact's name or presence
    // has changed.
    if (notice.type != kind_.feed && notice.type != RecentMessageType::RECENT_MESSAGE_CHATMESSAGE) return;
    isBehind_ = true;
    catchUp();
  });
}

void LeadListScreen::addedToStage() {
  Screen::addedToStage();
  stage()->addEventListener(Stage::ACTIVATE, listener(this, &LeadListScreen::onActivate));
}

// Does not load the rows while the merchant is editing the list, because that would clear the selection. Does not load
// them either while the merchant does not see this screen, because they would count as seen.
void LeadListScreen::loadInFront() {
  const ViewNavigator& navigator = ViewNavigator::instance();
  isBehind_ = list->editing() || !navigator.appIsActivate;
  if (!isBehind_ && navigator.isInFront(*this)) load();
}

void LeadListScreen::catchUp() {
  if (isBehind_ && list->scrollPosition() <= 0) loadInFront();
}

void LeadListScreen::addHelp(const Request<>& request) {
  const auto help = headerBar->add<Group>();
  help->setBackgroundAlpha(0);
  help->setRight(HELP_RIGHT);
  help->setTop(headerBar->headBarTop);
  help->setSize(HELP_WIDTH, headerBar->headBarContentHeight);
  const auto sign = help->add<BitmapImage>("resource3_0/icon/helpWhite.png");
  sign->centerInParent();
  help->addEventListener(TouchEvent::CLICK, [this, request](EventObject&) { ask(request); });
}

void LeadListScreen::toggleEditing() {
  if (list->items()->count() == 0) return showWarning(kind_.nothingToEdit);
  list->setEditing(!list->editing());
  if (list->editing()) ReportLog::report(kind_.editReport);
}

void LeadListScreen::withContact(const QString& uid, const std::function<void()>& goOn) {
  ask(ChatListEvent::GET_FRIEND_BY_UID, uid, Cover::BUSY, goOn).orSay(NO_CHAT);
}

}  // namespace velmora
