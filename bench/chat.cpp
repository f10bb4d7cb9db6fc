// Measures how long the app takes to receive a customer's messages, from the socket into the database and the lists.
// For comparison, measures the libraries alone: decryption, decoding and one insert per message. Also measures opening
// a chat and sending the first message.
#include <benchmark/benchmark.h>
#include <openssl/evp.h>
#include <sqlite3.h>

#include <future>
#include <semaphore>
#include <thread>

#include "Envelope.pb.h"
#include "TurnUntil.h"
#include "app/velmora_for_android.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatManager.h"
#include "chat/view/ChatView.h"
#include "events/ChatEvent.h"
#include "imsocket/ClientType.h"
#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/line/Control.h"
#include "imsocket/line/ICustomSocket.h"
#include "imsocket/line/SocketUtil.h"
#include "model/Settings.h"
#include "model/UserSession.h"
#include "msg/Msg.pb.h"
#include "mvc/Framework.h"
#include "sql/SQLConnect.h"
#include "sql/SqlSentence.h"

namespace velmora {
namespace {

const QByteArray KEY(16, 'k');
constexpr int BURST = 1000, CUSTOMERS = 5;
constexpr quint64 MERCHANT = 1, FIRST_CUSTOMER = 1001;

std::string envelope(quint64 id, quint64 customer) {
  static const std::string body =
      MsgXMLAnalysis::createMsgXml("您好，这套房子还在吗？我周末想去看看，方便的话打13800000000/hi", "李女士")
          .toStdString();
  proto::msg::CMsgPBContent message;
  message.set_from_uid(customer);
  message.set_to_uid(MERCHANT);
  message.set_msgid(id);
  message.set_time(1'700'000'000);
  message.set_msg_type(1);
  message.set_msg_data(body);
  proto::CProtocolServerResp made;
  made.set_cmd("msg");
  made.set_sub_cmd("notify");
  made.set_ver("1.0.0");
  made.set_seq(0);
  made.set_code(200000);
  made.set_type(proto::PACK_TYPE_NOTIFY);
  made.set_protocol_content(message.SerializeAsString());
  return made.SerializeAsString();
}

std::counting_semaphore<> wanted(0);
// The number of messages in a burst. The customers send them in turn, so a burst of 1 is from the first customer.
std::atomic<int> burstSize = BURST;

// Acts as the IM server, in a thread of its own: shakes hands, then sends a burst each time `wanted` is released.
void serve(QTcpServer& listener) {
  listener.waitForNewConnection(-1);
  const std::unique_ptr<QTcpSocket> socket(listener.nextPendingConnection());
  for (const bool first : {true, false}) {
    socket->waitForReadyRead(-1);
    socket->readAll();
    const QByteArray key = QByteArray::fromHex("0000001000000000") + KEY;
    socket->write(first ? SocketUtil::writeCsHeader(1, 2, 16, 16, 16) + QByteArray(16, '\0')
                        : SocketUtil::writeCsHeader(1, 4, 24, 24, 24) + key);
    socket->flush();
  }
  const auto cipher = AESKey::make(KEY);
  const auto frame = [&](const std::string& text) {
    QByteArray body = QByteArray::fromStdString(text);
    const int plain = int(body.size());
    body = SocketUtil::encrypt(*cipher, body).data;
    return SocketUtil::writeCsHeader(2, 5, plain, int(body.size()), int(body.size())) + body;
  };

  // The client first asks for the messages that arrived while it was offline. There are none.
  socket->waitForReadyRead(-1);
  QByteArray question = socket->readAll();
  CsHeader header;
  SocketUtil::readCsHeader(header, question.constData());
  question.remove(0, CsHeader::HEADER_SIZE);
  proto::CProtocolClientReq request;
  request.ParseFromString(SocketUtil::decrypt(cipher.get(), question, header.org_Len)->toStdString());
  proto::CProtocolServerResp reply;
  reply.set_cmd(request.cmd());
  reply.set_sub_cmd(request.sub_cmd());
  reply.set_ver("1.0.0");
  reply.set_seq(request.seq());
  reply.set_code(200000);
  reply.set_type(proto::PACK_TYPE_RESP);
  reply.set_protocol_content(proto::msg::CMsgGetOfflineMsgResp().SerializeAsString());
  socket->write(frame(reply.SerializeAsString()));
  socket->flush();

  for (quint64 id = 1'700'000'000'000;;) {
    wanted.acquire();
    QByteArray burst;
    for (int i = 0; i < burstSize; ++i, ++id) burst += frame(envelope(id, FIRST_CUSTOMER + quint64(i % CUSTOMERS)));
    socket->write(burst);
    while (socket->bytesToWrite() > 0) socket->waitForBytesWritten(-1);
    socket->readAll();
  }
}

// The app with a logged-in merchant, connected to the server above.
class Merchant {
 public:
  static Merchant& instance() {
    static Merchant& only = *new Merchant;
    return only;
  }

  std::shared_ptr<Friend> customer(int index) const {
    return contacts->getFriend(QString::number(FIRST_CUSTOMER + quint64(index)));
  }
  int received() const {
    int count = 0;
    for (int i = 0; i < CUSTOMERS; ++i) count += customer(i)->msgNum;
    return count;
  }

  QTemporaryDir folder;
  velmora_for_android app;
  std::shared_ptr<UserInfoManager> contacts;
  std::shared_ptr<SQLManager> sql;

 private:
  Merchant() {
    Settings::instance().dataFolder = folder.path();
    app.start();
    Framework& beans = Framework::getInstance();
    contacts = beans.bean<UserInfoManager>("userInfoManager");
    sql = beans.bean<SQLManager>("sqlManager");
    sql->initSQL();
    sql->initSQLDB(QString::number(MERCHANT));
    contacts->userInfo->selfUid = QString::number(MERCHANT);
    contacts->userInfo->setIsOffline(false);
    UserInfo::imLogin = true;
    IMSocket::setNotifyGate(true);
    for (int i = 0; i < CUSTOMERS; ++i) {
      const auto one = std::make_shared<Friend>();
      one->uid = QString::number(FIRST_CUSTOMER + quint64(i));
      one->setAccount("客户" + QString::number(i));
      contacts->addFriend(one);
    }
    std::promise<quint16> port;
    std::thread([&port] {
      QTcpServer listener;
      listener.listen(QHostAddress::LocalHost);
      port.set_value(listener.serverPort());
      serve(listener);
    }).detach();
    bool connected = false;
    IMSocket::socket().init(ClientType::CLIENT_TYPE_MOBILE);
    IMSocket::socket().connect({"127.0.0.1", port.get_future().get()},
                               [&](const SocketDataAgent&) { connected = true; });
    turnUntil("The handshake", [&] { return connected; });
    Control::getInstance().loggedIn();
    const auto manager = beans.bean<ChatManager>("chatManager");
    manager->addMsgListener();
  }
};

void receive(benchmark::State& state) {
  Merchant& merchant = Merchant::instance();
  for (auto _ : state) {
    const int expected = merchant.received() + BURST;
    wanted.release();
    turnUntil("A burst of messages", [&] { return merchant.received() >= expected; });
  }
  state.SetItemsProcessed(state.iterations() * BURST);
}

// Measures the time from when the server sends a message until the open chat shows it. This includes the wait for the
// next frame.
void showRow(benchmark::State& state) {
  Merchant& merchant = Merchant::instance();
  const auto info = std::make_shared<ChatViewInfo>();
  info->partner = merchant.customer(0);
  Framework::getInstance().broadcast(ChatEvent::SHOW_VIEW, info);
  const auto view = ViewNavigator::instance().getViewByClass<ChatView>();
  const auto stage = merchant.app.stage();
  const auto settle = [&](int milliseconds) {
    for (QElapsedTimer timer = {}; !timer.isValid() || timer.elapsed() < milliseconds;) {
      if (!timer.isValid()) timer.start();
      QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
    }
  };
  settle(1500);
  burstSize = 1;
  int expected = 0;
  bool painted = false;
  stage->setOnPaint([&] {
    if (view->messageData->count() < expected) return;
    benchmark::DoNotOptimize(stage->picture());
    painted = true;
  });
  for (auto _ : state) {
    state.PauseTiming();
    settle(50);
    expected = view->messageData->count() + 1;
    painted = false;
    state.ResumeTiming();
    wanted.release();
    turnUntil("The painting of a message", [&] { return painted; });
  }
  stage->setOnPaint(nullptr);
  burstSize = BURST;
}

// Receives messages with OpenSSL, Protocol Buffers and SQLite alone. The argument is the number of rows per commit.
void receiveBare(benchmark::State& state) {
  QTemporaryDir folder;
  sqlite3* database;
  sqlite3_open(qPrintable(folder.filePath("bare")), &database);
  const auto run = [&](const char* statement) { sqlite3_exec(database, statement, nullptr, nullptr, nullptr); };
  run("PRAGMA page_size = 1024");
  run("PRAGMA journal_mode = WAL");
  for (const char* table : SqlSentence::PRIVATE_TABLES) run(table);
  sqlite3_stmt* insert;
  sqlite3_prepare_v2(database, "INSERT INTO msglog(uid, msgid, content, isrecrived, time_msg) VALUES (?, ?, ?, 0, ?)",
                     -1, &insert, nullptr);
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                               EVP_CIPHER_CTX_free);
  const auto* const key = reinterpret_cast<const uchar*>(KEY.constData());
  EVP_CipherInit_ex(cipher.get(), EVP_aes_128_ecb(), nullptr, key, nullptr, 1);
  EVP_CIPHER_CTX_set_padding(cipher.get(), 0);
  std::string plain = envelope(1'700'000'000'001, FIRST_CUSTOMER);
  const int plainLength = int(plain.size());
  plain.resize((plain.size() + 15) / 16 * 16);
  std::vector<uchar> encrypted(plain.size()), bytes(plain.size());
  int length = 0;
  EVP_CipherUpdate(cipher.get(), encrypted.data(), &length, reinterpret_cast<const uchar*>(plain.data()),
                   int(plain.size()));
  EVP_CipherInit_ex(cipher.get(), nullptr, nullptr, key, nullptr, 0);

  qint64 id = 0;
  for (auto _ : state) {
    for (int i = 0; i < BURST; ++i) {
      if (i % state.range(0) == 0) run("BEGIN");
      EVP_CipherUpdate(cipher.get(), bytes.data(), &length, encrypted.data(), int(encrypted.size()));
      proto::CProtocolServerResp response;
      proto::msg::CMsgPBContent message;
      response.ParseFromArray(bytes.data(), plainLength);
      message.ParseFromString(response.protocol_content());
      const std::string uid = std::to_string(message.from_uid()), msgid = std::to_string(++id);
      sqlite3_bind_text(insert, 1, uid.data(), int(uid.size()), SQLITE_STATIC);
      sqlite3_bind_text(insert, 2, msgid.data(), int(msgid.size()), SQLITE_STATIC);
      sqlite3_bind_text(insert, 3, message.msg_data().data(), int(message.msg_data().size()), SQLITE_STATIC);
      sqlite3_bind_int64(insert, 4, sqlite3_int64(message.time()) * 1000);
      if (sqlite3_step(insert) != SQLITE_DONE) std::abort();
      sqlite3_reset(insert);
      if ((i + 1) % state.range(0) == 0) run("COMMIT");
    }
  }
  sqlite3_finalize(insert);
  sqlite3_close(database);
  state.SetItemsProcessed(state.iterations() * BURST);
}

// Stores `count` messages from the customer `uid`, unless the log has some already.
void fillLog(const QString& uid, qint64 count) {
  SQLManager& sql = *Merchant::instance().sql;
  if (!sql.msglog_getByUid(uid).empty()) return;
  const QString body = MsgXMLAnalysis::createMsgXml("明天下午三点，小区南门见", "李女士");
  const bool stored = userTable().together([&] {
    for (int i = 0; i < count; ++i) sql.msglog_insert({uid, uid + QString::number(i), body, false, i});
  });
  if (!stored) std::abort();
}

// Measures reading the messages that a chat shows when it opens. The argument is the number of messages in its whole
// history, which must not matter.
void openChat(benchmark::State& state) {
  Merchant& merchant = Merchant::instance();
  const QString uid = QString::number(state.range(0));
  fillLog(uid, state.range(0));
  for (auto _ : state)
    for (const ChatMsgData& record : merchant.sql->msglog_getByUid(uid))
      benchmark::DoNotOptimize(MsgXMLAnalysis::getMsgItem(record, "1", record.isOutgoing));
}

// Measures sendMessage() for the first message of a session. The argument is the number of messages that one customer
// has sent before: many of them must not slow the sending down.
void firstSend(benchmark::State& state) {
  Merchant& merchant = Merchant::instance();
  fillLog(QString::number(state.range(0)), state.range(0));
  const auto manager = Framework::getInstance().bean<ChatManager>("chatManager");
  const QString body = MsgXMLAnalysis::createMsgXml("在的，您说", "小陈");
  for (auto _ : state) {
    state.PauseTiming();
    UserSession::instance().end();
    userTable().write("DELETE FROM msglog WHERE uid = ? AND isrecrived = 1", merchant.customer(1)->uid);
    state.ResumeTiming();
    if (!manager->sendMessage(body, merchant.customer(1))) std::abort();
  }
}

BENCHMARK(receive)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(receiveBare)->Arg(1)->Arg(50)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(showRow)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(50);
BENCHMARK(openChat)->Arg(100)->Arg(100'000)->Unit(benchmark::kMicrosecond);
// Must run last: firstSend() ends the merchant's session each time, and the other benchmarks need the session.
BENCHMARK(firstSend)->Arg(100)->Arg(1'000'000)->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QApplication app(argc, argv);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
  std::_Exit(0);  // skips the destructors, since the server's thread is still running
}
