#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>
#include <functional>

namespace velmora {

// A safe for small secrets. Its answers may take as long as somebody needs to unlock it.
class KeyStore {
 public:
  enum Answer { FOUND, MISSING, NO_SAFE };

  virtual ~KeyStore() = default;
  virtual void read(const QString& name, std::function<void(Answer, const QByteArray& secret)> done) = 0;
  virtual void write(const QString& name, const QByteArray& secret, std::function<void(bool stored)> done) = 0;
};

// The safe of the operating system.
class SystemKeyStore : public KeyStore {
 public:
  void read(const QString& name, std::function<void(Answer, const QByteArray&)> done) override;
  void write(const QString& name, const QByteArray& secret, std::function<void(bool)> done) override;
};

}  // namespace velmora
