/*
 * Converts frame headers to and from their big-endian bytes, encrypts and decrypts bodies with
 * OpenSSL, and parses decimal ids. An AESKey holds ready cipher contexts, which encrypt() and
 * decrypt() use again for each message. The cipher works on whole blocks, so the plain length has
 * to travel along with the data: encrypt() reports it as org_len, and decrypt() needs it to cut
 * off the filling.
 */
#include "imsocket/line/SocketUtil.h"

#include <openssl/evp.h>

#include <QtCore/QDebug>
#include <QtCore/QtEndian>

namespace velmora {
namespace {

constexpr int BLOCK = 16;

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const EVP_CIPHER* cipherFor(qsizetype keyLength) {
  switch (keyLength) {
    case 16:
      return EVP_aes_128_ecb();
    case 24:
      return EVP_aes_192_ecb();
    case 32:
      return EVP_aes_256_ecb();
  }
  return nullptr;
}

// Returns the digits as a number; nullopt if the text has another character or the number is too large.
std::optional<quint64> digits(QStringView text) {
  quint64 value = 0;
  for (const QChar character : text) {
    // A character below '0' wraps around to a large value, so one comparison rejects both sides:
    // '/' gives 65535.
    const char16_t digit = character.unicode() - u'0';
    if (digit > 9 || __builtin_mul_overflow(value, quint64(10), &value) ||
        __builtin_add_overflow(value, quint64(digit), &value))
      return {};
  }
  return value;
}

}  // namespace

// One context for each direction, since a context is set up either to encrypt or to decrypt.
// Defined here to keep OpenSSL out of the header.
struct AESKey::Contexts {
  Context encrypt{EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free};
  Context decrypt{EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free};
};

AESKey::AESKey(std::unique_ptr<Contexts> contexts) : contexts_(std::move(contexts)) {}
// Defaulted here because unique_ptr can delete Contexts only where the type is complete.
AESKey::~AESKey() = default;

std::unique_ptr<AESKey> AESKey::make(const QByteArray& key) {
  const EVP_CIPHER* const cipher = cipherFor(key.size());
  if (!cipher) return nullptr;
  auto contexts = std::make_unique<Contexts>();
  const auto* const bytes = reinterpret_cast<const uchar*>(key.constData());
  if (EVP_EncryptInit_ex(contexts->encrypt.get(), cipher, nullptr, bytes, nullptr) != 1 ||
      EVP_DecryptInit_ex(contexts->decrypt.get(), cipher, nullptr, bytes, nullptr) != 1)
    return nullptr;
  // Without OpenSSL's padding, an update with whole blocks outputs all of them and leaves nothing
  // behind in the context, so it can take the next message without a new setup. With padding,
  // decryption would hold back the last block.
  EVP_CIPHER_CTX_set_padding(contexts->encrypt.get(), 0);
  EVP_CIPHER_CTX_set_padding(contexts->decrypt.get(), 0);
  return std::unique_ptr<AESKey>(new AESKey(std::move(contexts)));
}

QByteArray SocketUtil::writeCsHeader(int cmd, int connectStatus, int orgLen, int zipLen, int encLen, bool isEncrypt) {
  QByteArray header(CsHeader::HEADER_SIZE, '\0');
  const auto word = [&header](int offset, qint32 value) { qToBigEndian(value, header.data() + offset); };
  word(0, CsHeader::CS_HEADER_VERSION);
  word(4, CsHeader::CS_HEADER_MAGIC);
  word(8, cmd);
  word(12, CsHeader::SUB_CMD);
  header[16] = char(connectStatus);
  header[17] = ProtoFlag::UNSYM_METHOD_NONE;
  header[18] = isEncrypt ? ProtoFlag::SYM_METHOD_AES : ProtoFlag::SYM_METHOD_NONE;
  header[19] = ProtoFlag::COMPACT_METHOD_NONE;
  word(20, orgLen);
  word(24, zipLen);
  word(28, encLen);
  return header;
}

void SocketUtil::readCsHeader(CsHeader& header, const char* bytes) {
  const auto word = [bytes](int offset) { return qFromBigEndian<qint32>(bytes + offset); };
  // Flags are signed bytes: 0xFF is read as -1.
  const auto flag = [bytes](int offset) { return int(qint8(bytes[offset])); };
  header.version = word(0);
  header.magic_Num = word(4);
  header.cmd = word(8);
  header.sub_Cmd = word(12);
  header.proto_Flag = {flag(16), flag(17), flag(18), flag(19)};
  header.org_Len = word(20);
  header.zip_Len = word(24);
  header.enc_Len = word(28);
  header.reserved1 = word(32);
  header.reserved2 = word(36);
  header.reserved3 = word(40);
  header.reserved4 = word(44);
}

const Encryption& SocketUtil::encrypt(const AESKey& key, QByteArray& data) {
  static Encryption result;
  result.dispose();
  result.org_len = int(data.size());
  // The outer remainder adds nothing to data that already fills its blocks: 20 bytes get 12 zeros,
  // 32 bytes get none.
  data.append((BLOCK - data.size() % BLOCK) % BLOCK, '\0');
  result.data = std::exchange(data, {});
  auto* const bytes = reinterpret_cast<uchar*>(result.data.data());
  EVP_EncryptUpdate(key.contexts_->encrypt.get(), bytes, &result.enc_len, bytes, int(result.data.size()));
  return result;
}

std::optional<QByteArray> SocketUtil::decrypt(const AESKey* key, QByteArray& data, int orgLen) {
  if (!key) return {};
  QByteArray plain = std::exchange(data, {});
  // Rounds down to whole blocks: of 50 bytes, 48 are decrypted, and orgLen may be at most 48.
  const int length = int(plain.size()) / BLOCK * BLOCK;
  if (orgLen < 0 || orgLen > length) return {};
  auto* const bytes = reinterpret_cast<uchar*>(plain.data());
  int written = 0;
  EVP_DecryptUpdate(key->contexts_->decrypt.get(), bytes, &written, bytes, length);
  plain.truncate(orgLen);
  return plain;
}

std::optional<quint64> SocketUtil::stringToUint64(const QString& text) {
  if (text.isNull()) return {};
  const auto value = digits(text);
  if (!value) qDebug("IMSocket Debug::Uint64()-参数错误");
  return value;
}

std::optional<qint64> SocketUtil::stringToInt64(const QString& text) {
  if (text.isNull()) return {};
  const bool minus = text.startsWith('-');
  const auto value = digits(QStringView(text).mid(minus ? 1 : 0));
  // After a minus, the digits may exceed INT64_MAX by 1, because the smallest qint64 is -INT64_MAX - 1.
  if (!value || *value > quint64(INT64_MAX) + (minus ? 1 : 0)) {
    qDebug("IMSocket Debug::Int64()-参数错误");
    return {};
  }
  // Negated while unsigned, because the smallest qint64 has no positive counterpart: 5 wraps
  // around to 2^64 - 5, which converts to -5, and 2^63 stays 2^63, which converts to the minimum.
  return minus ? qint64(0 - *value) : qint64(*value);
}

}  // namespace velmora
