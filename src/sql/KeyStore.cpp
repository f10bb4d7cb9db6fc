#include "sql/KeyStore.h"

#include <qt6keychain/keychain.h>

namespace velmora {

namespace {

constexpr char SERVICE[] = "velmora";

// The job deletes itself once it has finished.
template <class Job, class Done>
void start(Job* job, const QString& name, Done done) {
  job->setKey(name);
  QObject::connect(job, &QKeychain::Job::finished, job, [job, done = std::move(done)](QKeychain::Job*) { done(*job); });
  job->start();
}

}  // namespace

void SystemKeyStore::read(const QString& name, std::function<void(Answer, const QByteArray&)> done) {
  start(new QKeychain::ReadPasswordJob(SERVICE), name, [done = std::move(done)](QKeychain::ReadPasswordJob& job) {
    if (job.error() == QKeychain::NoError)
      done(FOUND, job.binaryData());
    else
      done(job.error() == QKeychain::EntryNotFound ? MISSING : NO_SAFE, {});
  });
}

void SystemKeyStore::write(const QString& name, const QByteArray& secret, std::function<void(bool)> done) {
  auto* job = new QKeychain::WritePasswordJob(SERVICE);
  job->setBinaryData(secret);
  start(job, name, [done = std::move(done)](QKeychain::Job& job) { done(job.error() == QKeychain::NoError); });
}

}  // namespace velmora
