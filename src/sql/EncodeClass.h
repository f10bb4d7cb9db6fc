#pragma once

#include <functional>
#include <memory>

#include "sql/KeyStore.h"

namespace velmora {

// Encrypts the passwords that the app remembers. The key is kept in the operating system's key store.
//
// The key may arrive late, since the user may have to unlock the key store first. Without the key, new passwords are
// not stored, and encrypted ones are read as empty.
class EncodeClass {
 public:
  // Returns "" if there is no key.
  static QString encode(const QString& password);
  // Also reads what older versions have stored. Returns "" if the password cannot be read.
  static QString decode(const QString& stored);

  static bool hasKey();
  // Whether the key has been requested and the key store has not answered yet.
  static bool isAsking();
  // Requests the key if there is none, and calls `ready` once the key has arrived or cannot be had.
  static void whenReady(std::function<void()> ready);

  // Sets the store that keeps the key, and forgets the key from the former store. Until a store is set, there is no
  // key.
  static void setKeyStore(std::shared_ptr<KeyStore> store);

 private:
  static void askForKey();
  static void settle(const QByteArray& key);
};

}  // namespace velmora
