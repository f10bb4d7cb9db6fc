#pragma once

#include "sql/proxy/PublishProxy.h"

namespace velmora {

// What a form stores of its post unasked: when that goes out, and when nobody can be asked. It outlasts whatever ends
// the form or the app, but not the merchant's wish to throw it away.
class KeptDraft {
 public:
  // False on a full disk.
  bool keep(const PublishData& draft);
  // This version goes out.
  void send(const PublishData& draft);
  // The site has that one.
  void taken();
  // The form goes on from one that was kept.
  void takeOver(const PublishData& draft);
  // What he has written since is not wanted: the version that went out is back, or else what he had saved himself.
  void drop(bool keepsSent);

 private:
  std::optional<PublishData> sent_;
  std::optional<std::vector<PublishRow>> before_;  // what was stored before the first copy
  QString msgId_;
  bool isNewer_ = false;  // than the version that went out
};

}  // namespace velmora
