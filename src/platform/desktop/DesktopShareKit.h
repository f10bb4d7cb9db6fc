#pragma once

#include "platform/ShareKit.h"
#include "runtime/Clock.h"

namespace velmora {

// Copies, or writes a short message. The social networks need a phone: for them the text goes to the clipboard, the
// user is told, and the share counts as failed.
class DesktopShareKit : public IShareKit {
 public:
  // Set in the error of a share that failed: the user has heard why.
  static constexpr char TOLD[] = "told";

  void open(const QString&, bool) override {}
  void configure(const std::vector<Target>&, const QJsonObject&) override {}
  void share(Target target, const ShareContent& content) override;
};

}  // namespace velmora
