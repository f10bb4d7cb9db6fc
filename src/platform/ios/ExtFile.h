#pragma once

#include "platform/NativeBridge.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// Calls the native code of an iOS phone. A status message of this code, such as the end of a sound, reaches all
// instances of the class.
class ExtFile : public EventDispatcher {
 public:
  static constexpr char extID[] = "com.ane.NativeFiles";
  // Called once, when the current sound has ended, whichever instance has started it.
  inline static std::function<void()> callback2;

  ExtFile();

  void isSupported();
  void openImage(const QString& path);
  void showAlert(const QString& title, const QString& message, const QString& buttonText, bool flag,
                 std::function<void()> onClose);
  void closeAlert();
  double getRecordVol();
  int networkState();
  void initPlayerRec();
  double startRecord(const QString& folder, const QString& fileName, const QString& type);
  void stopRecord();
  bool isRecording();
  void startPlay(const QString& path, const QString& name, const QString& type);
  void stopPlay();
  bool isPlaying();
  void startShake();
  QString getAllAddress();
  QString getHistoryCall();
  QString getDeviceId(const QString& key);
  void sendSMS(const QString& numbers, const QString& text);
  bool adaptSeven();
  double getSystemVersion();

 private:
  // Calls a native function, and returns its result. Returns T() if the result has another type, and `withoutContext`
  // if the phone lacks the native code.
  template <class T>
  T ask(const QString& function, T withoutContext, const QVariantList& arguments = {});
  QVariant call(const QString& function, const QVariantList& arguments = {});
  void onStatus(const QString& code);

  std::shared_ptr<NativeContext> ext;
  std::function<void()> callback1;  // called when this instance's alert is closed
  Subscription status_;
};

}  // namespace velmora
