#include "forms/screen/KeptDraft.h"

namespace velmora {
namespace {

PublishProxy& drafts() {
  return PublishProxy::getInstance();
}

}  // namespace

bool KeptDraft::keep(const PublishData& draft) {
  msgId_ = draft.msgId;
  isNewer_ = true;
  if (!before_) before_ = drafts().selectPublishMsgById(msgId_);
  return drafts().insertPublishData(draft);
}

void KeptDraft::send(const PublishData& draft) {
  sent_ = draft;
  isNewer_ = false;
}

void KeptDraft::taken() {
  sent_.reset();
  before_.reset();
  if (isNewer_) before_.emplace();
}

void KeptDraft::takeOver(const PublishData& draft) {
  msgId_ = draft.msgId;
  before_.emplace();
}

void KeptDraft::drop(bool keepsSent) {
  if (!before_) return;
  if (keepsSent && sent_)
    drafts().insertPublishData(*sent_);
  else if (before_->empty())
    drafts().deletePublishInfo(msgId_);
  else
    drafts().insertPublishData(before_->front());
}

}  // namespace velmora
