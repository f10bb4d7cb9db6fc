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
  // Android's token is a text. An iOS token has hexadecimal digits, which are converted to bytes. If their number is
  // odd, append a 0.
  const bool isName = PlatformManager::instance().platformType() == PlatformConstant::TYPE_ANDROID;
  Config::TOCKEN_ID = isName ? token.toUtf8() : QByteArray::fromHex(token.toLatin1() + (token.size() % 2 ? "0" : ""));
}

}  // namespace velmora
