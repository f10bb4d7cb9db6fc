#include "shell/notices/NotificationManager.h"

#include "model/Config.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"

namespace velmora {

void NotificationManager::startNotification() {
  DLogger::log("Push通道注册");
  PlatformManager::instance().pushManager().registerPush("", take);
}

void NotificationManager::take(const QString& token) {
  if (token.isEmpty()) return DLogger::log("Push tokenId获取失败");
  // Android tells a name, iOS a number in hexadecimal digits, of which the last byte may lack one.
  const bool isName = PlatformManager::instance().platformType() == PlatformConstant::TYPE_ANDROID;
  Config::TOCKEN_ID = isName ? token.toUtf8() : QByteArray::fromHex(token.toLatin1() + (token.size() % 2 ? "0" : ""));
}

}  // namespace velmora
