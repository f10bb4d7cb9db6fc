#include "businesspay/parts/Promoted.h"

#include "events/IMEvent.h"
#include "mvc/Framework.h"
#include "platform/PlatformManager.h"

namespace velmora {

void Promoted::refreshDetail() const {
  Framework::getInstance().broadcast(IMEvent::REFRESH_ESTATE_DETAIL_VIEW, listing, channel);
}

bool Commits::begin(const Promoted& post) {
  if (underWay_.contains(post.id())) return false;
  underWay_.insert(post.id());
  Framework::getInstance().broadcast(progress_, post.id(), BEGUN);
  return true;
}

void Commits::end(const Promoted& post, Step step) {
  underWay_.remove(post.id());
  Framework::getInstance().broadcast(progress_, post.id(), step);
  if (step != UNSENT) post.refreshDetail();
}

QString buyersImei() {
  return PlatformManager::instance().pushManager().imei();
}

}  // namespace velmora
