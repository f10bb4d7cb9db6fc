#pragma once

#include "screens/Placeholder.h"
#include "screens/web/WebPage.h"

namespace velmora {

// A web page with a wheel in its place until it has come, and a button to try again when it fails or takes too long.
class WaitingPage : public Group {
 public:
  static constexpr qint64 PATIENCE_MS = 15'000;

  WaitingPage();

  void load(const QString& address);
  void loadText(const QString& html);

  std::function<void(bool hasCome)> onEnd;

 private:
  void start();
  void end(bool hasCome);

  const std::shared_ptr<WebPage> page_ = add<WebPage>();
  const std::shared_ptr<Placeholder> placeholder_ = add<Placeholder>([this] { start(); });
  std::function<void()> load_;
  Timer deadline_;
};

}  // namespace velmora
