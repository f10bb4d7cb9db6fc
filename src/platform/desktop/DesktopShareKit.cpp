/*
 * Hands an SMS to the system as a link and copies the content for other targets to the clipboard.
 * The result follows as an event through callLater(), with success only if the link was handed
 * over.
 */
#include "platform/desktop/DesktopShareKit.h"

#include <QtGui/QClipboard>

#include "platform/DeviceHint.h"
#include "platform/DeviceLinks.h"

namespace velmora {
namespace {

// Returns the text to copy. For QQ and QZone it also contains the title and its link, which these networks show.
QString whatIsShown(IShareKit::Target target, const ShareContent& content) {
  if (target != IShareKit::QQ && target != IShareKit::QZONE) return content.text;
  QStringList parts{content.title, content.text};
  // Avoids saying the same twice: the title "Job: cook" with the text "cook" gives only the title.
  if (content.title.endsWith(content.text)) parts.removeLast();
  parts.removeAll(QString());
  return (parts.join("：") + ' ' + content.titleUrl).trimmed();
}

}  // namespace

void DesktopShareKit::share(Target target, const ShareContent& content) {
  bool done = false;
  if (target == SMS) {
    QUrl link("sms:");
    // Encoding the whole text keeps its special characters from splitting the query: "a&b" becomes
    // "a%26b". StrictMode takes the string as already encoded.
    link.setQuery("body=" + QUrl::toPercentEncoding(content.text), QUrl::StrictMode);
    done = DeviceLinks::handOver(link);
  } else {
    QGuiApplication::clipboard()->setText(whatIsShown(target, content));
    DeviceHint::show("此设备没有安装该应用，内容已复制，可粘贴后分享");
  }
  callLater(0, bound([this, target, done] {
              dispatchEvent(done ? ShareEvent(ShareEvent::SHARE_STATUS, target, ShareEvent::SUCCESS)
                                 : ShareEvent(ShareEvent::SHARE_STATUS, target, ShareEvent::FAIL, {{TOLD, true}}));
            }));
}

}  // namespace velmora
