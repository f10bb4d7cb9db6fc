#pragma once

#include "sql/proxy/PublishProxy.h"

namespace velmora {

// What a form stores of its post unasked: when that goes out, and when nobody can be asked. It outlasts whatever ends
// the form or the app, but not the merchant's wish to throw it away.
class KeptDraft {
 public:
  // False on a full disk.
  bool keep(const PublishData& draft);
  // He wants this version to go out. It may still be held back.
  void handOver(const PublishData& draft) { handedOver_ = draft; }
  // It has gone out.
  void sent(const PublishData& draft) { sent_ = draft; }
  // The site has it.
  void taken(const PublishData& draft);
  // The site has what he had saved himself.
  void forgetSaved(const PublishData& draft);
  // Nothing is unsaved: what he has undone since he handed a version over goes.
  void settle() { putBack(handedOver_); }
  // What he has written is not wanted: the version that is on its way is back, or else what he had saved himself.
  void drop(bool isOnItsWay) { putBack(isOnItsWay ? sent_ : std::nullopt); }

 private:
  void putBack(const std::optional<PublishData>& version);

  std::optional<PublishData> handedOver_, sent_;
  std::optional<std::vector<PublishRow>> before_;  // what was stored before the first copy
  QString msgId_;
};

}  // namespace velmora
