#include "platform/desktop/SingleInstance.h"

#include <QtNetwork/QLocalSocket>

#include "runtime/Clock.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

constexpr char RECEIPT[] = "\n";
constexpr int RETRY_MS = 50;
constexpr char DATABASE[] = "QUELT";  // the public database, which the app creates in every data folder

// Returns the path of the socket on which the running app listens for other instances. It is not in the data folder,
// whose path may be too long for a socket. It is below the user's home, where no other user can create it first.
QString socketFor(const QString& folder) {
  const QByteArray name = QCryptographicHash::hash(QDir(folder).canonicalPath().toUtf8(), QCryptographicHash::Md5);
  const QString place = QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation);
  QDir().mkpath(place);
  return place + "/velmora-" + name.toHex();
}

// Creates the data folder, and lets only the user enter it: it holds chats and customers. A folder that is not only for
// the app, such as the home folder, keeps its permissions.
void makePrivate(const QString& path) {
  const QDir folder(path);
  const bool isNew = !folder.exists();
  folder.mkpath(".");
  const bool isForMore = folder.isRoot() || folder == QDir::home() ||
                         QFileInfo(path).permissions().testFlag(QFile::WriteOther) || !folder.exists(DATABASE);
  if (isNew || !isForMore) QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}

// Removes or renames what would block the app's start:
// - A link with the name of the lock file is removed.
// - A folder with the name of the lock file is renamed, which keeps its content.
// - A pipe with the name of one of the app's files is removed: the app would wait forever when it opens the pipe.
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
  lock_.setStaleLockTime(0);  // 0: the lock never expires while its process runs
}

SingleInstance::Outcome SingleInstance::claim(const QStringList& arguments, std::chrono::milliseconds patience) {
  // Try again until the time is up: the other instance may be just starting or ending.
  for (const QDeadlineTimer deadline(patience); !deadline.hasExpired(); QThread::msleep(RETRY_MS)) {
    if (lock_.tryLock()) listen();
    // Only LockFailedError means that another instance has the lock. A read-only folder causes another error. It needs
    // no lock, since no instance can change its files.
    if (lock_.error() != QLockFile::LockFailedError) return ALONE;
    if (handOver(arguments, deadline)) return HANDED_OVER;
    // The data folder may have been copied from another computer, together with its lock file: remove such a file. The
    // call removes nothing if a process on this computer holds the lock.
    lock_.removeStaleLockFile();
  }
  return NO_ANSWER;
}

void SingleInstance::listen() {
  QLocalServer::removeServer(address_);  // a socket that a crash has left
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
