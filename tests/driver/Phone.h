#pragma once

#include <QtCore/QTemporaryDir>
#include <QtCore/QUrl>
#include <memory>

#include "runtime/Clock.h"
#include "test_support/Support.h"

namespace localserver {
class World;
}

namespace velmora {

class Stage;
class velmora_for_android;

// Today's. In the evening the phone does not ring, and at night no job seeker is invited.
inline qint64 noon() {
  return QDateTime(QDate::currentDate(), QTime(12, 0)).toMSecsSinceEpoch();
}

// By the phone's clock: the year may have ended there.
inline QDate today() {
  return QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).date();
}

// A device with the app on it and a server of its own. It has its own data folder and key safe, and nothing leaves it:
// what the app would dial, open, pick or announce is noted here. There is one at a time.
class Phone {
 public:
  struct Options {
    int dpi = 320;
    qint64 now = noon();     // where its clock starts, and the server's with it
    bool keepsCalls = true;  // as World::Options has it
  };

  // The app is started, and no time has passed.
  explicit Phone(const Options& options);
  ~Phone();
  Phone(const Phone&) = delete;
  Phone& operator=(const Phone&) = delete;

  Stage& stage() const;
  // Ends the app and starts it anew, in this process, on the data that it left; with these arguments, if any.
  void restart(const QStringList& arguments = {});
  // Until nothing is on its way any more but what the server keeps back. The app's clock stands still.
  void settle();

  // "title: body" of the notifications that stand.
  QStringList notifications() const;
  // How the last one came: "sound", "vibration", both, or in silence.
  QString ring() const;
  // The first one that holds this text; false without any.
  [[nodiscard]] bool openNotification(const QString& text);
  // A picture in its folder, for the album.
  QString photo(int width = 320, int height = 240, const QColor& colour = Qt::darkGreen) const;

 private:
  class Surroundings;
  class Notifications;
  static std::unique_ptr<localserver::World> serverOf(const Options& options);
  void start();
  void stop();
  bool awaitsPages();

  const qint64 before_ = Clock::instance().now();
  const std::unique_ptr<localserver::World> world_;

 public:
  localserver::World& server;
  LogLines log;
  QTemporaryDir folder;
  std::unique_ptr<velmora_for_android> app;
  QList<QUrl> opened;  // numbers dialled, pages and files given to other programs
  QStringList album;   // the files that camera and album give, one each time; without any the user cancels
  bool hasExited = false;

 private:
  std::unique_ptr<Surroundings> surroundings_;
  std::shared_ptr<Notifications> notifications_;
};

}  // namespace velmora
