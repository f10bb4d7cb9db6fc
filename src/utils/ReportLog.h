#pragma once

#include <QtCore/QStringList>
#include <functional>

namespace velmora {

// Usage reports. They wait in memory and go to the server in batches; what it did not take is sent again, unless it has
// refused that for good. A thousand wait at most, and what has not been delivered when the process ends is lost.
class ReportLog {
 public:
  // How many waiting lines make a batch, and after how long the rest follows. The server's answers change both.
  inline static quint32 BatchUploadCount = 1;
  inline static double AUTO_UPLOAD_TIMER_SECONDS = 100;

  // The device's address, and the trade that the logged-in user chose (a BaseIdentityChooseType). The platform and the
  // login session set them.
  inline static std::function<QString()> hardwareAddress = [] { return QString(); };
  inline static std::function<int()> industryId = [] { return -1; };

  // Queues one usage event of the merchant who is logged in. Names and values are used only when there are as many of
  // the one as of the other; an empty key reports nothing.
  static void report(const QString& key, const QStringList& names = {}, const QStringList& values = {});
  // The same in somebody else's name, or in nobody's.
  static void startReport(const QString& uid, const QString& key, const QStringList& names = {},
                          const QStringList& values = {});

  static bool isUploading();
  // Forgets what waits and what is on its way, so that a test starts afresh.
  static void resetForTest();

 private:
  static QString extractUniqueString(const QString& uid, const QString& key, const QStringList& names,
                                     const QStringList& values);
  static void checkWaitingQueueIsEnough();
  static void uploadQueue(qsizetype count);
  static void resetAutoUploadTimer();
};

}  // namespace velmora
