#include "services/recruiter/ZPUserInfoManager.h"

#include <QtCore/QJsonObject>

#include "imsocket/IMSocket.h"
#include "imsocket/hire/IHire.h"
#include "model/Chat.h"
#include "platform/PlatformManager.h"
#include "services/recruiter/ZPInterfaceConfig.h"
#include "services/recruiter/ZPReply.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/core/ApplicationInfo.h"

namespace velmora {
namespace {

constexpr char PHONE_LISTENER[] = "zpPhoneListenerSwitch";

int storedSwitch() {
  CustomKeyValueProxy& settings = CustomKeyValueProxy::getInstance();
  const QString value = settings.select(PHONE_LISTENER);
  if (!value.isEmpty()) return value == "1";
  settings.insert(PHONE_LISTENER, "1");
  return 1;
}

}  // namespace

void ZPUserInfoManager::getZPUserVipInfo(const Callback& callback) {
  const QString uid = userInfo->selfUid;
  HireHttpRequestReq item;
  item.cmd = ZPInterfaceConfig::GET_USER_INFO_NEW;
  item.method = HireHttpRequestMethodType::HIRE_HTTP_REQUEST_POST;
  item.postparam = {"uid=" + uid, "platformType=" + PlatformManager::instance().platformType(),
                    "dpi=" + QString::number(IMApplicationInfo::currentDPI())};
  IMSocket::hire().hireHttpRequestReq(item, bound([this, uid, callback](const SocketDataAgent& agent) {
                                        // What comes for a user who is gone says nothing about this one.
                                        const bool loaded = uid == userInfo->selfUid && takeProfile(agent);
                                        if (callback)
                                          callback(loaded ? APIErrorCode::SUCCESS : APIErrorCode::FAIL, agent);
                                      }));
  zpUserInfo->zpPhoneListenerSwitch = storedSwitch();
}

bool ZPUserInfoManager::takeProfile(const SocketDataAgent& agent) {
  zpUserInfo->setCompanyName({});
  zpUserInfo->userType = ZPUserType::NotZPUser;
  const QJsonValue result = zpResult(agent);
  if (!result.isObject()) return false;
  const auto text = [&](const char* key) { return result[QLatin1String(key)].toVariant().toString(); };
  const auto number = [&](const char* key) { return result[QLatin1String(key)].toVariant().toInt(); };

  const QString company = text("companyname");
  const QString& user = userInfo->nickName.isEmpty() ? userInfo->account : userInfo->nickName;
  zpUserInfo->setCompanyName(company.isEmpty() ? user : company);
  zpUserInfo->jobType = number("jobtype");
  zpUserInfo->userType = number("isvip");
  zpUserInfo->phone = text("phone");
  zpUserInfo->contact = text("contact");
  zpUserInfo->createqy = number("createqy");
  zpUserInfo->createdJob = number("hasPost");
  zpUserInfo->setImageUrl(text("imageUrl"));
  ChatConfig::SHOW_VISITORS_CARDS = false;
  return true;
}

void ZPUserInfoManager::setPhoneListenerValue(int value) {
  CustomKeyValueProxy::getInstance().insert(PHONE_LISTENER, QString::number(value));
  zpUserInfo->zpPhoneListenerSwitch = value == 1;
}

void ZPUserInfoManager::cleanLocalData() {
  zpUserInfo->setCompanyName({});
  zpUserInfo->contact = zpUserInfo->phone = QString();
  zpUserInfo->setImageUrl({});
  zpUserInfo->jobType = ZPUserJobType::FULLTIME_JOB;
  zpUserInfo->userType = ZPUserType::NotZPUser;
  zpUserInfo->createqy = zpUserInfo->createdJob = 0;
  ChatConfig::SHOW_VISITORS_CARDS = true;
  zpUserInfo->zpPhoneListenerSwitch = 1;
}

}  // namespace velmora
