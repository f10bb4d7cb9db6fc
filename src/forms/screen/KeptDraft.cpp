/*
 * Stores a form's input as a draft and remembers in before_ what the first keep() replaced, so
 * that putBack() can undo it.
 */
#include "forms/screen/KeptDraft.h"

#include "forms/screen/PostRecord.h"

namespace velmora {
namespace {

PublishProxy& drafts() {
  return PublishProxy::getInstance();
}

}  // namespace

bool KeptDraft::keep(const PublishData& draft) {
  msgId_ = draft.msgId;
  // Must run before the insert, which replaces the stored draft. Later calls skip it, or before_
  // would hold the form's own input.
  if (!before_) before_ = drafts().selectPublishMsgById(msgId_);
  return drafts().insertPublishData(draft);
}

void KeptDraft::taken(const PublishData& draft) {
  const auto stored = drafts().selectPublishMsgById(msgId_);
  const bool isNewer = !stored.empty() && !isSamePost(stored.front(), draft);
  handedOver_.reset();
  before_.reset();
  // An empty list, unlike nullopt, lets putBack() delete the newer draft.
  if (isNewer) before_.emplace();
}

void KeptDraft::forgetSaved(const PublishData& draft) {
  if (before_)
    std::erase_if(*before_, [&](const auto& one) { return one.msgId == draft.msgId && isSamePost(one, draft); });
}

void KeptDraft::putBack(const std::optional<PublishData>& version) {
  if (!before_) return;
  if (version) {
    drafts().insertPublishData(*version);
  } else if (!before_->empty()) {
    drafts().insertPublishData(before_->front());
    // Brings back the earlier time, by which forgetDraft() recognises a version.
    drafts().updataPublishMsg(msgId_, {{"time", before_->front().time}});
  } else {
    for (const PublishRow& copy : drafts().selectPublishMsgById(msgId_)) forgetDraft(copy);
  }
}

}  // namespace velmora
