/*
 * Reports a change of incoming.json as an ended call and shows the caller's card. The first
 * listener starts the watcher, whose signals lead to look(); this passes a new number to hangUp().
 * showResume() builds the card, and its buttons open the résumé or dispatch REMOVE_PHONE_LISTENER.
 */
#include "platform/desktop/DesktopPhoneListenerManager.h"

#include <QtWidgets/QMessageBox>
#include <QtWidgets/QPushButton>

#include "platform/desktop/DeviceFiles.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

constexpr char FILE_NAME[] = "incoming.json";

}  // namespace

DesktopPhoneListenerManager::~DesktopPhoneListenerManager() {
  // The card deletes itself when closed, and the QPointer is null from then on, so nothing is
  // deleted twice.
  delete card_;
}

void DesktopPhoneListenerManager::addEventListener(const QString& type, const Listener& listener, bool useCapture,
                                                   int priority) {
  EventDispatcher::addEventListener(type, listener, useCapture, priority);
  if (!watcher_) watch();
}

void DesktopPhoneListenerManager::removeEventListener(const QString& type, const Listener& listener, bool useCapture) {
  EventDispatcher::removeEventListener(type, listener, useCapture);
  if (card_ && !hasEventListener(PhoneListenerEvent::SHOW_RESUME_INFO_VIEW)) card_->close();
}

void DesktopPhoneListenerManager::watch() {
  const QFileInfo file(DeviceFiles::path(FILE_NAME));
  // The file's present state counts as seen, so an old call is not reported at the start. A
  // missing file has an invalid time, so one created later is new.
  seen_ = file.lastModified();
  if (!file.exists()) DLogger::log("此设备不能接听电话，来电时不会显示简历", DLogger::WARN);
  watcher_ = std::make_unique<QFileSystemWatcher>();
  const auto changed = bound([this](auto&&...) { look(); });
  QObject::connect(watcher_.get(), &QFileSystemWatcher::fileChanged, changed);
  QObject::connect(watcher_.get(), &QFileSystemWatcher::directoryChanged, changed);
  // Watch the folder, too: if an editor replaces the file, only the folder reports it.
  QDir().mkpath(file.absolutePath());
  watcher_->addPath(file.absolutePath());
  if (file.exists()) watcher_->addPath(file.filePath());
}

void DesktopPhoneListenerManager::look() {
  const QFileInfo file(DeviceFiles::path(FILE_NAME));
  if (!file.exists()) return;
  // The watcher drops a file that was removed or replaced, so the path is added again on each
  // look. If it is still watched, this changes nothing.
  watcher_->addPath(file.filePath());
  // The folder also reports changes of other files, and one save can cause several signals. The
  // time filters these out.
  if (file.lastModified() == seen_) return;
  const QString number = DeviceFiles::read(FILE_NAME)["number"].toString();
  if (number.isEmpty()) return;  // the file is still being written; look() is called again when it changes
  // Set only once a number was read, so that a half-written file does not count as seen. QFileInfo
  // caches the time, so this is the one from before the read, and a later write still differs.
  seen_ = file.lastModified();
  hangUp(number);
}

void DesktopPhoneListenerManager::showResume(const QJsonObject& resume) {
  const auto card = ResumeCard::of(resume);
  if (!card) return;
  // Only one card exists at a time; a newer call replaces the card of the former one.
  delete card_;
  card_ = new QMessageBox(QMessageBox::NoIcon, card->title, card->title + "\n" + card->message);
  card_->setAttribute(Qt::WA_DeleteOnClose);
  // Without this, Qt would guess the format and might read characters of the résumé as HTML.
  card_->setTextFormat(Qt::PlainText);
  card_->setModal(false);
  const auto* const more = card_->addButton("查看简历", QMessageBox::AcceptRole);
  const auto* const off = card_->addButton("不再提醒", QMessageBox::DestructiveRole);
  card_->addButton("关闭", QMessageBox::RejectRole);
  QObject::connect(more, &QPushButton::clicked, bound([this, resume](bool) { showResumeInfoView(resume); }));
  QObject::connect(off, &QPushButton::clicked, bound([this](bool) {
                     dispatchEvent(PhoneListenerEvent(PhoneListenerEvent::REMOVE_PHONE_LISTENER));
                   }));
  card_->show();
}

}  // namespace velmora
