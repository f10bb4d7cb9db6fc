#include "platform/android/AndroidManagers.h"

#include "platform/DeviceHint.h"
#include "runtime/Guard.h"
#include "utils/SmsManager.h"

namespace velmora {

void AndNetWorkManager::set() {
  if (!settings_) settings_ = std::make_unique<AndContactExt>();
  settings_->actionSetting();
  if (!settings_->isSupported()) DeviceHint::show("请在系统设置中检查网络连接");
}

int AndFileManager::openImage(const QString& path) {
  if (!files_.isSupported()) DeviceHint::show("此设备不能显示图片");
  return files_.openImage(path);
}

Mipush& AndPushManager::push() {
  if (!push_) push_ = std::make_unique<Mipush>();
  return *push_;
}

QString AndPushManager::imei() {
  if (imei_.isEmpty()) imei_ = push().getIMEI();
  return imei_;
}

void AndPushManager::registerPush(const QString&, std::function<void(const QString&)> callback) {
  push().registerPush();
  // The device's number (IMEI) serves as its registration id.
  const QString number = imei();
  if (callback) guarded("PUSH注册异常：", [&] { callback(number); });
}

AndContactExt& AndSystemManager::contacts() {
  if (!contacts_) contacts_ = std::make_unique<AndContactExt>();
  return *contacts_;
}

QString AndSystemManager::getPhoneAddress() {
  phoneAddressData = contacts().getAllContact();
  if (phoneAddressData.isNull()) DeviceHint::show("读取不到通讯录");
  return phoneAddressData;
}

QString AndSystemManager::getHistoryContact(int limit) {
  historyContactData = contacts().getHistoryContact(limit);
  if (historyContactData.isNull()) DeviceHint::show("读取不到通话记录");
  return historyContactData;
}

void AndSystemManager::sendSMS(const QString& numbers, const QString& message) {
  contacts().sendSMS(SmsManager::recipients(numbers, ';'), message);
  if (!contacts().isSupported()) DeviceHint::show("此设备不能发短信");
}

AndPhoneListenerManager::AndPhoneListenerManager() {
  phone_.addEventListener(PhoneStatManager::EVENT_INCOMING, listener(this, &AndPhoneListenerManager::onIncoming));
  phone_.addEventListener(PhoneStatManager::EVENT_MORE, listener(this, &AndPhoneListenerManager::onMore));
  phone_.addEventListener(PhoneStatManager::EVENT_OFF, listener(this, &AndPhoneListenerManager::onOff));
}

void AndPhoneListenerManager::showResume(const QJsonObject& resume) {
  if (const auto card = ResumeCard::of(resume)) phone_.popupDialog(card->id, card->title, card->message);
}

void AndPhoneListenerManager::onMore(EventObject&) {
  const auto resume = QJsonDocument::fromJson(phone_.getInfoId().toUtf8());
  if (resume.isObject()) showResumeInfoView(resume.object());
}

void AndPhoneListenerManager::onOff(EventObject&) {
  dispatchEvent(PhoneListenerEvent(PhoneListenerEvent::REMOVE_PHONE_LISTENER));
}

AndLocationManager::AndLocationManager() {
  phone_.addEventListener(AndContactExt::FixEvent::GET_LOCATION_COMPLETE, listener(this, &AndLocationManager::onFix));
}

void AndLocationManager::setLocation(bool, int timeSpanMs) {
  phone_.setLocation(false, timeSpanMs, NEAR_PLACES);
}

void AndLocationManager::findNow() {
  phone_.getNowLocation();
  if (!phone_.isSupported()) reportNoPosition();
}

void AndLocationManager::onFix(AndContactExt::FixEvent& event) {
  const QStringList fields = event.data.split("###");
  const auto number = [&](int index) {
    bool fits = false;
    const double value = fields.value(index).trimmed().toDouble(&fits);
    return fits ? value : LocationVo::NONE;
  };
  const auto fix = std::make_shared<LocationVo>();
  fix->time = fields.value(0);
  fix->errorCode = fields.value(1).toInt();
  fix->b_latitude = number(2);
  fix->b_lontitude = number(3);
  fix->radius = number(4);
  fix->addr = fields.value(5);
  take(fix);
}

}  // namespace velmora
