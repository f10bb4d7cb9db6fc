#pragma once

#include "platform/ShareKit.h"
#include "runtime/Clock.h"

namespace velmora {

// Shares texts on a desktop: by SMS, if there is a program for it. For all other targets, copies the text to the
// clipboard and tells the user so; the share counts as failed.
class DesktopShareKit : public IShareKit {
 public:
  // Set in ShareEvent::error if the user has already been told why the share failed, so that no second hint is shown.
  static constexpr char TOLD[] = "told";

  void open(const QString&, bool) override {}
  void configure(const std::vector<Target>&, const QJsonObject&) override {}
  void share(Target target, const ShareContent& content) override;
};

}  // namespace velmora
