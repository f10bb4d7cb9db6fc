#include "platform/desktop/SingleInstance.h"

#include <QtNetwork/QLocalSocket>

#include "runtime/Clock.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

constexpr char RECEIPT[] = "\n";
constexpr int RETRY_MS = 50;
constexpr char DATABASE[] = "QUELT";  // in every data folder that was used

// Not in the folder itself: the path of a socket must be short. Below the user's home, since in a folder that all share
// somebody else could be there first.
QString socketFor(const QString& folder) {
  const QByteArray name = QCryptographicHash::hash(QDir(folder).canonicalPath().toUtf8(), QCryptographicHash::Md5);
  const QString place = QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation);
  QDir().mkpath(place);
  return place + "/velmora-" + name.toHex();
}

// Chats and customers are nobody else's business. An earlier version left its folder open; one that is there for other
// things too keeps its rights, and what is written in it is private all the same.
void makePrivate(const QString& path) {
  const QDir folder(path);
  const bool isNew = !folder.exists();
  folder.mkpath(".");
  const bool isForMore = folder.isRoot() || folder == QDir::home() ||
                         QFileInfo(path).permissions().testFlag(QFile::WriteOther) || !folder.exists(DATABASE);
  if (isNew || !isForMore) QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}

// Another program's pipe in the place of a file of ours would hold up whoever opens it, and a folder in the place of
// the lock every start. That one goes aside with what is in it.
void makeRoom(QDir folder) {
  const QString lock = SingleInstance::LOCK_FILE;
  if (QFileInfo(folder, lock).isSymLink()) folder.remove(lock);
  if (QFileInfo(folder, lock).isDir()) folder.rename(lock, lock + QString("-%1").arg(Clock::instance().now()));
  static const QRegularExpression ours("^(running\\.lock|QUELT|\\d+)([-.].*)?$");
  for (const QFileInfo& entry : folder.entryInfoList(QDir::System | QDir::Hidden))
    if (ours.match(entry.fileName()).hasMatch() && entry.exists() && !entry.isFile()) QFile::remove(entry.filePath());
}

}  // namespace

SingleInstance::SingleInstance(const QString& dataFolder) : lock_(dataFolder + '/' + LOCK_FILE) {
  makePrivate(dataFolder);
  makeRoom(dataFolder);
  address_ = socketFor(dataFolder);
  lock_.setStaleLockTime(0);  // it holds as long as its process lives
}

SingleInstance::Outcome SingleInstance::claim(const QStringList& arguments, std::chrono::milliseconds patience) {
  // The other one may be just starting, or ending.
  for (const QDeadlineTimer deadline(patience); !deadline.hasExpired(); QThread::msleep(RETRY_MS)) {
    if (lock_.tryLock()) listen();
    // In a folder that cannot be written to there is nothing to guard.
    if (lock_.error() != QLockFile::LockFailedError) return ALONE;
    if (handOver(arguments, deadline)) return HANDED_OVER;
    // A folder that was copied after a crash names a process of another computer. The system knows whether one of this
    // computer holds the file, and then it stays.
    lock_.removeStaleLockFile();
  }
  return NO_ANSWER;
}

void SingleInstance::listen() {
  QLocalServer::removeServer(address_);  // what a crash has left
  server_.setSocketOptions(QLocalServer::UserAccessOption);
  if (!server_.listen(address_)) DLogger::log("later starts cannot be heard: " + server_.errorString(), DLogger::WARN);
  QObject::connect(&server_, &QLocalServer::newConnection, [this] {
    QLocalSocket* const caller = server_.nextPendingConnection();
    QObject::connect(caller, &QLocalSocket::readyRead, [this, caller] { receive(*caller); });
    QObject::connect(caller, &QLocalSocket::disconnected, caller, &QObject::deleteLater);
  });
}

void SingleInstance::receive(QLocalSocket& caller) {
  QDataStream stream(&caller);
  QStringList arguments;
  stream.startTransaction();
  stream >> arguments;
  if (!stream.commitTransaction()) return;
  caller.write(RECEIPT);
  if (onStart) onStart(arguments);
}

bool SingleInstance::handOver(const QStringList& arguments, const QDeadlineTimer& deadline) const {
  QLocalSocket running;
  running.connectToServer(address_);
  if (!running.waitForConnected(int(deadline.remainingTime()))) return false;
  QDataStream stream(&running);
  stream << arguments;
  return running.waitForReadyRead(int(deadline.remainingTime()));
}

}  // namespace velmora
