#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>
#include <functional>

namespace velmora {

// Stores small secrets. An answer may take long, since the user may have to unlock the key store first.
// NO_SAFE means that the secret cannot be read now, but may exist: do not replace it by a new one then.
class KeyStore {
 public:
  enum Answer { FOUND, MISSING, NO_SAFE };

  virtual ~KeyStore() = default;
  virtual void read(const QString& name, std::function<void(Answer, const QByteArray& secret)> done) = 0;
  virtual void write(const QString& name, const QByteArray& secret, std::function<void(bool stored)> done) = 0;
};

class SystemKeyStore : public KeyStore {
 public:
  void read(const QString& name, std::function<void(Answer, const QByteArray&)> done) override;
  void write(const QString& name, const QByteArray& secret, std::function<void(bool)> done) override;
};

}  // namespace velmora
