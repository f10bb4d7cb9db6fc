// Fuzz test: sends random bytes to the code that reads the IM server's messages. The code must accept or refuse them
// without a crash.
//
// "fuzz_imsocket SECONDS" runs at least a million inputs. If clang++ has built the program, libFuzzer runs it. Set
// CMAKE_CXX_FLAGS=-fsanitize=fuzzer-no-link for that build: libFuzzer then looks for inputs that reach new code.
#include <QtCore/QBuffer>

#include "Drive.h"
#include "Envelope.pb.h"
#include "imsocket/client/Decode.h"
#include "imsocket/line/FrameReader.h"
#include "imsocket/line/SocketUtil.h"
#include "user/Profile.pb.h"
#include "user/Session.pb.h"

namespace velmora {
namespace {

const QByteArray KEY(16, 'k');

void require(bool holds) {
  if (!holds) std::abort();
}

void readEnvelope(const QByteArray& bytes) {
  const auto envelope = decode<proto::CProtocolServerResp>(bytes);
  if (!envelope) return;
  // An envelope that was accepted must be accepted again after we have written it.
  const auto again = decode<proto::CProtocolServerResp>(envelope->SerializeAsString());
  require(again && again->seq() == envelope->seq() && again->protocol_content() == envelope->protocol_content());
  std::ignore = decode<proto::user::CUserLoginResp>(envelope->protocol_content());
  std::ignore = decode<proto::user::CUserQueryResp>(envelope->protocol_content());
}

// Returns the frame bodies of a stream that arrives in pieces of this size, and whether the stream ended in an
// unreadable frame.
std::pair<QByteArrayList, bool> readStream(const QByteArray& stream, qsizetype piece) {
  static const auto key = AESKey::make(KEY);
  QByteArray arrived;
  QBuffer pipe(&arrived);
  pipe.open(QIODevice::ReadOnly);
  FrameReader reader;
  CsHeader header;
  QByteArray body;
  QByteArrayList bodies;
  for (qsizetype at = 0; at < stream.size(); at += piece) {
    arrived.append(stream.mid(at, piece));
    while (true) {
      const auto result = reader.next(pipe, header, body);
      if (result == FrameReader::NONSENSE) return {bodies, true};
      if (result == FrameReader::WAIT) break;
      require(body.size() == header.enc_Len);
      bodies.append(body);
      if (header.proto_Flag.sym_method == ProtoFlag::SYM_METHOD_NONE) readEnvelope(body);
      if (const auto plain = SocketUtil::decrypt(key.get(), body, header.org_Len)) {
        require(plain->size() == header.org_Len);
        readEnvelope(*plain);
      }
    }
  }
  return {bodies, false};
}

}  // namespace
}  // namespace velmora

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace velmora;
  if (size == 0) return 0;
  const QByteArray bytes(reinterpret_cast<const char*>(data) + 1, qsizetype(size) - 1);
  readEnvelope(bytes);
  require(readStream(bytes, 1 + data[0]) == readStream(bytes, std::max<qsizetype>(bytes.size(), 1)));
  return 0;
}

#ifndef VELMORA_LIBFUZZER
namespace {

using namespace velmora;

// Returns two good frames, one of them encrypted. The byte before them sets the size of the pieces in which they
// arrive.
QByteArray goodStream() {
  proto::user::CUserLoginResp login;
  login.set_uid(1001);
  login.set_username("name");
  proto::CProtocolServerResp envelope;
  envelope.set_cmd("user");
  envelope.set_sub_cmd("login");
  envelope.set_seq(1);
  envelope.set_code(200000);
  envelope.set_type(proto::PACK_TYPE_RESP);
  login.SerializeToString(envelope.mutable_protocol_content());
  const QByteArray plain = QByteArray::fromStdString(envelope.SerializeAsString());
  const int length = int(plain.size());
  QByteArray body = plain;
  body = SocketUtil::encrypt(*AESKey::make(KEY), body).data;
  return 'x' + SocketUtil::writeCsHeader(2, 5, length, length, length, false) + plain +
         SocketUtil::writeCsHeader(2, 5, length, int(body.size()), int(body.size())) + body;
}

}  // namespace

int main(int argc, char** argv) {
  google::protobuf::SetLogHandler(nullptr);  // it would log a complaint about each invalid text
  QByteArrayList bytes;
  for (const char byte : QByteArray::fromHex("00017F80FF0810121A20")) bytes += QByteArray(1, byte);
  drive({goodStream()}, bytes, argc > 1 ? atoi(argv[1]) : 60, 1'000'000);
}
#endif
