/*
 * Pins down the exact bytes that the web, media and file services send, and the items they make of
 * bytes that come in. Each fixture binds one service to the helpers of OnTheWire: sent() gives the
 * name and hex body of the request a call makes, answered() feeds a call its reply, and tell()
 * brings in a notification. Listeners collect what they hear in local variables, which are
 * compared at the end.
 */
#include "imsocket/file/IFile.h"
#include "imsocket/media/IMedia.h"
#include "imsocket/web/Iweb.h"
#include "msg_Wire.h"

namespace velmora {
namespace {

using testing::ElementsAre;

struct WebMessages : OnTheWire {
  WebMessages() : OnTheWire("web") {}
  Iweb& web = IMSocket::web();
};
struct MediaMessages : OnTheWire {
  MediaMessages() : OnTheWire("media") {}
  IMedia& media = IMSocket::media();
};
struct FileMessages : OnTheWire {
  FileMessages() : OnTheWire("file") {}
  IFile& file = IMSocket::file();
};

TEST_F(WebMessages, GoOutAndComeInAsTheyAre) {
  // Field 4 goes out as 0 (20 00) although it is not set here. The detail is not in the body but
  // in source_detail of the envelope.
  EXPECT_EQ(sent([&] {
              web.remind(with<WebRemindReq>([](auto& item) { item.fromUid = "1", item.time = "3", item.detail = "d"; }),
                         nullptr);
            }),
            "remind 080118032000");
  EXPECT_EQ(server.requests[0].source_detail(), "d");
  // "x" is not a number, so field 2 is left out instead of being sent as 0.
  EXPECT_EQ(sent([&] {
              web.recommendPost(with<WebRecommendPostReq>(
                                    [](auto& item) { item.fromUid = "1", item.toUid = "x", item.recommendData = "a"; }),
                                nullptr);
            }),
            "recommend_post 08011A01612001");
  const auto answer = answered(
      "recommend_post", [&](const SocketCallback& callback) { web.recommendPost({}, callback); }, "0801");
  EXPECT_TRUE(answer.code == 200000 && !answer.content.has_value());

  QStringList heard;
  const SocketCallback onRemind = [&](const SocketDataAgent& agent) {
    const auto* const item = agent.as<WebRemindNotify>();
    heard += QString("%1 %2 %3 %4").arg(item->fromUid, item->time).arg(item->remindType).arg(item->remindData);
  };
  web.addListener(Iweb::REMIND_NOTIFY, onRemind);
  // The body has no field 3, so the time is heard as "0". The two calls after this one must not
  // reach the listener, which uses the item without a null check.
  tell("remind_notify", "080520022A0178");
  tell("remind_notify", nullptr);
  tell("remind_notify", "0805", proto::PACK_TYPE_RESP);
  web.removeListener(Iweb::REMIND_NOTIFY, onRemind);
  EXPECT_THAT(heard, ElementsAre("5 0 2 x"));
}

TEST_F(MediaMessages, GoOutAndComeInAsTheyAre) {
  const auto ack = [&](const QString& session) {
    return sent([&] {
      media.ack(with<MediaAckReq>([&](auto& item) { item.uid = "1", item.ackCode = 2, item.session = session; }),
                nullptr);
    });
  };
  // The session is hex text: the colon is skipped and the odd digit is padded in front, so a:bc
  // becomes 0A BC. A null session leaves the field out.
  EXPECT_EQ(ack("a:bc"), "ack 080110021A020ABC");
  EXPECT_EQ(ack(QString()), "ack 08011002");
  // -1 takes five bytes, as an unsigned 32-bit number does.
  EXPECT_EQ(sent([&] { media.start(with<MediaStartReq>([](auto& item) { item.mediaType = -1; }), nullptr); }),
            "start 10FFFFFFFF0F");

  const auto reply = [&](const char* hex) {
    return answered(
        "ack", [&](const SocketCallback& callback) { media.ack({}, callback); }, hex);
  };
  const auto none = reply("");
  ASSERT_TRUE(none.as<MediaInfoData>());
  EXPECT_FALSE(none.as<MediaInfoData>()->peerMedia || none.as<MediaInfoData>()->selfMedia);
  // Wraps the text as field 2 inside field 1: "8080" gives 0A 06 12 04 38 30 38 30. Each length is
  // a single byte, so the text must stay short.
  const auto port = [&](const char* text) {
    const QByteArray bytes(text);
    const QByteArray info = "\x12" + QByteArray(1, char(bytes.size())) + bytes;
    return reply(("\x0A" + QByteArray(1, char(info.size())) + info).toHex()).as<MediaInfoData>()->peerMedia->port;
  };
  // The port travels as text: fractions are cut off, 4294967295 wraps to -1, and text without a
  // number gives 0.
  EXPECT_THAT(std::vector({port("8080"), port(" 80.9 "), port("4294967295"), port("abc"), port("")}),
              ElementsAre(8080, 80, -1, 0, 0));

  QStringList heard;
  const SocketCallback onStart = [&](const SocketDataAgent& agent) {
    heard += agent.as<MediaStartNotify>()->fromUid + ' ' + agent.as<MediaStartNotify>()->session;
  };
  // The listener is added under both names, but must hear the notice once.
  for (const char* event : {IMedia::MEDIA_NOTIFY, "start_notify"}) media.addListener(event, onStart);
  tell("start_notify", "08FFFFFFFFFFFFFFFFFF011A020AFF");
  tell("start_notify", nullptr);
  for (const char* event : {IMedia::MEDIA_NOTIFY, "start_notify"}) media.removeListener(event, onStart);
  EXPECT_THAT(heard, ElementsAre("18446744073709551615 0aff"));
}

TEST_F(FileMessages, GoOutAndComeInAsTheyAre) {
  EXPECT_EQ(sent([&] { file.sendFile({}, nullptr); }), "send 0800400048FFFFFFFF0F");
  EXPECT_EQ(sent([&] {
              file.sendFile(with<FileSendReq>([](auto& item) { item.md5 = "0AFF", item.time = "x", item.name = "a"; }),
                            nullptr);
            }),
            "send 08002A020AFF320161400048FFFFFFFF0F");
  std::vector<FileSendNotify> heard;
  const SocketCallback onFile = [&](const SocketDataAgent& agent) { heard.push_back(*agent.as<FileSendNotify>()); };
  file.addListener(IFile::FILE_NOTIFY, onFile);
  tell("notify", "2A020AFF32016148FFFFFFFF0F");
  file.removeListener(IFile::FILE_NOTIFY, onFile);
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(heard[0].name + heard[0].md5, "a0aff");
  EXPECT_EQ(heard[0].fromSourceType, -1);
  // Absent numbers are null here, unlike the time of a reminder.
  EXPECT_TRUE(heard[0].fromUid.isNull() && heard[0].time.isNull());
}

}  // namespace
}  // namespace velmora
