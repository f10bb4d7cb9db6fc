/*
 * Provides file, network and push services on a desktop. Pictures are checked and then handed to
 * the system. The network state comes from Qt's network information, or from a look at the
 * interfaces if that knows nothing. Push registration only passes the number from push.json to the
 * callback.
 */
#include "platform/desktop/DesktopManagers.h"

#include <QtGui/QImageReader>
#include <QtNetwork/QHostAddress>
#include <QtNetwork/QNetworkInformation>
#include <QtNetwork/QNetworkInterface>

#include "model/Config.h"
#include "platform/DeviceHint.h"
#include "platform/DeviceLinks.h"
#include "platform/desktop/DeviceFiles.h"
#include "runtime/Guard.h"

namespace velmora {

bool DesktopFileManager::hasSDCard() {
  const QString folder = Settings::instance().dataPath();
  // mkpath() also succeeds for an existing folder, so this check creates the folder when it is
  // first needed.
  return QDir().mkpath(folder) && QFileInfo(folder).isWritable();
}

int DesktopFileManager::openImage(const QString& path) {
  if (!QFileInfo(path).isFile()) {
    DeviceHint::show(Config::DEVICE_NO_IMAGE);
    return 0;
  }
  // Open pictures only: the desktop might run a file of another type.
  QImageReader reader(path);
  // The content decides, not the ending: a text file renamed to photo.png is turned down.
  reader.setDecideFormatFromContent(true);
  if (!reader.canRead()) {
    DeviceHint::show("该文件不是图片");
    return 0;
  }
  return DeviceLinks::handOver(QUrl::fromLocalFile(QFileInfo(path).absoluteFilePath())) ? 1 : 0;
}

DesktopNetWorkManager::DesktopNetWorkManager() {
  QNetworkInformation::loadDefaultBackend();
}

bool DesktopNetWorkManager::hasNetwork() {
  using Reachability = QNetworkInformation::Reachability;
  const auto* const information = QNetworkInformation::instance();
  // Only a definite answer counts here; without a backend or with an unknown state, the interfaces
  // decide. A state such as Local, without internet access, still counts as a network.
  if (information && information->reachability() != Reachability::Unknown)
    return information->reachability() != Reachability::Disconnected;
  const auto interfaces = QNetworkInterface::allInterfaces();
  return std::any_of(interfaces.begin(), interfaces.end(), [](const QNetworkInterface& one) {
    // The loopback interface also runs on a computer that is offline, so it must not count.
    return one.flags().testFlag(QNetworkInterface::IsRunning) && !one.flags().testFlag(QNetworkInterface::IsLoopBack) &&
           !one.addressEntries().isEmpty();
  });
}

bool DesktopNetWorkManager::isAvailable() {
  const auto& servers = Settings::instance().imServer;
  const auto isHere = [](const ServerAddress& server) {
    return server.host == "localhost" || QHostAddress(server.host).isLoopback();
  };
  return std::any_of(servers.begin(), servers.end(), isHere) || hasNetwork();
}

QString DesktopNetWorkManager::getType() {
  const auto* const information = QNetworkInformation::instance();
  if (!hasNetwork()) return PlatformConstant::NETWORKNONE;
  // Ethernet and an unknown medium are reported as WIFI, too.
  const bool cellular = information && information->transportMedium() == QNetworkInformation::TransportMedium::Cellular;
  return cellular ? PlatformConstant::MOBILE : PlatformConstant::WIFI;
}

void DesktopNetWorkManager::set() {
  const std::pair<const char*, QStringList> programs[] = {{"gnome-control-center", {"network"}},
                                                          {"systemsettings", {"kcm_networkmanagement"}},
                                                          {"nm-connection-editor", {}}};
  // Takes the first program that is installed and starts. If one fails to start, the next is
  // tried, and the hint appears only after the last.
  for (const auto& [name, arguments] : programs)
    if (const QString program = QStandardPaths::findExecutable(name); !program.isEmpty())
      if (QProcess::startDetached(program, arguments)) return;
  DeviceHint::show("请在系统设置中检查网络连接");
}

QString DesktopPushManager::imei() {
  // An empty result is not kept, so the file is read again on each call until it contains a
  // number.
  if (imei_.isEmpty()) imei_ = DeviceFiles::read("push.json")["imei"].toString("");
  return imei_;
}

void DesktopPushManager::registerPush(const QString&, std::function<void(const QString&)> callback) {
  const QString number = imei();
  // told_ is set only when the number is empty, which limits the warning to one per object. The
  // callback runs even then, with the empty number.
  if (number.isEmpty() && !std::exchange(told_, true))
    DLogger::log("此设备不支持推送，退出后收不到新消息", DLogger::WARN);
  if (callback) guarded("PUSH注册异常：", [&] { callback(number); });
}

}  // namespace velmora
