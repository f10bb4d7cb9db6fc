#pragma once

#include <QtCore/QLockFile>
#include <QtNetwork/QLocalServer>
#include <functional>

namespace velmora {

// Makes sure that only one instance of the app uses a data folder at a time. A second instance sends its arguments to
// the running one, and ends. The constructor also closes the data folder to other users of the computer, but not a
// folder that has further uses, such as the home folder.
class SingleInstance {
 public:
  static constexpr char LOCK_FILE[] = "running.lock";  // in the data folder

  enum Outcome { ALONE, HANDED_OVER, NO_ANSWER };

  explicit SingleInstance(const QString& dataFolder);

  // Locks the data folder until this object is destroyed. If another instance has the lock, sends it the arguments
  // instead. Returns NO_ANSWER if that instance does not confirm them within `patience`.
  [[nodiscard]] Outcome claim(const QStringList& arguments, std::chrono::milliseconds patience);

  // Called when a second instance has passed its arguments, which may be empty.
  std::function<void(const QStringList& arguments)> onStart;

 private:
  void listen();
  void receive(QLocalSocket& caller);
  bool handOver(const QStringList& arguments, const QDeadlineTimer& deadline) const;

  QLockFile lock_;
  QString address_;
  QLocalServer server_;
};

}  // namespace velmora
