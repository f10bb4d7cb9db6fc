/*
 * Loads a page under a time limit. Both load functions store their call in load_, so that start()
 * can repeat it when the placeholder asks for another try. Success, failure and timeout all finish
 * in end().
 */
#include "chat/team/WaitingPage.h"

#include "model/Config.h"

namespace velmora {

WaitingPage::WaitingPage() {
  page_->setPercentWidth(100);
  page_->setPercentHeight(100);
  page_->addEventListener(WebPage::FINISHED, [this](EventObject&) { end(true); });
  page_->addEventListener(WebPage::FAILED, [this](EventObject&) { end(false); });
}

void WaitingPage::load(const QString& address) {
  load_ = [this, address] { page_->load(address); };
  start();
}

void WaitingPage::loadText(const QString& html) {
  load_ = [this, html] { page_->loadText(html); };
  start();
}

void WaitingPage::start() {
  placeholder_->showLoading();
  // Starts before the load, so that even a load that ends at once finds a timer to stop.
  deadline_.start(PATIENCE_MS, [this] { end(false); });
  load_();
}

void WaitingPage::end(bool hasCome) {
  deadline_.stop();
  hasCome ? placeholder_->hide() : placeholder_->showFailed(Config::SERVER_FAIL_TEXT);
  if (onEnd) onEnd(hasCome);
}

}  // namespace velmora
