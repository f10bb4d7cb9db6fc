/*
 * Passes links to `opener` and shows a hint if that fails. open() first refuses what webLink()
 * does not accept; handOver() skips this check, so that "sms:" links get through.
 */
#include "platform/desktop/DeviceLinks.h"

#include <QtGui/QDesktopServices>

#include "platform/DeviceHint.h"
#include "utils/WebLink.h"

namespace velmora {

std::function<bool(const QUrl&)> DeviceLinks::opener = [](const QUrl& link) { return QDesktopServices::openUrl(link); };

bool DeviceLinks::open(const QUrl& link) {
  if (!webLink(link.toString()).isEmpty()) return handOver(link);
  DeviceHint::show("该链接无法打开");
  return false;
}

bool DeviceLinks::handOver(const QUrl& link) {
  if (opener(link)) return true;
  const QString scheme = link.scheme();
  // For "sms:" these are the recipients without the message: "sms:12,34?body=x" gives "12,34".
  const QString text = link.path();
  if (scheme == "tel")
    DeviceHint::show("此设备不能打电话，请拨打 " + text);
  else if (scheme == "sms")
    DeviceHint::show(text.isEmpty() ? "此设备不能发短信" : "此设备不能发短信，请发送到 " + text);
  else if (link.isLocalFile())
    DeviceHint::show("此设备没有可以打开该文件的程序");
  else
    DeviceHint::show("此设备打不开链接 " + link.toDisplayString());
  return false;
}

}  // namespace velmora
