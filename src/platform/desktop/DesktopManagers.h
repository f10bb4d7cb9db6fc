#pragma once

#include "platform/DeviceServices.h"

namespace velmora {

class DesktopFileManager : public IFileManager {
 public:
  // Whether the data folder can be written to.
  bool hasSDCard() override;
  int openImage(const QString& path) override;
  bool isSupported() override { return true; }
};

class DesktopNetWorkManager : public INetWorkManager {
 public:
  DesktopNetWorkManager();
  // Returns true even without a network if one of the IM servers in the settings runs on this computer.
  bool isAvailable() override;
  QString getType() override;
  void set() override;
  bool isSupported() override { return true; }

 private:
  static bool hasNetwork();
};

// Reads the device's number (IMEI) from the file push.json (see DeviceFiles).
class DesktopPushManager : public IPushManager {
 public:
  QString imei() override;
  void registerPush(const QString& appId, std::function<void(const QString&)> callback) override;

 private:
  QString imei_;
  bool told_ = false;
};

}  // namespace velmora
