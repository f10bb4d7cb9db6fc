/*
 * Checks the wire format without a connection, from raw bytes up to messages. SocketUtil writes
 * and reads the 48-byte header, encrypts and decrypts bodies, and converts ids. FrameReader cuts a
 * stream into header and body, and keeps its progress between calls, so one stream needs one
 * reader throughout. `decode` turns a body into a protobuf message, or returns an empty result for
 * bytes it refuses.
 */
#include <gmock/gmock.h>

#include <QtCore/QBuffer>

#include "Envelope.pb.h"
#include "friend/Lists.pb.h"
#include "imsocket/client/Decode.h"
#include "imsocket/line/FrameReader.h"
#include "imsocket/line/SocketUtil.h"
#include "user/Session.pb.h"

namespace velmora {
namespace {

// fromHex() skips characters that are not hex digits, so the texts may contain spaces.
QByteArray hex(const char* text) {
  return QByteArray::fromHex(text);
}

TEST(Frames, HeaderOnTheWire) {
  const QByteArray header = SocketUtil::writeCsHeader(3, 5, 16, 16, 16);
  // Eight big-endian words and 16 zero bytes make 48. The command 3 is the third word, the flag 5
  // is byte 16, and the three lengths of 16 end the words as 0x10.
  EXPECT_EQ(header,
            hex("00000001 20110708 00000003 01234567 05010201 00000010 00000010 00000010") + QByteArray(16, '\0'));
  QByteArray plain = header;
  // Without encryption, only byte 18 differs: 1 in place of 2.
  plain[18] = 1;
  EXPECT_EQ(SocketUtil::writeCsHeader(3, 5, 16, 16, 16, false), plain);

  // The flags are read as signed bytes, so 0xFF comes back as -1.
  plain[16] = char(0xFF);
  CsHeader read;
  SocketUtil::readCsHeader(read, plain.constData());
  EXPECT_EQ(read.cmd, 3);
  EXPECT_EQ(read.enc_Len, 16);
  EXPECT_EQ(read.proto_Flag.connect_status, -1);
  EXPECT_EQ(read.proto_Flag.sym_method, 1);
}

TEST(Frames, CipherAgreesWithTheStandardForEveryKeyLength) {
  const QByteArray key = hex("000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f");
  // Exactly one block, so no filling affects the result.
  const QByteArray block = hex("00112233445566778899aabbccddeeff");
  const std::pair<int, const char*> cases[] = {{16, "69c4e0d86a7b0430d8cdb78070b4c55a"},
                                               {24, "dda97ca4864cdfe06eaf70a0ec0d7191"},
                                               {32, "8ea2b7ca516745bfeafc49904b496089"}};
  for (const auto& [length, expected] : cases) {
    const auto cipher = AESKey::make(key.left(length));
    QByteArray data = block;
    EXPECT_EQ(SocketUtil::encrypt(*cipher, data).data, hex(expected));
    // encrypt() empties its input, which is why the loop starts from a fresh copy.
    EXPECT_TRUE(data.isEmpty());
  }
  // A key of an unsupported length gives no cipher at all, and is neither cut nor filled up.
  EXPECT_FALSE(AESKey::make(key.left(15)));
  EXPECT_FALSE(AESKey::make({}));
}

TEST(Frames, CipherFillsTheLastBlockAndCutsItAgain) {
  const auto key = AESKey::make(QByteArray(16, 'k'));
  // Lengths are rounded up to whole blocks of 16, so 17 becomes 32. A full block gets no extra
  // one: 16 stays 16, and 0 stays 0.
  for (const auto& [length, encrypted] : {std::pair{0, 0}, {1, 16}, {16, 16}, {17, 32}, {32, 32}}) {
    const QByteArray plain(length, 'p');
    QByteArray data = plain;
    const Encryption result = SocketUtil::encrypt(*key, data);
    EXPECT_EQ(result.org_len, length);
    EXPECT_EQ(result.enc_len, encrypted);
    EXPECT_EQ(result.data.size(), encrypted);
    data = result.data + "tail";  // the tail is shorter than a block, and ignored
    // The filling does not tell where the text ends, so the original length has to be passed
    // along.
    EXPECT_EQ(SocketUtil::decrypt(key.get(), data, length), plain);
  }
  // 40 bytes contain two whole blocks, that is 32 bytes of text at most. 33 is therefore the first
  // length that is too large.
  for (const int wrong : {-1, 33, INT_MAX}) {
    QByteArray data(40, 'x');
    EXPECT_EQ(SocketUtil::decrypt(key.get(), data, wrong), std::nullopt);
  }
  QByteArray data(16, 'x');
  EXPECT_EQ(SocketUtil::decrypt(nullptr, data, 16), std::nullopt);
}

TEST(Frames, IdsAsText) {
  // A row holds the text, then its unsigned and its signed reading. A null string is no number,
  // while an empty one is 0. 9007199254740993 is 2^53 + 1, which a detour through double would
  // change, and 18446744073709551616 is 2^64, which would wrap around to 0.
  const std::tuple<QString, std::optional<quint64>, std::optional<qint64>> cases[] = {
      {QString(), {}, {}},
      {"", 0, 0},
      {"0", 0, 0},
      {"-", {}, 0},
      {"-1", {}, -1},
      {"--1", {}, {}},
      {"12a", {}, {}},
      {" 12", {}, {}},
      {"+12", {}, {}},
      {"9007199254740993", 9007199254740993u, 9007199254740993},
      {"9223372036854775807", INT64_MAX, INT64_MAX},
      {"9223372036854775808", 1ull << 63, {}},
      {"-9223372036854775808", {}, INT64_MIN},
      {"-9223372036854775809", {}, {}},
      {"18446744073709551615", UINT64_MAX, {}},
      {"18446744073709551616", {}, {}},  // too large; must not turn into another user's id
      {"100000000000000000001", {}, {}},
  };
  for (const auto& [text, id, number] : cases) {
    EXPECT_EQ(SocketUtil::stringToUint64(text), id) << text.toStdString();
    EXPECT_EQ(SocketUtil::stringToInt64(text), number) << text.toStdString();
  }
  EXPECT_EQ(SocketUtil::uint64ToString(UINT64_MAX), "18446744073709551615");
  // Cut to 32 bits, this number would become 5.
  EXPECT_EQ(SocketUtil::int64ToString(-4294967291), "-4294967291");
}

TEST(Frames, ReaderCutsWhateverComesInPieces) {
  // With their headers, the frames take 48, 53 and 148 bytes, 249 in all. The empty body must be
  // delivered as a frame too.
  const QByteArray bodies[] = {"", "short", QByteArray(100, 'l')};
  QByteArray stream;
  for (const QByteArray& body : bodies) {
    const int length = int(body.size());
    stream += SocketUtil::writeCsHeader(2, 5, length, length, length) + body;
  }
  // 1 and 7 split headers and bodies, 48 ends the first piece exactly behind a header, and 1000
  // delivers the whole stream at once.
  for (const int piece : {1, 7, 48, 1000}) {
    // As with a socket, each read continues where the last one ended.
    QByteArray arrived;
    QBuffer pipe(&arrived);
    pipe.open(QIODevice::ReadOnly);
    // Lives as long as the stream, since a header may be complete long before its body.
    FrameReader reader;
    CsHeader header;
    QByteArray body;
    QByteArrayList read;
    for (int at = 0; at < stream.size(); at += piece) {
      // One piece may complete several frames, so the reader is asked until it has no more.
      arrived += stream.mid(at, piece);
      while (reader.next(pipe, header, body) == FrameReader::FRAME) read.append(body);
    }
    EXPECT_THAT(read, testing::ElementsAreArray(bodies)) << piece;
  }
}

TEST(Frames, ReaderRefusesNonsenseAtOnce) {
  for (const int length : {INT_MAX, -1, FrameReader::MAX_PASSED + 1}) {
    // Only the header is there. The reader has to refuse the length itself, without waiting for a
    // body.
    QByteArray bytes = SocketUtil::writeCsHeader(2, 5, 1, 1, length);
    QBuffer stream(&bytes);
    stream.open(QIODevice::ReadOnly);
    CsHeader header;
    QByteArray body;
    EXPECT_EQ(FrameReader().next(stream, header, body), FrameReader::NONSENSE) << length;
  }
}

TEST(Decoding, RefusesWhatOccursTwiceAndBrokenBytes) {
  using namespace proto::user;
  // `bytes` is hex text, and `error` is the expected message. Truncated input, such as "12 05 61"
  // with one byte where five are announced, is refused with an empty message, so the text alone
  // does not tell success from failure.
  const struct {
    bool (*decodes)(QByteArrayView, QString*);
    const char* bytes;
    bool good;
    const char* error;
  } cases[] = {
      {[](auto bytes, auto* error) { return !!decode<CUserLoginResp>(bytes, error); }, "", true, ""},
      {[](auto bytes, auto* error) { return !!decode<CUserLoginResp>(bytes, error); }, "08 01 08 02", false,
       "Bad data format: CUserLoginResp.uid cannot be set twice."},
      {[](auto bytes, auto* error) { return !!decode<CUserLoginReq>(bytes, error); }, "1A 00 30 01 1A 01 78", false,
       "Bad data format: CUserLoginReq.clientVersion cannot be set twice."},
      // In a list of messages, each message may contain the same field, but none may contain it twice.
      {[](auto bytes, auto* error) { return !!decode<CUserGetTimeStampResp>(bytes, error); }, "0A 04 08 01 08 01",
       false, "Bad data format: CTimeStampInfoValue.type cannot be set twice."},
      {[](auto bytes, auto* error) { return !!decode<CUserGetTimeStampResp>(bytes, error); }, "0A 02 08 01 0A 02 08 01",
       true, ""},
      // An unknown field may occur more than once, but not as a group.
      {[](auto bytes, auto* error) { return !!decode<CUserLoginResp>(bytes, error); }, "F8 01 01 F8 01 01", true, ""},
      {[](auto bytes, auto* error) { return !!decode<CUserLoginResp>(bytes, error); }, "FB 01 FC 01", false,
       "Invalid wire type: 3"},
      {[](auto bytes, auto* error) { return !!decode<CUserLoginResp>(bytes, error); }, "12 05 61", false, ""},
      {[](auto bytes, auto* error) { return !!decode<CUserLoginResp>(bytes, error); }, "08 FF", false, ""},
  };
  for (const auto& one : cases) {
    QString error;
    EXPECT_EQ(one.decodes(hex(one.bytes), &error), one.good) << one.bytes;
    EXPECT_EQ(error, one.error) << one.bytes;
  }
}

TEST(Decoding, UnpacksNoMoreRecordsThanAnswersHave) {
  using namespace proto::friends;
  // A record of length 0 takes two bytes, the tag and a zero, but still becomes an object of its
  // own when unpacked.
  const auto empty = [](char tag, int count) { return QByteArray{}.append(tag).append('\0').repeated(count); };
  // C0 9A 0C is the length 64 + 26 * 128 + 12 * 16384 = 200,000. Each byte behind it is one number
  // of the list.
  const QByteArray packed = hex("0A C0 9A 0C") + QByteArray(200'000, '\1');
  EXPECT_EQ(decode<CFriendGetTeamResp>(empty(0x0A, 50'000))->team_infos_size(), 50'000);
  EXPECT_FALSE(decode<CFriendGetTeamResp>(empty(0x0A, 200'000)));
  // Records of unknown fields count towards the limit as well.
  EXPECT_FALSE(decode<CFriendGetTeamResp>(empty(0x7A, 200'000))) << "of an unknown kind";
  EXPECT_FALSE(decode<proto::user::CUserGetTimeStampReq>(packed));
}

TEST(Decoding, TakesPackedListsAndUnlistedValues) {
  using proto::user::CUserGetTimeStampReq;
  // The same list in both encodings: a tag before each number, and one tag with the length 3
  // before all of them.
  for (const char* const bytes : {"08 01 08 02 08 03", "0A 03 01 02 03"})
    EXPECT_THAT(decode<CUserGetTimeStampReq>(hex(bytes))->type(), testing::ElementsAre(1, 2, 3));
  // 0x63 is 99, which is kept as a number although it is not a listed value.
  EXPECT_THAT(decode<CUserGetTimeStampReq>(hex("08 63"))->type(), testing::ElementsAre(99));
}

}  // namespace
}  // namespace velmora
