#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>
#include <memory>
#include <optional>

#include "imsocket/line/CsHeader.h"

namespace velmora {

// What encrypting gives.
struct Encryption {
  int org_len = -1;  // of the plain input
  int enc_len = -1;
  QByteArray data;

  void dispose() { *this = {}; }
};

// The session cipher: AES over single blocks, set up once for a key.
class AESKey {
 public:
  // Null when the key is not 16, 24 or 32 bytes long.
  static std::unique_ptr<AESKey> make(const QByteArray& key);
  ~AESKey();

 private:
  friend class SocketUtil;
  struct Contexts;
  explicit AESKey(std::unique_ptr<Contexts> contexts);
  std::unique_ptr<Contexts> contexts_;
};

// The frame's header and cipher, and ids as text.
class SocketUtil {
 public:
  static QByteArray writeCsHeader(int cmd, int connectStatus, int orgLen, int zipLen, int encLen,
                                  bool isEncrypt = true);
  // Reads the first 48 bytes and judges nothing.
  static void readCsHeader(CsHeader& header, const char* bytes);

  // Whole blocks, the last one filled up with zeros. The input is used up. The result is the same object each time:
  // take what you need of it before anything else encrypts.
  static const Encryption& encrypt(const AESKey& key, QByteArray& data);
  // The first orgLen bytes of the plain text; nothing without a key, or when there are not that many. The input is
  // used up.
  static std::optional<QByteArray> decrypt(const AESKey* key, QByteArray& data, int orgLen);

  // Nothing for a null text, for one that is no number, and for one beyond 64 bits. The empty text is 0.
  static std::optional<quint64> stringToUint64(const QString& text);
  static std::optional<qint64> stringToInt64(const QString& text);
  static QString uint64ToString(quint64 value) { return QString::number(value); }
  static QString int64ToString(qint64 value) { return QString::number(value); }
};

}  // namespace velmora
