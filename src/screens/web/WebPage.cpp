#include "screens/web/WebPage.h"

#include <QtGui/QPainter>

#include "runtime/Stage.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr double UNITS_PER_PAGE_PIXEL = 2;  // as on a phone, where a page's pixel is one of a 160 DPI screen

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
  if (unplaced_) unplaced_.release()->deleteLater();  // it may be telling us something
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

// Later, as any other end of a load.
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
    // In the window the page itself lies there.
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

// Whatever closes the alert but "确定" says no; the buttons have the first word. Elsewhere a page does not disturb him.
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
