#include "Merchant.h"
#include "imsocket/life/ILife.h"
#include "imsocket/vip/IVip.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using Mishaps = MerchantOnTheLine;

TEST_F(Mishaps, ARefusalKeepsItsCodeAndALateAnswerIsNotHeard) {
  login("fangchan");
  IVip& vip = IMSocket::vip();
  EXPECT_FALSE(itemOf(vip.getIssueInfo, "0a 05", 500000));

  std::vector<int> codes;
  world["vip.get_info"].hold();
  vip.getInfo({{.retryCount = 1}}, [&](const SocketDataAgent& agent) { codes.push_back(agent.code); });
  for (int sending = 1; sending <= 2; ++sending) {
    settle();
    Clock::instance().advance(5001);
    IMSocket::pollingTimeOut();
    world["vip.get_info"].release(0);
  }
  settle();
  EXPECT_EQ(world["vip.get_info"].count(), 2);
  EXPECT_THAT(codes, ElementsAre(SocketErrorCode::SEND_DATA_TIMEOUT));
}

// Several services have a "get_info". The service's name in the answer decides which one reads it.
TEST_F(Mishaps, AnAnswerUnderAnotherNameNeverPassesForTheRightOne) {
  login("fangchan");
  ask(IMSocket::life().getInfo);
  world["vip.get_info"].silent();
  for (const char* name : {"life", "nobody"}) {
    std::vector<SocketDataAgent> answers;
    IMSocket::vip().getInfo({}, [&](const SocketDataAgent& agent) { answers.push_back(agent); });
    settle();
    proto::CProtocolServerResp envelope;
    envelope.set_type(proto::PACK_TYPE_RESP), envelope.set_cmd(name), envelope.set_sub_cmd("get_info");
    envelope.set_seq(server.requests.back().seq()), envelope.set_code(OK), envelope.set_protocol_content("");
    PlainClient::receiveEmbedded(QByteArray::fromStdString(envelope.SerializeAsString()), SocketDataAgent::ONLINE);
    Clock::instance().advance(5000);
    IMSocket::pollingTimeOut();
    ASSERT_EQ(answers.size(), 1u) << name;
    EXPECT_FALSE(answers[0].as<GetVipInfoResp>()) << name;
  }
}

TEST_F(Mishaps, ATextThatIsNoUtf8IsReadAsFarAsItGoesAndFillsNoLog) {
  testing::internal::CaptureStderr();
  const auto answer = itemOf(IMSocket::vip().getShortUrl, "0a 04 61 ff 00 62");
  EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::Not(testing::HasSubstr("UTF-8")));
  EXPECT_EQ(answer.value().short_url, QString::fromUtf16(u"a\uFFFD\0b", 4));
}

TEST_F(Mishaps, ThePasswordOfAListingsOperationIsNotLogged) {
  login("fangchan");
  LogLines log;
  const SocketCallback listener = [&](const SocketDataAgent& agent) { log.lines += *agent.as<QString>(); };
  IMSocket::debug().addListener(Debug::DEBUG, listener);
  testing::internal::CaptureStderr();
  ask(IMSocket::vip().operatorFangchanPost, {{}, "no id", 4, 1, 0, 0, "fangchan", "s3cret"});
  log.lines += QString::fromStdString(testing::internal::GetCapturedStderr());
  IMSocket::debug().removeListener(Debug::DEBUG, listener);
  EXPECT_EQ(world["vip.fangchan_post_operator"].last().value("passwd"), "s3cret");
  const QString all = log.lines.join('\n');
  EXPECT_TRUE(all.contains("fangchan_post_operator"));
  EXPECT_FALSE(all.contains("s3cret") || all.contains(QByteArray("s3cret").toHex()));
}

}  // namespace
}  // namespace velmora
