#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>
#include <memory>
#include <optional>

#include "imsocket/line/CsHeader.h"

namespace velmora {

// The result of SocketUtil::encrypt().
struct Encryption {
  int org_len = -1;  // length of the plain input
  int enc_len = -1;
  QByteArray data;

  void dispose() { *this = {}; }
};

// The session cipher: AES in ECB mode, set up once for a key.
class AESKey {
 public:
  // Returns null if the key is not 16, 24 or 32 bytes long.
  static std::unique_ptr<AESKey> make(const QByteArray& key);
  ~AESKey();

 private:
  friend class SocketUtil;
  struct Contexts;
  explicit AESKey(std::unique_ptr<Contexts> contexts);
  std::unique_ptr<Contexts> contexts_;
};

// Functions that write and read the header of a frame, encrypt and decrypt data, and convert ids between text and
// number.
class SocketUtil {
 public:
  static QByteArray writeCsHeader(int cmd, int connectStatus, int orgLen, int zipLen, int encLen,
                                  bool isEncrypt = true);
  // Reads a header from 48 bytes, without checking its values.
  static void readCsHeader(CsHeader& header, const char* bytes);

  // Encrypts the data, after filling up the last block with zeros. `data` is empty afterwards. The next call overwrites
  // the result, so copy what you need.
  static const Encryption& encrypt(const AESKey& key, QByteArray& data);
  // Returns the first `orgLen` bytes of the decrypted data; nullopt if `key` is null or the data is too short. Do not
  // use `data` afterwards.
  static std::optional<QByteArray> decrypt(const AESKey* key, QByteArray& data, int orgLen);

  // Returns nullopt if the text is null, is not a number, or is a number beyond 64 bits. An empty text is 0.
  static std::optional<quint64> stringToUint64(const QString& text);
  static std::optional<qint64> stringToInt64(const QString& text);
  static QString uint64ToString(quint64 value) { return QString::number(value); }
  static QString int64ToString(qint64 value) { return QString::number(value); }
};

}  // namespace velmora
