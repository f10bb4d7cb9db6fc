#include "platform/android/Extensions.h"

#include "runtime/Amf3.h"

namespace velmora {

bool PackageManager::hasApplication(const QString& packName, const QString& actvityName) {
  return asBoolean(callNativeFuntion("hasApplication", {packName, actvityName}));
}

void PackageManager::uninstallApplication(const QString& packName) {
  callNativeFuntion("uninstallApplication", {packName});
}

QString PhoneStatManager::getIncomingNumber() {
  return asTextOrEmpty(callNativeFuntion("getIncomingNumber"));
}

void PhoneStatManager::popupDialog(const QString& id, const QString& title, const QString& msg) {
  callNativeFuntion("popupDialog", {id, title, msg});
}

QString PhoneStatManager::getInfoId() {
  return asTextOrEmpty(callNativeFuntion("getInfoId"));
}

void PhoneStatManager::onStatusEventReceived(StatusEvent& event) {
  dispatchEvent(EventObject(event.code));
}

int Record::startRecord(const QString& path, const QString& fileName) {
  if (asBoolean(callNativeFuntion("isRecording"))) stopRecord();
  callNativeFuntion("initRecord");
  return asInteger(callNativeFuntion("startRecord", {path, fileName}));
}

void Record::stopRecord() {
  callNativeFuntion("stopRecord");
}

void Record::onStatusEventReceived(StatusEvent& event) {
  if (event.level == PlatformConstant::RECORD_AMPLITUDE)
    dispatchEvent(RecordEvent(asInteger(std::trunc(event.code.toDouble()))));
}

AlarmManager::AlarmManager() : Extention("alarmcontext") {
  callNativeFuntion("createManager");
}

void AlarmManager::start(int time) {
  callNativeFuntion("start", {time});
}

void AlarmManager::stop() {
  callNativeFuntion("stop");
}

void AlarmManager::onStatusEventReceived(StatusEvent& event) {
  if (event.code == PlatformConstant::ALARM_ONTIME)
    dispatchEvent(EventObject(event.code));
  else
    dispatchEvent(event);
}

int PlaySound::play(const QString& path) {
  return asInteger(callNativeFuntion("playSound", {path}));
}

int PlaySound::stop() {
  return asInteger(callNativeFuntion("stopSound"));
}

void PlaySound::onStatusEventReceived(StatusEvent& event) {
  if (event.level == PlatformConstant::PLAYER_STATE) dispatchEvent(EventObject(event.level));
}

bool FileManager::hasSDCard() {
  return asBoolean(callNativeFuntion("hasSDCard"));
}

int FileManager::openImage(const QString& path) {
  return asInteger(callNativeFuntion("openImage", {path}));
}

bool Mipush::registerPush() {
  callNativeFuntion("registerPush");
  return true;
}

QString Mipush::getIMEI() {
  return asTextOrEmpty(callNativeFuntion("getIMEI"));
}

QString Mipush::getMAC() {
  return asTextOrEmpty(callNativeFuntion("getMAC"));
}

NetWorkManager::NetWorkManager() : Extention("networkcontext") {
  callNativeFuntion("createManager");
}

bool NetWorkManager::isAvailable() {
  return asBoolean(callNativeFuntion("isAvailable")) || hasFailed();
}

QString NetWorkManager::getType() {
  return asText(callNativeFuntion("getType"));
}

void NetWorkManager::set() {
  callNativeFuntion("set");
}

void SystemManager::backHome() {
  callNativeFuntion("backHome");
}

bool SystemManager::setPrimaryClip(const QString& str) {
  return asBoolean(callNativeFuntion("setPrimaryClip", {str}));
}

NotificationExtension::NotificationExtension() : Extention("notification") {
  callNativeFuntion("createManager");
}

void NotificationExtension::cancel(const QString& notificationCode) {
  callNativeFuntion("cancel", {notificationCode});
}

void NotificationExtension::cancelAll() {
  callNativeFuntion("cancelAll");
}

QString NotificationExtension::notifyUser(const QString& notificationCode, const NotificationVo& notification) {
  // The native code stores the action data as bytes, and returns them unchanged.
  const QVariantMap record{
      {"actionData", notification.actionData.isValid() ? Amf3::encode(notification.actionData) : QVariant()},
      {"actionLabel", notification.actionLabel},
      {"alertPolicy", notification.alertPolicy},
      {"body", notification.body},
      {"cancelOnSelect", notification.cancelOnSelect},
      {"hasAction", notification.hasAction},
      {"iconType", notification.iconType},
      {"numberAnnotation", notification.numberAnnotation},
      {"ongoing", notification.ongoing},
      {"playSound", notification.playSound},
      {"repeatAlertUntilAcknowledged", notification.repeatAlertUntilAcknowledged},
      {"tickerText", notification.tickerText},
      {"title", notification.title},
      {"vibrate", notification.vibrate}};
  return asText(callNativeFuntion("notify", {notificationCode, record}));
}

void NotificationExtension::onStatusEventReceived(StatusEvent& event) {
  if (event.code != "notificationSelected") {
    dispatchEvent(event);
    return;
  }
  const auto data = Amf3::decode(callNativeFuntion("getSelectedNotificationData").toByteArray());
  const QString code = asTextOrEmpty(callNativeFuntion("getSelectedNotificationCode"));
  dispatchEvent(NotificationEvent(code, data ? data->value : QVariant()));
}

AndContactExt::AndContactExt() : Extention("andcontactcontext") {
  addStatusEventListener();
}

QString AndContactExt::getAllContact() {
  return asText(callNativeFuntion("getAllContact"));
}

QString AndContactExt::getHistoryContact(int limit) {
  return asText(callNativeFuntion("getHistoryContact", {limit}));
}

void AndContactExt::startLocation() {
  callNativeFuntion("startLocation");
}

void AndContactExt::stopLocation() {
  callNativeFuntion("stopLocation");
}

void AndContactExt::setLocation(bool isOpenGps, int timeSpan, int poiNum) {
  callNativeFuntion("setLocation", {isOpenGps, timeSpan, poiNum});
}

void AndContactExt::getNowLocation() {
  callNativeFuntion("requestLocation");
}

void AndContactExt::sendSMS(const QString& phoneNumbers, const QString& content) {
  callNativeFuntion("sendSMS", {phoneNumbers, content});
}

void AndContactExt::actionSetting() {
  callNativeFuntion("actionSetting");
}

void AndContactExt::onStatusEventReceived(StatusEvent& event) {
  if (event.code == FixEvent::GET_LOCATION_COMPLETE)
    dispatchEvent(FixEvent(event.level));
  else if (event.code == PlatformConstant::GET_ADDRESS_COMPLETE ||
           event.code == PlatformConstant::GET_HISTORYCALL_COMPLETE)
    dispatchEvent(EventObject(event.code));
}

}  // namespace velmora
