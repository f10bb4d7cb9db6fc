#include "screens/web/PageFrame.h"

#include "screens/Placeholder.h"

namespace velmora {

PageFrame::PageFrame() : placeholder_(add<Placeholder>([this] { start(); })) {
  for (Element* const part : std::initializer_list<Element*>{this, page.get()}) {
    part->setLeft(0);
    part->setRight(0);
    part->setTop(0);
    part->setBottom(0);
  }
  page->addEventListener(WebPage::FINISHED, [this](EventObject&) { end(true); });
  page->addEventListener(WebPage::FAILED, [this](EventObject&) { end(false); });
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
  deadline_.start(deadlineMs, [this] { end(false); });
  load_();
}

void PageFrame::end(bool hasCome) {
  deadline_.stop();
  if (hasCome) {
    placeholder_->hide();
  } else {
    page->close();
    placeholder_->showFailed("页面加载失败");
  }
  if (onEnd) onEnd(hasCome);
}

}  // namespace velmora
