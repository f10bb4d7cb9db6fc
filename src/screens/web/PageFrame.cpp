#include "screens/web/PageFrame.h"

#include "runtime/Frames.h"
#include "runtime/Stage.h"
#include "screens/Placeholder.h"

namespace velmora {

PageFrame::PageFrame() : placeholder_(add<Placeholder>([this] { start(); })) {
  for (Element* const part : std::initializer_list<Element*>{this, page.get()}) part->fillBetween(0, 0);
  for (const char* type : {WebPage::READABLE, WebPage::FINISHED})
    page->addEventListener(type, [this](EventObject&) { end(true); });
  page->addEventListener(WebPage::FAILED, [this](EventObject&) { end(false); });
  page->addEventListener(WebPage::LOST, [this](EventObject&) { end(false, "页面意外关闭"); });
}

void PageFrame::load(const QString& address, qint64 deadlineMs) {
  load([address] { return address; }, deadlineMs);
}

void PageFrame::load(const std::function<QString()>& address, qint64 deadlineMs) {
  load_ = [this, address] { page->load(address()); };
  start(deadlineMs);
}

void PageFrame::loadText(const QString& html) {
  load_ = [this, html] { page->loadText(html); };
  start();
}

void PageFrame::start(qint64 deadlineMs) {
  placeholder_->showLoading();
  deadline_.stop();
  seenAt_ = {NONE, NONE};
  frames_ = Frames::each([this, deadlineMs] { loadWhenSeen(deadlineMs); });
}

// Loads the page as soon as this element is visible and no longer moves. The first page starts the web engine, which
// blocks the window for a moment. Before that, the screen must have finished sliding in, and the busy wheel must be
// painted.
void PageFrame::loadWhenSeen(qint64 deadlineMs) {
  if (!stage()) return;
  const QPointF at = toStage({});
  if (std::exchange(seenAt_, at) != at || at.x() < 0 || at.x() >= stage()->width()) return;
  frames_.end();
  deadline_.start(deadlineMs, [this] { end(false); });
  load_();
}

void PageFrame::end(bool hasCome, const char* reason) {
  deadline_.stop();
  if (hasCome) {
    placeholder_->hide();
  } else {
    page->close();
    placeholder_->showFailed(reason);
  }
  if (onEnd) onEnd(hasCome);
}

}  // namespace velmora
