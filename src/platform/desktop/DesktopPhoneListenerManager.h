#pragma once

#include <QtCore/QFileSystemWatcher>
#include <QtCore/QPointer>

#include "platform/ResumeCard.h"

class QMessageBox;

namespace velmora {

// A call comes in each time incoming.json is written; the card of the caller is a window.
class DesktopPhoneListenerManager : public CallerNews {
 public:
  ~DesktopPhoneListenerManager() override;
  void showResume(const QJsonObject& resume) override;
  // Calls are watched for from the first listener on.
  void addEventListener(const QString& type, const Listener& listener, bool useCapture, int priority) override;
  // The card goes with whoever would open its résumé.
  void removeEventListener(const QString& type, const Listener& listener, bool useCapture) override;

 private:
  void watch();
  void look();

  std::unique_ptr<QFileSystemWatcher> watcher_;
  QDateTime seen_;
  QPointer<QMessageBox> card_;
};

}  // namespace velmora
