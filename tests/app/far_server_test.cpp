// Tests that the app sends nothing unencrypted to a remote app server. An attacker on the way could read the requests
// and forge the answers, for example with a page that asks for money.
#include <QtNetwork/QTcpServer>
#include <QtNetwork/QTcpSocket>

#include "driver/Story.h"
#include "events/RechargeEvent.h"
#include "mvc/Framework.h"
#include "test_support/StandInWebEngine.h"

namespace velmora {
namespace {

class Forger : public QTcpServer {
 public:
  Forger() {
    listen(QHostAddress::AnyIPv4);
    connect(this, &QTcpServer::newConnection, this, [this] {
      QTcpSocket* const line = nextPendingConnection();
      connect(line, &QTcpSocket::readyRead, line, [this, line] {
        const QByteArray said = line->readAll();
        if (said.contains("HTTP/1.1\r\n")) heard += QString(said).section(' ', 1, 1);
        line->disconnectFromHost();
      });
    });
  }
  // Returns an address of this machine that the app does not take for a local one.
  QString address() const { return QString("http://0.0.0.0:%1").arg(serverPort()); }

  QStringList heard;
};

TEST_F(Story, NothingGoesToAFarAppServerInTheClear) {
  const Forger forger;
  Settings::instance().appServer = forger.address();
  logIn(demo::BROKER);
  tap("发布");
  EXPECT_EQ(alert(), "网络不给力，请重试");
  while (screen() != "MainInterface") back();
  tap("设置");
  Framework::getInstance().broadcast(BusinessPayEvent::SHOW_RECHARGE, RechargeOrder{100, "1", {}});
  waitUntil([this] { return screen() == "RechargeView"; });
  EXPECT_TRUE(StandInWebEngine::newest->loaded.last().startsWith("https://"));
  EXPECT_THAT(forger.heard, testing::IsEmpty());
}

}  // namespace
}  // namespace velmora
