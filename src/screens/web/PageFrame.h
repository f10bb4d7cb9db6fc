#pragma once

#include "screens/web/WebPage.h"
#include "ui/component/Group.h"

namespace velmora {

class Placeholder;

// A web page that shows a busy wheel while it loads, and a button to try again if that fails or takes too long. It
// fills its parent. It begins to load when the parent has finished sliding in.
class PageFrame : public Group {
 public:
  static constexpr qint64 DEADLINE_MS = 30'000;

  PageFrame();

  const std::shared_ptr<WebPage> page = add<WebPage>();
  // Called with true when a page can be read, and with false when the button to try again has appeared in its place.
  // One page can cause several calls, such as one when it can be read, and another when its load has ended.
  std::function<void(bool hasCome)> onEnd;

  // Loads the page. `deadlineMs` applies to the first try only; if the merchant tries again, it is DEADLINE_MS.
  void load(const QString& address, qint64 deadlineMs = DEADLINE_MS);
  // Calls `address` for each try, so that each can have an address of its own.
  void load(const std::function<QString()>& address, qint64 deadlineMs = DEADLINE_MS);
  void loadText(const QString& html);

 private:
  void start(qint64 deadlineMs = DEADLINE_MS);
  void loadWhenSeen(qint64 deadlineMs);
  void end(bool hasCome, const char* reason = "页面加载失败");

  const std::shared_ptr<Placeholder> placeholder_;
  std::function<void()> load_;
  Timer deadline_;
  Subscription frames_;  // runs in each frame until this element is visible and at rest, and then loads the page
  QPointF seenAt_;
};

}  // namespace velmora
