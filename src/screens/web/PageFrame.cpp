#include "screens/web/PageFrame.h"

#include "screens/Placeholder.h"

namespace velmora {

PageFrame::PageFrame() : placeholder_(add<Placeholder>([this] { load(address_); })) {
  for (Element* const part : std::initializer_list<Element*>{this, page.get()}) {
    part->setLeft(0);
    part->setRight(0);
    part->setTop(0);
    part->setBottom(0);
  }
  page->addEventListener(WebPage::FINISHED, [this](EventObject&) {
    deadline_.stop();
    placeholder_->hide();
  });
  page->addEventListener(WebPage::FAILED, [this](EventObject&) { fail(); });
}

void PageFrame::load(const QString& address) {
  address_ = address;
  placeholder_->showLoading();
  deadline_.start(DEADLINE_MS, [this] { fail(); });
  page->load(address);
}

void PageFrame::fail() {
  deadline_.stop();
  page->close();
  placeholder_->showFailed("页面加载失败");
}

}  // namespace velmora
