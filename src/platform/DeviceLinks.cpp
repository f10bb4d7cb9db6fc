#include "platform/DeviceLinks.h"

#include <QtCore/QProcess>
#include <QtCore/QUrlQuery>
#include <QtGui/QClipboard>
#include <QtGui/QDesktopServices>

#include "platform/DeviceHint.h"
#include "utils/WebLink.h"

namespace velmora {

namespace {

constexpr int DESKTOP_ANSWERS_WITHIN_MS = 1000;

// Whether the desktop has no program for links of this scheme, such as "tel". Check it before opening a link: openUrl()
// returns true even if there is no such program.
bool lacksProgramFor(const QString& scheme) {
  QProcess desktop;
  desktop.start("xdg-mime", {"query", "default", "x-scheme-handler/" + scheme}, QIODevice::ReadOnly);
  return desktop.waitForFinished(DESKTOP_ANSWERS_WITHIN_MS) && desktop.readAllStandardOutput().trimmed().isEmpty();
}

// Copies the text of an SMS that the device cannot send, so that the user can paste it elsewhere. Several phone numbers
// are copied, too; a single number is shown in the hint.
void copyInsteadOfSending(const QUrl& message) {
  const QString body = QUrlQuery(message).queryItemValue("body", QUrl::FullyDecoded), numbers = message.path();
  const bool isForMany = numbers.contains(',');
  QStringList copied, names;
  if (!body.isEmpty()) copied += body, names += "内容";
  if (isForMany) copied += numbers, names += "号码";
  if (!copied.isEmpty()) QGuiApplication::clipboard()->setText(copied.join('\n'));
  const bool namesNumber = !isForMany && !numbers.isEmpty();
  DeviceHint::show("此设备不能发短信" + (names.isEmpty() ? QString() : "，" + names.join("和") + "已复制") +
                       (namesNumber ? "，请发送到 " + numbers : QString()),
                   namesNumber ? DeviceHint::TO_NOTE : DeviceHint::WARNING);
}

}  // namespace

std::function<bool(const QUrl&)> DeviceLinks::opener = [](const QUrl& link) {
  const bool isForPhones = link.scheme() == "tel" || link.scheme() == "sms";
  return !(isForPhones && lacksProgramFor(link.scheme())) && QDesktopServices::openUrl(link);
};

bool DeviceLinks::open(const QUrl& link) {
  if (!webLink(link.toString()).isEmpty()) return handOver(link);
  DeviceHint::show("该链接无法打开");
  return false;
}

bool DeviceLinks::handOver(const QUrl& link) {
  const QString scheme = link.scheme();
  const QString text = link.path();
  const bool isOpen = opener(link);
  if (scheme == "tel")
    text.isEmpty() ? DeviceHint::show("没有电话号码")
    : isOpen       ? DeviceHint::show("正在拨打 " + text, DeviceHint::DONE)
                   : DeviceHint::show("此设备不能打电话，请拨打 " + text, DeviceHint::TO_NOTE);
  else if (isOpen)
    return true;
  else if (scheme == "sms")
    copyInsteadOfSending(link);
  else if (link.isLocalFile())
    DeviceHint::show("此设备没有可以打开该文件的程序");
  else
    DeviceHint::show("此设备打不开链接 " + link.toDisplayString(), DeviceHint::TO_NOTE);
  return isOpen;
}

}  // namespace velmora
