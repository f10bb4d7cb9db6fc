#include "crm/phone/CRMCommunicationUtils.h"

#include "model/VipUserInfo.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"
#include "runtime/PhoneNumber.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

constexpr char SMS_CONTACTS_SEPARATOR_ANDROID = ';', SMS_CONTACTS_SEPARATOR_IOS = ',';

}  // namespace

void CRMCommunicationUtils::sendSMS(const QStringList& numbers, const QString& text) {
  PlatformManager::instance().systemManager().sendSMS(recipients(numbers), text);
}

QString CRMCommunicationUtils::recipients(QStringList numbers) {
  if (numbers.size() > MAX_USERS) {
    DLogger::log(QString("群发上限：%1,现在为：%2").arg(MAX_USERS).arg(numbers.size()));
    return {};
  }
  for (QString& number : numbers) number = asDialled(SmsManager::recipient(number));
  numbers.removeDuplicates();
  if (PlatformManager::instance().platformType() == PlatformConstant::TYPE_IOS)
    return numbers.join(SMS_CONTACTS_SEPARATOR_IOS);
  if (numbers.size() == 1) return numbers.first() + SMS_CONTACTS_SEPARATOR_ANDROID;
  return numbers.join(SMS_CONTACTS_SEPARATOR_ANDROID);
}

GetCrmPostListReq CRMCommunicationUtils::postsRequest(int vipType, int page, int size) {
  const int trade = vipType == VipUserInfo::QRN_FATHER_TYPE_NULL ? int(QrnFatherType::QRN_FATHER_TYPE_OTHER) : vipType;
  return {{}, quint32(trade), quint32(page), quint32(size)};
}

}  // namespace velmora
