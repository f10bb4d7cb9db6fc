#pragma once

#include <QtCore/QStringList>
#include <functional>

namespace velmora {

// Sends usage reports to the server. Reports can get lost: the app keeps at most 1000 that are not sent yet, and loses
// them when it ends.
class ReportLog {
 public:
  // Reports are sent when BatchUploadCount of them are waiting, unless an upload is running. Otherwise they are sent at
  // the latest AUTO_UPLOAD_TIMER_SECONDS after the last one was added. The server can change both numbers.
  inline static quint32 BatchUploadCount = 1;
  inline static double AUTO_UPLOAD_TIMER_SECONDS = 100;

  // Return the device's hardware address, and the merchant's trade (a BaseIdentityChooseType). PlatformManager and
  // app/ModuleWiring.cpp set these functions.
  inline static std::function<QString()> hardwareAddress = [] { return QString(); };
  inline static std::function<int()> industryId = [] { return -1; };

  // Sends a usage report for the logged-in merchant. `names` and `values` are the report's extra fields; if there are
  // not as many names as values, they are left out. Does nothing if the key is empty.
  static void report(const QString& key, const QStringList& names = {}, const QStringList& values = {});
  // Like report(), but for the given user id, which may be empty.
  static void startReport(const QString& uid, const QString& key, const QStringList& names = {},
                          const QStringList& values = {});

  static bool isUploading();
  // For tests: clears the queue, cancels a running upload, and resets BatchUploadCount and AUTO_UPLOAD_TIMER_SECONDS.
  static void resetForTest();

 private:
  static QString extractUniqueString(const QString& uid, const QString& key, const QStringList& names,
                                     const QStringList& values);
  static void checkWaitingQueueIsEnough();
  static void uploadQueue(qsizetype count);
  static void resetAutoUploadTimer();
};

}  // namespace velmora
