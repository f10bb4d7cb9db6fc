#include "contacts/NoticeKeeper.h"

#include "contacts/ContactEvents.h"
#include "mvc/Framework.h"

namespace velmora {

void NoticeKeeper::keep(const QStringList& key, Storing store) {
  if (std::ranges::find(waiting_, key, &Notice::key) == waiting_.end()) waiting_.push_back({key, std::move(store)});
  storeWaiting();
  if (!waiting_.empty()) Framework::getInstance().broadcast(IMEvent::NOTICE_NOT_STORED);
}

void NoticeKeeper::storeWaiting() {
  while (!waiting_.empty()) {
    // Take the notice out of the queue before it is stored: if store() throws, the notice must not block the others.
    Notice oldest = std::move(waiting_.front());
    waiting_.pop_front();
    if (oldest.store()) continue;
    waiting_.push_front(std::move(oldest));
    return again_.start(STORE_AGAIN_MS, [this] { storeWaiting(); });
  }
}

}  // namespace velmora
