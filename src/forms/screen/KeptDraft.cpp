#include "forms/screen/KeptDraft.h"

namespace velmora {
namespace {

PublishProxy& drafts() {
  return PublishProxy::getInstance();
}

}  // namespace

bool KeptDraft::keep(const PublishData& draft) {
  msgId_ = draft.msgId;
  if (!before_) before_ = drafts().selectPublishMsgById(msgId_);
  return drafts().insertPublishData(draft);
}

void KeptDraft::taken() {
  sent_.reset();
  if (before_) before_->clear();
}

void KeptDraft::takeOver(const PublishData& draft) {
  msgId_ = draft.msgId;
  before_.emplace();
}

void KeptDraft::drop(bool isOnItsWay) {
  if (!before_) return;
  if (isOnItsWay && sent_)
    drafts().insertPublishData(*sent_);
  else if (before_->empty())
    drafts().deletePublishInfo(msgId_);
  else
    drafts().insertPublishData(before_->front());
}

}  // namespace velmora
