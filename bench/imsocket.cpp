// Measures the whole IM client: it sends messages of the usual length, and receives one for each. For comparison,
// measures Protocol Buffers and OpenSSL alone.
#include <benchmark/benchmark.h>
#include <openssl/evp.h>

#include <future>
#include <thread>

#include "TurnUntil.h"
#include "imsocket/ClientType.h"
#include "imsocket/IMSocket.h"
#include "imsocket/client/ServiceClient.h"
#include "imsocket/line/SocketUtil.h"
#include "user/Broker.pb.h"

namespace velmora {
namespace {

// Times bursts of 512 chat messages in two ways. line() drives the real client over a loopback
// connection to serve(), which runs in its own thread, hands out KEY in the handshake and then
// returns one prebuilt answer per frame; Client counts the answers, which tells line() when a
// burst is over. bare() serializes, encrypts, decrypts and parses as many messages in one loop
// without sockets. Both take their content from message() and answer().
const QByteArray KEY(16, 'k');
constexpr int BURST = 512;  // messages on the way at the same time

std::shared_ptr<proto::user::CPayREsultAckReq> message() {
  auto made = std::make_shared<proto::user::CPayREsultAckReq>();
  made->set_data(QString("您好，这套房子还在吗？我周末想去看看。").repeated(3).toStdString());
  return made;
}

proto::CProtocolServerResp answer() {
  proto::CProtocolServerResp envelope;
  envelope.set_cmd("bench");
  envelope.set_sub_cmd("message");
  envelope.set_ver("1.0.0");
  envelope.set_seq(0);
  envelope.set_code(200000);
  envelope.set_type(proto::PACK_TYPE_NOTIFY);
  envelope.set_protocol_content(message()->SerializeAsString());
  return envelope;
}

// Acts as the IM server at little cost: it answers each frame after the handshake with the same bytes and decrypts
// none.
void serve(QTcpServer& listener) {
  listener.waitForNewConnection(-1);
  const std::unique_ptr<QTcpSocket> socket(listener.nextPendingConnection());
  socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
  const auto cipher = AESKey::make(KEY);
  QByteArray body = QByteArray::fromStdString(answer().SerializeAsString());
  const int plain = int(body.size());
  body = SocketUtil::encrypt(*cipher, body).data;
  const QByteArray reply = SocketUtil::writeCsHeader(2, 5, plain, int(body.size()), int(body.size())) + body;
  // Eight bytes and the 16 of KEY make up the 24 that this frame's header announces. The client
  // needs the same key that encrypted the reply above.
  const QByteArray key = QByteArray::fromHex("0000001000000000") + KEY;

  QByteArray input;
  while (socket->waitForReadyRead(-1)) {
    input += socket->readAll();
    QByteArray output;
    qsizetype at = 0;
    // TCP may join or split frames, so only whole ones are answered. If a read brings three and a
    // half frames, output gets three answers, and the half stays in input until the rest arrives.
    while (input.size() - at >= CsHeader::HEADER_SIZE) {
      CsHeader header;
      SocketUtil::readCsHeader(header, input.constData() + at);
      if (input.size() - at < CsHeader::HEADER_SIZE + header.enc_Len) break;
      at += CsHeader::HEADER_SIZE + header.enc_Len;
      const int step = header.proto_Flag.connect_status;
      output += step == 1   ? SocketUtil::writeCsHeader(1, 2, 16, 16, 16) + QByteArray(16, '\0')
                : step == 3 ? SocketUtil::writeCsHeader(1, 4, 24, 24, 24) + key
                            : reply;
    }
    input.remove(0, at);
    socket->write(output);
    socket->flush();
  }
}

class Client : public ServiceClient, public IReceiver {
 public:
  using ServiceClient::request;
  // Parses the inner message too, as bare() does. DoNotOptimize() keeps the compiler from dropping
  // the unused result.
  bool receive(const ReqContextItem& item) override {
    proto::user::CPayREsultAckReq read;
    benchmark::DoNotOptimize(read.ParseFromString(item.response().protocol_content()));
    ++received;
    return true;
  }
  qint64 received = 0;
};

void line(benchmark::State& state) {
  // The benchmark library may call this function several times to find its iteration count.
  // Because of the statics, only the first call starts the server and connects.
  static Client client;
  static const bool ready = [] {
    std::promise<quint16> port;
    // The port is published after listen(), so connect() meets a listening socket. Waiting for the
    // future below also keeps `port` alive until the thread has set it.
    std::thread([&port] {
      QTcpServer listener;
      listener.listen(QHostAddress::LocalHost);
      port.set_value(listener.serverPort());
      serve(listener);
    }).detach();
    Control::getInstance().registerIReceiveChild("bench", client);
    bool connected = false;
    IMSocket::socket().init(ClientType::CLIENT_TYPE_MOBILE);
    IMSocket::socket().connect({"127.0.0.1", port.get_future().get()},
                               [&](const SocketDataAgent&) { connected = true; });
    turnUntil("The handshake", [&] { return connected; });
    return connected;
  }();
  Q_UNUSED(ready);
  const auto content = message();
  for (auto _ : state) {
    // The count never restarts, so the target is relative: after 1024 answers, this burst ends at
    // 1536.
    const qint64 expected = client.received + BURST;
    for (int i = 0; i < BURST; ++i) Client::request("bench", "message", {}, content, nullptr);
    turnUntil("A burst of answers", [&] { return client.received >= expected; });
  }
  state.SetItemsProcessed(state.iterations() * BURST);
}

void bare(benchmark::State& state) {
  const auto cipher = [](bool encrypt) {
    EVP_CIPHER_CTX* const context = EVP_CIPHER_CTX_new();
    EVP_CipherInit_ex(context, EVP_aes_128_ecb(), nullptr, reinterpret_cast<const uchar*>(KEY.constData()), nullptr,
                      encrypt);
    // Without padding, EVP_CipherUpdate() puts out each whole block at once and needs no final
    // call, but the input must be a multiple of 16 bytes. ECB carries nothing from block to block,
    // so one context serves all messages.
    EVP_CIPHER_CTX_set_padding(context, 0);
    return std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>(context, EVP_CIPHER_CTX_free);
  };
  const auto out = cipher(true), in = cipher(false);
  const auto content = message();
  std::string answered = answer().SerializeAsString();
  // Parsing needs the true length, because the zero bytes added next are not valid Protocol
  // Buffers data.
  const int answerLength = int(answered.size());
  // Rounds up to whole AES blocks: 100 bytes become 112, and 112 stay 112.
  answered.resize((answered.size() + 15) / 16 * 16);
  std::vector<uchar> encrypted(answered.size()), bytes(4096);
  int length = 0;
  EVP_CipherUpdate(out.get(), encrypted.data(), &length, reinterpret_cast<const uchar*>(answered.data()),
                   int(answered.size()));
  for (auto _ : state) {
    for (int i = 0; i < BURST; ++i) {
      proto::CProtocolClientReq envelope;
      envelope.set_cmd("bench");
      envelope.set_sub_cmd("message");
      envelope.set_version("1.0.0");
      envelope.set_uid(0);
      envelope.set_seq(quint32(i));
      envelope.set_source_type(7);
      content->SerializeToString(envelope.mutable_protocol_content());
      std::string plain = envelope.SerializeAsString();
      plain.resize((plain.size() + 15) / 16 * 16);
      EVP_CipherUpdate(out.get(), bytes.data(), &length, reinterpret_cast<const uchar*>(plain.data()),
                       int(plain.size()));
      benchmark::DoNotOptimize(bytes.data());

      EVP_CipherUpdate(in.get(), bytes.data(), &length, encrypted.data(), int(encrypted.size()));
      proto::CProtocolServerResp response;
      proto::user::CPayREsultAckReq read;
      benchmark::DoNotOptimize(response.ParseFromArray(bytes.data(), answerLength));
      benchmark::DoNotOptimize(read.ParseFromString(response.protocol_content()));
    }
  }
  state.SetItemsProcessed(state.iterations() * BURST);
}

// Uses wall-clock time, because line() also waits for the server's thread, whose work the CPU time
// of the main thread leaves out.
BENCHMARK(bare)->UseRealTime();
BENCHMARK(line)->UseRealTime();

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  QCoreApplication app(argc, argv);
  QLoggingCategory::setFilterRules("*.debug=false");
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
