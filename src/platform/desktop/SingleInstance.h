#pragma once

#include <QtCore/QLockFile>
#include <QtNetwork/QLocalServer>
#include <functional>

namespace velmora {

// One app at a time works on a data folder, which is made private. A later start hands its arguments to that one, and
// ends.
class SingleInstance {
 public:
  static constexpr char LOCK_FILE[] = "running.lock";  // in the data folder

  enum Outcome { ALONE, HANDED_OVER, NO_ANSWER };

  explicit SingleInstance(const QString& dataFolder);

  // Takes the folder for as long as this object lives, or waits until the app that has it has taken the arguments.
  [[nodiscard]] Outcome claim(const QStringList& arguments, std::chrono::milliseconds patience);

  // A later start has handed over its arguments, which may be none.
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
