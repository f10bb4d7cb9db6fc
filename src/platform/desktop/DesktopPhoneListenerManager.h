#pragma once

#include <QtCore/QFileSystemWatcher>
#include <QtCore/QPointer>

#include "platform/ResumeCard.h"

class QMessageBox;

namespace velmora {

// Treats each change of the file incoming.json (see DeviceFiles) as an incoming call that has just ended, and shows the
// caller's card as a window.
class DesktopPhoneListenerManager : public CallerNews {
 public:
  ~DesktopPhoneListenerManager() override;
  void showResume(const QJsonObject& resume) override;
  // Adds the listener. When the first one is added, also begins to watch for incoming phone calls.
  void addEventListener(const QString& type, const Listener& listener, bool useCapture, int priority) override;
  // Removes the listener. If no listener is left that could open the caller's résumé, also closes the caller's card.
  void removeEventListener(const QString& type, const Listener& listener, bool useCapture) override;

 private:
  void watch();
  void look();

  std::unique_ptr<QFileSystemWatcher> watcher_;
  QDateTime seen_;
  QPointer<QMessageBox> card_;
};

}  // namespace velmora
