#pragma once

#include <functional>
#include <memory>

#include "sql/KeyStore.h"

namespace velmora {

// The form in which remembered passwords are stored: encrypted with a key that the system's safe keeps.
//
// The key comes from the safe some time after it was asked for: somebody may have to unlock it first. Without the key
// nothing new is remembered, and what was remembered reads as empty.
class EncodeClass {
 public:
  // "" when there is no key.
  static QString encode(const QString& password);
  // Reads also what older versions stored; "" when it cannot be read.
  static QString decode(const QString& stored);

  static bool hasKey();
  // Whether the safe has still to answer.
  static bool isAsking();
  // Asks for the key, and calls once it is there, or once it is clear that the safe does not give one.
  static void whenReady(std::function<void()> ready);

  // The safe to use, as from the start. There is none until the entry point gives the system's.
  static void setKeyStore(std::shared_ptr<KeyStore> store);

 private:
  static void askForKey();
  static void settle(const QByteArray& key);
};

}  // namespace velmora
