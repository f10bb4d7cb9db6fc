#include "services/recruiter/ZPUserInfoManager.h"

#include "model/Chat.h"
#include "model/Config.h"
#include "model/WorkBenchData.h"
#include "platform/PlatformManager.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/core/ApplicationInfo.h"
#include "utils/WebLink.h"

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

void ZPUserInfoManager::getZPUserVipInfo(const Reply<Nothing>& reply) {
  const QString uid = userInfo->selfUid;
  const Parameters who{{"uid", uid},
                       {"platformType", PlatformManager::instance().platformType()},
                       {"dpi", IMApplicationInfo::currentDPI()}};
  const auto take = [this, uid](const Json& profile) -> std::optional<Nothing> {
    // The login may have been given up, and another user may be logging in by now.
    if (uid != userInfo->selfUid || !profile.isObject()) return std::nullopt;
    takeProfile(profile);
    return Nothing();
  };
  // Wait for the answer twice as long as the login does. The login repeats this request after LOGIN_TIME_OUT, but a
  // late answer to the first request still counts.
  const qint64 patienceMs = 2 * Config::LOGIN_TIME_OUT * 1000;
  hire_.command(ZPInterfaceConfig::GET_USER_INFO_NEW, who, Cookie::NONE).within(patienceMs).read(take, reply);
  zpUserInfo->zpPhoneListenerSwitch = storedSwitch();
}

void ZPUserInfoManager::takeProfile(const Json& profile) {
  const QString company = profile["companyname"].text();
  const QString& user = userInfo->nickName.isEmpty() ? userInfo->account : userInfo->nickName;
  zpUserInfo->setCompanyName(company.isEmpty() ? user : company);
  zpUserInfo->jobType = profile["jobtype"].toInt();
  zpUserInfo->userType = profile["isvip"].toInt();
  zpUserInfo->phone = profile["phone"].text();
  zpUserInfo->contact = profile["contact"].text();
  zpUserInfo->createqy = profile["createqy"].toInt();
  zpUserInfo->createdJob = profile["hasPost"].toInt();
  zpUserInfo->setImageUrl(webLink(profile["imageUrl"].text()).toString());
  WorkBenchData::getInstance().isZPUser = zpUserInfo->userType;
  ChatConfig::SHOW_VISITORS_CARDS = false;
}

bool ZPUserInfoManager::setPhoneListenerValue(int value) {
  zpUserInfo->zpPhoneListenerSwitch = value == 1;
  return CustomKeyValueProxy::getInstance().insert(PHONE_LISTENER, QString::number(value));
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
