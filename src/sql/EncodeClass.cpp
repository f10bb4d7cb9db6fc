/*
 * Encrypts and decrypts remembered passwords with AES-256-GCM, and reads the key from the key
 * store or creates it there. All calls share one State: whenReady() queues a callback and starts
 * askForKey(), and settle() ends the request by keeping a key or an empty one and then running the
 * callbacks. encode() and decode() never wait; they work with the key that is there at that
 * moment.
 */
#include "sql/EncodeClass.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <vector>

namespace velmora {

namespace {

constexpr char KEY_NAME[] = "rememberedPasswords";
// The prefix of each encrypted password. Older versions stored passwords as plain Base64, which never begins like this.
constexpr char MARKER[] = "{aes-256-gcm}";
constexpr int KEY_SIZE = 32;
constexpr int NONCE_SIZE = 12;
// A sealed text has 12 + n + 16 bytes. So 5 bytes of text become 33 bytes, or 44 Base64 characters
// after the marker.
constexpr int TAG_SIZE = 16;

struct State {
  std::shared_ptr<KeyStore> store;
  // Either empty, which means that there is no key, or exactly KEY_SIZE bytes long. OpenSSL reads
  // 32 bytes from the pointer without knowing the array's size.
  QByteArray key;
  bool asking = false;
  std::vector<std::function<void()>> waiting;
};
State& state() {
  static State state;
  return state;
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;
Cipher newCipher() {
  return Cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
}
unsigned char* bytes(QByteArray& data, int from = 0) {
  return reinterpret_cast<unsigned char*>(data.data()) + from;
}
const unsigned char* bytes(const QByteArray& data, int from = 0) {
  return reinterpret_cast<const unsigned char*>(data.constData()) + from;
}

// Encrypts a text. Returns the nonce, the encrypted text and the authentication tag in one piece; empty on failure.
QByteArray seal(const QByteArray& key, const QByteArray& text) {
  const Cipher cipher = newCipher();
  QByteArray sealed(NONCE_SIZE + text.size() + TAG_SIZE, 0);
  int size = 0;
  // Each text gets a new random nonce, because GCM must not use a nonce twice with the same key.
  // The tag can be fetched only after EncryptFinal, so the order matters; the first failing step
  // stops the chain.
  const bool done =
      RAND_bytes(bytes(sealed), NONCE_SIZE) == 1 &&
      EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(sealed)) == 1 &&
      EVP_EncryptUpdate(cipher.get(), bytes(sealed, NONCE_SIZE), &size, bytes(text), int(text.size())) == 1 &&
      EVP_EncryptFinal_ex(cipher.get(), bytes(sealed, NONCE_SIZE + size), &size) == 1 &&
      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TAG_SIZE, bytes(sealed, NONCE_SIZE + int(text.size()))) ==
          1;
  return done ? sealed : QByteArray();
}

// Reverses seal(). `sealed` is a copy because OpenSSL takes the tag through a writable pointer.
QByteArray unseal(const QByteArray& key, QByteArray sealed) {
  const int length = int(sealed.size()) - NONCE_SIZE - TAG_SIZE;
  if (key.isEmpty() || length < 0) return {};
  const Cipher cipher = newCipher();
  QByteArray text(length, 0);
  int size = 0;
  // DecryptFinal compares the tag, so the tag has to be set before it. Until then the decrypted
  // text is unverified, which is why it is returned only if every step succeeded.
  const bool done =
      EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(sealed)) == 1 &&
      EVP_DecryptUpdate(cipher.get(), bytes(text), &size, bytes(std::as_const(sealed), NONCE_SIZE), length) == 1 &&
      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TAG_SIZE, bytes(sealed, NONCE_SIZE + length)) == 1 &&
      EVP_DecryptFinal_ex(cipher.get(), bytes(text, size), &size) == 1;
  return done ? text : QByteArray();
}

}  // namespace

QString EncodeClass::encode(const QString& password) {
  if (password.isEmpty() || !hasKey()) return "";
  const QByteArray sealed = seal(state().key, password.toUtf8());
  return sealed.isEmpty() ? QString("") : MARKER + QString::fromLatin1(sealed.toBase64());
}

QString EncodeClass::decode(const QString& stored) {
  const bool isSealed = stored.startsWith(MARKER);
  // sizeof also counts the closing zero: 14 - 1 = 13 characters of marker are skipped.
  const QByteArray text = stored.mid(isSealed ? int(sizeof MARKER) - 1 : 0).toLatin1();
  const auto decoded = QByteArray::fromBase64Encoding(text, QByteArray::AbortOnBase64DecodingErrors);
  if (!decoded) return "";
  return QString::fromUtf8(isSealed ? unseal(state().key, *decoded) : *decoded);
}

bool EncodeClass::hasKey() {
  return !state().key.isEmpty();
}

bool EncodeClass::isAsking() {
  return state().asking;
}

void EncodeClass::whenReady(std::function<void()> ready) {
  // Without a store no answer would ever come, so `ready` runs at once. It must therefore cope
  // with a missing key.
  if (hasKey() || !state().store) return ready();
  // The callback is queued before the request, since a store that answers immediately runs
  // settle() inside askForKey().
  state().waiting.push_back(std::move(ready));
  if (!state().asking) askForKey();
}

void EncodeClass::setKeyStore(std::shared_ptr<KeyStore> store) {
  state().store = std::move(store);
  state().key.clear();
  state().asking = false;
  state().waiting.clear();
}

void EncodeClass::askForKey() {
  state().asking = true;
  // Ignore the answer if another key store has been set since the request.
  const std::weak_ptr<KeyStore> asked = state().store;
  state().store->read(KEY_NAME, [asked](KeyStore::Answer answer, const QByteArray& found) {
    if (asked.lock() != state().store) return;
    if (answer == KeyStore::NO_SAFE) return settle({});
    // A stored key of any other length cannot be used, so it is replaced like a missing one.
    if (found.size() == KEY_SIZE) return settle(found);
    QByteArray made(KEY_SIZE, 0);
    if (RAND_bytes(bytes(made), KEY_SIZE) != 1) return settle({});
    // The new key is used only once it has been stored. Otherwise passwords encrypted with it
    // would be unreadable after a restart.
    state().store->write(KEY_NAME, made, [asked, made](bool stored) {
      if (asked.lock() == state().store) settle(stored ? made : QByteArray());
    });
  });
}

void EncodeClass::settle(const QByteArray& key) {
  state().asking = false;
  state().key = key;
  // The queue is emptied before the calls, so a callback may call whenReady() again without
  // changing the list that is being walked through.
  for (const auto& ready : std::exchange(state().waiting, {})) ready();
}

}  // namespace velmora
