#include "screens/web/WebPage.h"

#include <QtGui/QPainter>

#include "runtime/Stage.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

// A web page is laid out for 160 DPI, as on a phone, and a design unit is a pixel of a 320 DPI screen.
constexpr double UNITS_PER_PAGE_PIXEL = 2;

}  // namespace

void WebPage::load(const QString& address) {
  const QUrl link = webLink(address);
  if (link.isEmpty()) return fail();
  if (startEngine()) engine_->load(link);
}

void WebPage::loadText(const QString& html) {
  address_.clear();
  if (startEngine()) engine_->loadText(html);
}

void WebPage::close() {
  failure_.stop();
  if (engine_) engine_->client = nullptr;
  engine_.clear();
  placed_.reset();
  frames_.end();
  if (unplaced_) unplaced_.release()->deleteLater();  // the engine may be calling this WebPage right now
  address_.clear();
  pictureAged();
  if (const auto alert = alert_.lock()) alert->removeFromParent();
}

bool WebPage::startEngine() {
  failure_.stop();
  if (engine_) return true;
  unplaced_ = makeEngine();
  if (!unplaced_) {
    fail();
    return false;
  }
  engine_ = unplaced_.get();
  engine_->client = this;
  invalidateDisplayList();
  return true;
}

// Closes the page, and sends FAILED a moment later: the caller of load() must not receive the event before load() has
// returned.
void WebPage::fail() {
  close();
  failure_.start(0, [this] { loadFinished(false); });
}

void WebPage::updateDisplayList(double width, double) {
  if (!engine_) return;
  engine_->setPageWidth(width / UNITS_PER_PAGE_PIXEL);
  if (placed_) return placed_->setArea(area());
  if (!stage() || !stage()->host()) return;
  placed_ = std::make_unique<NativeWidget>(*this, std::move(unplaced_), area());
  frames_ = stage()->onFrame([this] {
    if (isLive()) picture_ = {};
  });
}

void WebPage::paint(QPainter& painter) {
  painter.fillRect(area(), Qt::white);
  if (!engine_) return;
  if (isLive()) {
    // In the window, the real page lies above this element, so paint nothing there. Paint a picture of the page only
    // into other devices, such as the image of snapshot().
    if (painter.device() != stage()->host()) painter.drawImage(area(), engine_->picture());
    return;
  }
  if (picture_.isNull()) picture_ = engine_->picture();
  painter.drawImage(area(), picture_);
}

void WebPage::pageReadable() {
  pictureAged();
  dispatchEvent(EventObject(READABLE));
}

void WebPage::pageLost() {
  close();
  dispatchEvent(EventObject(LOST));
}

// Shows a text or a question of the page in an alert. "确定" (OK) answers yes, any other way to close the alert answers
// no. The no is delayed: "确定" also closes the alert, and only the first answer counts. If the page is not on the
// screen in front, answers no without an alert.
void WebPage::pageSays(const QString& text, bool isQuestion, std::function<void(bool)> answer) {
  const auto screen = ViewNavigator::instance().currentView();
  if (!screen || !screen->contains(this)) return answer(false);
  const auto yes = [answer] { answer(true); };
  const auto alert = isQuestion ? AlertView::ask(text, yes) : AlertView::ask(text, {{"确定", {yes}}});
  alert->addEventListener(REMOVED, Listener([answer](EventObject&) { callLater(0, [answer] { answer(false); }); }));
  alert_ = alert;
}

void WebPage::loadFinished(bool succeeded) {
  pictureAged();
  dispatchEvent(EventObject(succeeded ? FINISHED : FAILED));
}

void WebPage::addressChanged(const QUrl& address) {
  address_ = address;
  dispatchEvent(EventObject(ADDRESS_CHANGED));
}

void WebPage::pictureAged() {
  picture_ = {};
  if (!isLive()) repaint();
}

}  // namespace velmora
