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

// Returns today's noon, when the clock of most simulated phones starts. At night, the app would neither ring nor invite
// job seekers.
inline qint64 noon() {
  return QDateTime(QDate::currentDate(), QTime(12, 0)).toMSecsSinceEpoch();
}

// Returns the date of the phone's clock, which a test may have moved into another year.
inline QDate today() {
  return QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).date();
}

// Simulates a phone with the app on it, and with its own server, data folder and key store. Nothing leaves it: phone
// calls, opened pages and notifications are only recorded here, and photos come from `album`. Only one Phone exists at
// a time.
class Phone {
 public:
  struct Options {
    int dpi = 320;
    qint64 now = noon();     // start time of the phone's clock, which the server uses, too
    bool keepsCalls = true;  // whether the server records the calls
  };

  // Starts the app. No time passes on its clock while it starts.
  explicit Phone(const Options& options);
  ~Phone();
  Phone(const Phone&) = delete;
  Phone& operator=(const Phone&) = delete;

  Stage& stage() const;
  // Ends the app, and starts it again in this process, with the data that it left and with these arguments.
  void restart(const QStringList& arguments = {});
  // Waits until the app and the server have nothing left to do, except for answers that the server holds back. The
  // app's clock stands still meanwhile.
  void settle();

  // Returns the notifications that are shown, each as "title: body".
  QStringList notifications() const;
  // Returns how the last notification was announced: "sound", "vibration", "sound vibration", or empty if silently.
  QString ring() const;
  // Opens the first notification that contains this text. Returns false if there is none.
  [[nodiscard]] bool openNotification(const QString& text);
  // Creates a picture in the phone's folder. Returns its file name, which a test can add to `album`.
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
  QStringList album;   // files that the camera and the album return, one at a time; if empty, the user cancels
  bool hasExited = false;

 private:
  std::unique_ptr<Surroundings> surroundings_;
  std::shared_ptr<Notifications> notifications_;
};

}  // namespace velmora
