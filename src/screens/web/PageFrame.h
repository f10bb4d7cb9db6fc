#pragma once

#include "screens/web/WebPage.h"
#include "ui/component/Group.h"

namespace velmora {

class Placeholder;

// A web page as a screen shows it: a wheel until it can be read, and the offer to try again when it fails or its server
// stays silent. It fills its parent, and loads once that has come in.
class PageFrame : public Group {
 public:
  static constexpr qint64 DEADLINE_MS = 30'000;

  PageFrame();

  const std::shared_ptr<WebPage> page = add<WebPage>();
  // A page has come, or the offer stands in its place.
  std::function<void(bool hasCome)> onEnd;

  // Another try has the usual deadline.
  void load(const QString& address, qint64 deadlineMs = DEADLINE_MS);
  // Each try has an address of its own.
  void load(const std::function<QString()>& address, qint64 deadlineMs = DEADLINE_MS);
  void loadText(const QString& html);

 private:
  void start(qint64 deadlineMs = DEADLINE_MS);
  void loadWhenSeen(qint64 deadlineMs);
  void end(bool hasCome, const char* reason = "页面加载失败");

  const std::shared_ptr<Placeholder> placeholder_;
  std::function<void()> load_;
  Timer deadline_;
  Subscription frames_;  // until it is seen
  QPointF seenAt_;
};

}  // namespace velmora
