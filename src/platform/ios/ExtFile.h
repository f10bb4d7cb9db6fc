#pragma once

#include "platform/NativeBridge.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// The extension of an iOS phone. Every instance speaks to the one context there is and hears all that it tells.
class ExtFile : public EventDispatcher {
 public:
  static constexpr char extID[] = "com.ane.NativeFiles";
  // Called once, when the sound that plays has ended, whoever started it.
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
  // What the function gave; without a context, or when the value is of another kind, the fallbacks.
  template <class T>
  T ask(const QString& function, T withoutContext, const QVariantList& arguments = {});
  QVariant call(const QString& function, const QVariantList& arguments = {});
  void onStatus(const QString& code);

  std::shared_ptr<NativeContext> ext;
  std::function<void()> callback1;  // for the alert of this instance
  Subscription status_;
};

}  // namespace velmora
