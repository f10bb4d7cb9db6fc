#include "sql/KeyStore.h"

#include <qt6keychain/keychain.h>

#include <QtDBus/QDBusConnection>
#include <QtDBus/QDBusMessage>
#include <QtDBus/QDBusMetaType>
#include <QtDBus/QDBusPendingCallWatcher>
#include <QtDBus/QDBusPendingReply>

namespace velmora {

namespace {

constexpr char SERVICE[] = "velmora";

// Starts a job of the key store. The job deletes itself once it has finished.
template <class Job, class Done>
void start(Job* job, const QString& name, Done done) {
  job->setKey(name);
  QObject::connect(job, &QKeychain::Job::finished, job, [job, done = std::move(done)](QKeychain::Job*) { done(*job); });
  job->start();
}

// Asks the key store's service whether an entry is really missing. QKeychain also reports "not found" for an existing
// entry if the user has not unlocked the key store yet.
void askWhetherMissing(const QString& name, std::function<void(bool)> done) {
  using Attributes = QMap<QString, QString>;
  using Items = QList<QDBusObjectPath>;
  qDBusRegisterMetaType<Attributes>();
  QDBusMessage search = QDBusMessage::createMethodCall("org.freedesktop.secrets", "/org/freedesktop/secrets",
                                                       "org.freedesktop.Secret.Service", "SearchItems");
  search << QVariant::fromValue(Attributes{{"server", SERVICE}, {"user", name}});
  search.setAutoStartService(false);
  auto* const watcher = new QDBusPendingCallWatcher(QDBusConnection::sessionBus().asyncCall(search));
  QObject::connect(watcher, &QDBusPendingCallWatcher::finished, watcher, [watcher, done = std::move(done)] {
    const QDBusPendingReply<Items, Items> found = *watcher;
    watcher->deleteLater();
    // QKeychain has reported that the entry does not exist. After a time-out (NoReply), that may be wrong. Any other
    // error means that the device has another kind of key store instead of this service. For other kinds, QKeychain
    // gives this report only if the entry is really missing.
    done(found.isError() ? found.error().type() != QDBusError::NoReply
                         : found.argumentAt<0>().isEmpty() && found.argumentAt<1>().isEmpty());
  });
}

}  // namespace

void SystemKeyStore::read(const QString& name, std::function<void(Answer, const QByteArray&)> done) {
  start(new QKeychain::ReadPasswordJob(SERVICE), name, [name, done = std::move(done)](QKeychain::ReadPasswordJob& job) {
    if (job.error() == QKeychain::NoError) return done(FOUND, job.binaryData());
    if (job.error() != QKeychain::EntryNotFound) return done(NO_SAFE, {});
    askWhetherMissing(name, [done](bool isMissing) { done(isMissing ? MISSING : NO_SAFE, {}); });
  });
}

void SystemKeyStore::write(const QString& name, const QByteArray& secret, std::function<void(bool)> done) {
  auto* job = new QKeychain::WritePasswordJob(SERVICE);
  job->setBinaryData(secret);
  start(job, name, [done = std::move(done)](QKeychain::Job& job) { done(job.error() == QKeychain::NoError); });
}

}  // namespace velmora
