#pragma once

#include "sql/proxy/PublishProxy.h"

namespace velmora {

// The draft that a form stores without being asked, so that no input is lost, for example when the app ends. It
// replaces the post's earlier draft, if there is one. If the merchant then discards the input, the earlier draft is
// restored.
class KeptDraft {
 public:
  // Stores the draft; returns false if the disk is full.
  bool keep(const PublishData& draft);
  // Call it when the merchant publishes this version. settle() then keeps it as the draft, since publishing may fail.
  void handOver(const PublishData& draft) { handedOver_ = draft; }
  // Call it right before this version is sent to the site. If the merchant discards the input before the site answers,
  // drop() keeps this version as a draft, since publishing may still fail.
  void sent(const PublishData& draft) { sent_ = draft; }
  // Call it when the site has accepted this version, which this form has sent. settle() and drop() then no longer
  // restore the version given to handOver() or the draft from before the first keep().
  void taken(const PublishData& draft);
  // Call it when the site has accepted `draft` from another form; for this form's own version, call taken(). If the
  // draft from before the first keep() is this version, settle() and drop() no longer restore it.
  void forgetSaved(const PublishData& draft);
  // Call it when the form has no unsaved input, for example after the merchant has undone an edit. Replaces the draft
  // stored by keep(): by the version given to handOver() or, if there is none, by the draft from before the first
  // keep(). Deletes the draft if there is neither.
  void settle() { putBack(handedOver_); }
  // Call it when the merchant discards the input. Restores the draft from before the first keep(), or deletes the
  // stored one if there was none before. Exception: if the post is being published (`isOnItsWay`) and sent() was
  // called, the version given to sent() becomes the draft, since publishing may still fail.
  void drop(bool isOnItsWay) { putBack(isOnItsWay ? sent_ : std::nullopt); }

 private:
  void putBack(const std::optional<PublishData>& version);

  std::optional<PublishData> handedOver_, sent_;
  // The draft from before the first keep(), which settle() and drop() restore. Empty: there is none to restore, so they
  // delete the stored draft. nullopt: keep() was not called yet, or its draft was published, so they change nothing.
  std::optional<std::vector<PublishRow>> before_;
  QString msgId_;
};

}  // namespace velmora
