/*
 * Connects the tab, the lists and the photo view that the board's screens share. Taps on cards
 * arrive as item events and are handed on with their post, while events about published, edited
 * and deleted posts go to each list that follow() has been given. To publish, the screen first
 * asks for the remaining count, and broadcasts the request for the form only if that is above
 * zero.
 */
#include "car/board/QuickBusinessScreen.h"

#include "car/Reports.h"
#include "car/board/QuickItemPicLook.h"
#include "ui/alerts/Hints.h"
#include "utils/Thumbnail.h"

namespace velmora {
namespace {

constexpr QRgb BOARD_GROUND = 0xF5F2F0;

}  // namespace

QuickBusinessScreen::QuickBusinessScreen(const QString& tabPrefix, const UrgentKind& first)
    : tab_(headerBar->add<MySelectListTab>(tabPrefix, first, [this] { showKind(); })) {
  body->setBackgroundColor(BOARD_GROUND);
  onItem(QuickItemEvent::ITEM_PIC_CLICK, [this](const QuickBusinessListVO& post) { showPhotos(post); });
}

void QuickBusinessScreen::leave() {
  const auto photos = photos_.lock();
  // The view may have closed itself after a tap, so both an expired pointer and a destroyed view
  // count as closed.
  photos && !photos->destroyed() ? photos->destroy() : Screen::leave();
}

void QuickBusinessScreen::follow(Pager& list) {
  using namespace CarQuickBusinessListEvent;
  hear(JJPublishEvents::PUBLISH_SUCCESS, [&list] { list.refreshAtTop(); });
  hear(UPDATE_JIQIU_POST_SUCCESS, [&list](const QString&) { list.refresh(); });
  hear(POST_DELETED, [&list](const QString& id) { list.remove(id); });
}

void QuickBusinessScreen::onItem(const char* eventType, std::function<void(const QuickBusinessListVO&)> act) {
  // The cast is unchecked: pass only event types that are dispatched as a QuickItemEvent with its
  // itemData set.
  addEventListener(eventType,
                   [act = std::move(act)](EventObject& event) { act(*static_cast<QuickItemEvent&>(event).itemData); });
}

void QuickBusinessScreen::showPhotos(const QuickBusinessListVO& post) {
  QStringList addresses;
  for (const QString& path : post.pic) addresses += pictureAt(path);
  photos_ = add<QuickItemPicLook>(addresses);
}

void QuickBusinessScreen::publish() {
  ReportLog::report(kind().publishReport);
  // The index is captured now, so the form opens for the kind that was selected at the tap, even
  // if the tab changes before the answer.
  ask(CarQuickBusinessListEvent::GET_PUBLISH_COUNT, {}, Cover::BUSY, [index = kind().index](int left) {
    if (left <= 0) return showWarning(UrgentWords::NO_POSTS_LEFT);
    Framework::getInstance().broadcast(JJPublishEvents::SHOW_JJ_VIEW, index);
  }).orElse([](const Failure& failure) {
    showWarning(failure.code == ResultCode::FAIL_OFFLINE ? UrgentWords::UNSTEADY : UrgentWords::NO_COUNT);
  });
}

}  // namespace velmora
