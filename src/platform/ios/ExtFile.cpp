/*
 * Forwards device requests to native iOS code by function name. call() and ask() are the gate:
 * without a native context they pass nothing on, and they turn exceptions from native code into
 * log entries. What happens later arrives as a status code in onStatus(), which runs a stored
 * callback or dispatches an event.
 */
#include "platform/ios/ExtFile.h"

#include "platform/PlatformConstant.h"
#include "runtime/DLogger.h"
#include "utils/SmsManager.h"

namespace velmora {

ExtFile::ExtFile() {
  // Objects share one context. The weak pointer does not keep it alive: once nobody holds it, the
  // next object creates a new one.
  static std::weak_ptr<NativeContext> shared;
  try {
    ext = shared.lock();
    if (auto* const bridge = NativeBridge::installed(); !ext && bridge) shared = ext = bridge->createContext(extID, "");
  } catch (const std::exception& error) {
    DLogger::log("create ExtFile Error" + QString::fromUtf8(error.what()), DLogger::ERROR);
  }
  if (ext) status_ = ext->status.add([this](const QString& code, const QString&) { onStatus(code); });
}

QVariant ExtFile::call(const QString& function, const QVariantList& arguments) {
  if (!ext) return {};
  try {
    return ext->call(function, arguments);
  } catch (const std::exception& error) {
    DLogger::log(function + ": " + QString::fromUtf8(error.what()), DLogger::ERROR);
    return {};
  }
}

// `withoutContext` is the answer only if there is no native context. A failed call or an answer of
// the wrong type gives T() instead: networkState() returns 1 in the first case and 0 in the
// second.
template <class T>
T ExtFile::ask(const QString& function, T withoutContext, const QVariantList& arguments) {
  if (!ext) return withoutContext;
  const QVariant value = call(function, arguments);
  const int type = value.typeId();
  const bool isNumber = type == QMetaType::Int || type == QMetaType::LongLong || type == QMetaType::Double;
  // An int may arrive as a double, but only as a whole number: 2.0 is taken, 2.5 gives 0.
  const bool fits = std::is_same_v<T, bool>      ? type == QMetaType::Bool
                    : std::is_same_v<T, QString> ? type == QMetaType::QString
                    : std::is_same_v<T, int>     ? isNumber && value.toDouble() == value.toInt()
                                                 : isNumber;
  return fits ? value.value<T>() : T();
}

void ExtFile::onStatus(const QString& code) {
  if (code == "playComplete") {
    if (const auto tell = std::exchange(callback2, nullptr)) tell();
  } else if (code == "onCloseAlert") {
    // Empty callback1 before the call, so that it runs once and may itself show another alert,
    // whose callback then stays.
    if (const auto tell = std::exchange(callback1, nullptr)) tell();
  } else if (code == PlatformConstant::GET_ADDRESS_COMPLETE || code == PlatformConstant::GET_HISTORYCALL_COMPLETE) {
    dispatchEvent(EventObject(code));
  }
}

void ExtFile::isSupported() {
  call("isSupported");
}

void ExtFile::openImage(const QString& path) {
  // Pass only the part of the path after "Documents": on iOS, the part before it changes with each installation. The
  // native code adds the current one.
  static const QString DOCUMENTS = "Documents", FOLDER = "orvanevelmora";
  if (const auto at = path.indexOf(DOCUMENTS); at >= 0) {
    call("iosShowImage", {path.mid(at + DOCUMENTS.size()), true});
    return;
  }
  // Start at the slash before the folder: "/a/orvanevelmora/b.png" gives "/orvanevelmora/b.png".
  // If the folder is not found, indexOf() returns -1 and the whole path is passed.
  call("iosShowImage", {path.mid(std::max<qsizetype>(path.indexOf(FOLDER) - 1, 0)), false});
}

void ExtFile::showAlert(const QString& title, const QString& message, const QString& buttonText, bool flag,
                        std::function<void()> onClose) {
  // No alert can appear, so onClose is dropped without a call.
  if (!ext) return;
  call("iosShowAlert", {title, (flag ? "\n\n" : "") + message, buttonText, flag});
  callback1 = std::move(onClose);
}

void ExtFile::closeAlert() {
  // Cleared first, so that closing from code does not run onClose.
  callback1 = nullptr;
  call("iosCloseAlert");
}

double ExtFile::getRecordVol() {
  return ask("iosRecordVol", 1.0);
}

int ExtFile::networkState() {
  return ask("iosNetworkState", 1);
}

void ExtFile::initPlayerRec() {
  call("iosPlayerRecInit");
}

double ExtFile::startRecord(const QString& folder, const QString& fileName, const QString& type) {
  return ask("iosRecordRec", 0.0, {folder, fileName, type});
}

void ExtFile::stopRecord() {
  call("iosRecordStop");
}

bool ExtFile::isRecording() {
  return ask("iosIsRecording", false);
}

void ExtFile::startPlay(const QString& path, const QString& name, const QString& type) {
  call("iosPlayerPlay", {path, name, type});
}

void ExtFile::stopPlay() {
  call("iosPlayerStop");
}

bool ExtFile::isPlaying() {
  return ask("iosPlayering", false);
}

void ExtFile::startShake() {
  call("iosShake");
}

QString ExtFile::getAllAddress() {
  return ask("iosGetAllAddress", QString(""));
}

QString ExtFile::getHistoryCall() {
  return ask("iosGetHistoryCall", QString(""));
}

QString ExtFile::getDeviceId(const QString& key) {
  return ask("iosSevenMacAddr", QString(""), {key});
}

void ExtFile::sendSMS(const QString& numbers, const QString& text) {
  call("iosSendSMS", {SmsManager::recipients(numbers, ','), text});
}

bool ExtFile::adaptSeven() {
  // Without a native context the answer is true, but after a failed call it is false.
  return ask("iosAdaptSeven", true);
}

double ExtFile::getSystemVersion() {
  // A whole number from the native code is accepted too: 8 becomes 8.0.
  return ask("iosGetVersion", 7.0);
}

}  // namespace velmora
