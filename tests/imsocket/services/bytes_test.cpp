/*
 * Compares the services' requests and answers byte by byte with what the server expects.
 * MerchantOnTheLine does the work: bytesOf() runs an operation and returns the body that went out,
 * and itemOf() makes the server answer with a given body and returns the item the caller receives.
 * Neither logs in, because only the encoding matters here. The last two tests need no connection
 * to get their results: they pass bytes straight to the decoder and to GroupUtil.
 */
#include "Merchant.h"
#include "hire/Hire.pb.h"
#include "imsocket/code/ICode.h"
#include "imsocket/ershouche/IErShouChe.h"
#include "imsocket/group/GroupUtil.h"
#include "imsocket/group/IGroup.h"
#include "imsocket/life/ILife.h"
#include "imsocket/media/MediaUtil.h"
#include "imsocket/mis/IMis.h"
#include "imsocket/resume/IResume.h"
#include "imsocket/sign/ISign.h"
#include "imsocket/statis/Istatis.h"
#include "imsocket/vip/IVip.h"
#include "sign/Sign.pb.h"
#include "statis/Statis.pb.h"
#include "vip/Vip.pb.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using ServiceBytes = MerchantOnTheLine;

TEST_F(ServiceBytes, RequestsAreWhatTheServerKnows) {
  IVip& vip = IMSocket::vip();
  IGroup& group = IMSocket::group();
  IMis& mis = IMSocket::mis();
  // Session text is read as pairs of hex digits: 0A:1b becomes 0a 1b, 5e7 becomes 05 e7, and a
  // character that is no hex digit counts as 0, so 1z becomes 10. Of the group requests below that
  // are given this base, only create sends its two values.
  const ServerReqBase verified{.vCodeSession = "0A:1b", .vCodeInput = "x"};
  // Two fields of signIn are eight bytes wide and are sent even when they are zero.
  const std::string zero = " 00 00 00 00 00 00 00 00";
  // The type decides what is sent: type 1 leaves out the empty second text, type 2 sends an empty
  // content in place of its text, and type 3 sends both. Of the two entries of type 7, only the
  // one without content goes out.
  const QList<ComplainContent> evidence = {
      {"a", "", 1}, {"text", {}, 2}, {QByteArray("b"), "e", 3}, {"dropped", {}, 7}, {{}, {}, 7}};
  // A null string leaves its field out, while an empty one is sent: stopCpc gives 08 05 without
  // its last text and 08 05 12 00 with an empty one. An empty id becomes 0, but an id that is no
  // number is dropped, so 12, x, 34 gives 08 0c 08 22. Lists repeat the tag for each element. The
  // value -1 takes ten bytes in a 64-bit field and five in an unsigned 32-bit one. "nothing" means
  // that the client refused to send.
  const std::pair<std::string, std::string> cases[] = {
      {bytesOf(IMSocket::sign().GetLastVilage), ""},
      {bytesOf(IMSocket::sign().signIn, {{}, 0, {}, ""}), "08 00 1a 00 20 00 29" + zero + " 31" + zero},
      {bytesOf(IMSocket::statis().invitedListReq, {{}, "0", 100}), "08 00 10 64"},
      {bytesOf(IMSocket::statis().queryStatis), ""},
      {bytesOf(IMSocket::code().genSmsCode), ""},
      {bytesOf(IMSocket::code().checkSmsCode, {{}, "", "7"}), "0a 00 10 07"},

      {bytesOf(mis.complain, {{}, "9", "7", 1, 0}), "10 07 18 01 20 00"},
      {bytesOf(mis.complain, {{}, "9", "7", 2, 5, ""}), "08 09 18 02 20 05 2a 00"},
      {bytesOf(mis.complain, {{}, "9", "x", 3, 5, {}, evidence}),
       "08 09 18 03 20 05 32 05 08 01 12 01 61 32 04 08 02 12 00 32 08 08 03 12 01 62 1a 01 65 32 02 08 07"},
      {bytesOf(mis.complain, {{}, "9", "7", 0, 5}), "nothing"},
      {bytesOf(mis.complain, {{}, "9", "7", 1}), "nothing"},

      {bytesOf(vip.getVipUserInfo), "08 00"},
      {bytesOf(vip.getPostlist, {{}, {}, 1, 20, {1, 3, 11, 12}}), "10 01 18 14 20 01 20 03 20 0b 20 0c"},
      {bytesOf(vip.getAccountBalance, {{}, {1, 2}}), "08 01 08 02"},
      {bytesOf(vip.getDisplocal, {{}, 0, 1}), "08 00 10 01"},
      {bytesOf(vip.getDisplocal, {{}, -1, 2}), "08 ff ff ff ff ff ff ff ff ff 01 10 02"},
      {bytesOf(vip.getFangchanPostlist, {{}, 1, "100301", 0, {8, 10}, 1, 20}),
       "08 01 10 08 10 0a 18 01 20 14 28 cd 8f 06 30 00"},
      {bytesOf(vip.getFangchanPostlist, {{}, 0, "", 4}), "18 00 20 00 30 04"},
      {bytesOf(vip.getFangChanPostInfo, {{}, {"12", "x", "34"}}), "08 0c 08 22"},
      {bytesOf(vip.operatorFangchanPost, {{}, "1", 4, 2, 0, 0, ""}), "08 01 10 04 18 02 20 00 28 00 32 00"},
      {bytesOf(vip.getFreeRefreshCountReq, {{}, "-1"}), "08 ff ff ff ff ff ff ff ff ff 01"},
      {bytesOf(vip.getSubordinateParamValue), "08 00 18 00 20 00"},
      {bytesOf(vip.stopCpc, {{{}, 5}}), "08 05"},
      {bytesOf(vip.stopCpc, {{{}, 5, ""}}), "08 05 12 00"},
      {bytesOf(vip.deleteCpc, {{}, 5, "6", "1"}), "08 05 10 06 1a 01 31"},
      {bytesOf(vip.submitToCpc, {{}, "3", 0, 0, {{1, "北京", 100}}, "1"}),
       "08 03 10 00 18 00 22 04 08 01 18 64 2a 01 31"},
      {bytesOf(vip.updateCpcCity, {{}, 5, {{1, {}, 100}, {2, {}, 100}}}), "08 05 12 04 08 01 18 64 12 04 08 02 18 64"},
      {bytesOf(vip.updateCpcCity), "08 00"},
      {bytesOf(vip.updateCpcBudget), "08 00 10 00"},
      {bytesOf(vip.updateCpcBid), "08 00 10 00"},
      {bytesOf(vip.updateCpcBid, {{}, 7, 150}), "08 07 10 96 01"},

      {bytesOf(IMSocket::ershouche().getChePostCount, {{}, 9, {1, 2}, "c"}), "08 09 10 01 10 02 1a 01 63"},
      {bytesOf(IMSocket::ershouche().postOperator, {{}, "", 9, 2, 3, ""}), "08 00 10 09 18 02 20 03 2a 00"},
      {bytesOf(IMSocket::life().apply), "08 00 50 00 60 00 78 00 98 01 00"},
      {bytesOf(IMSocket::life().setInfo, {{}, {{3}}}), "0a 02 08 03"},
      {bytesOf(IMSocket::resume().delCondition, {{}, {"12", "7"}}), "08 0c 08 07"},

      {bytesOf(group.create, {verified, {"a", {}, "", {}, -1}}),
       "0a 01 61 1a 00 28 ff ff ff ff 0f 32 02 0a 1b 3a 01 78"},
      {bytesOf(group.addMember, {{}, "9", {"7", "x", "7", "12"}}), "08 09 10 07 10 07 10 0c"},
      {bytesOf(group.exit, {{{.vCodeSession = ""}, ""}}), "08 00 12 00"},
      {bytesOf(group.joinAck, {{verified, "9", "7", 0, {}, "5e7"}}), "08 09 10 07 18 00 2a 02 05 e7"},
      {bytesOf(group.groupGenInviteUrl, {verified, "9"}), "08 09"},
      {bytesOf(group.invite, {verified, "00ff"}), "0a 02 00 ff"},
      {bytesOf(group.invite, {{}, "1z 2é ff"}), "0a 03 10 20 ff"},
      {bytesOf(group.sendMsg, {{}, GroupMsgData{"7", "9", {}, "4", "a"}}), "08 07 10 09 2a 01 61"},
      {bytesOf(group.sendMsg), "nothing"},
      {bytesOf(group.msgAck, {verified, "9", "4"}), "08 09 18 04"},
      {bytesOf(group.fileUpload, {{}, {"9", {}, {}, "0a"}}), "08 09 22 02 30 61 38 00"},
  };
  // The requests were all made while the array was being built; only the comparison is left.
  for (const auto& [sent, known] : cases) EXPECT_EQ(sent, known);

  // The length 8 is given because the text ends in a zero byte. The literal is split after \x04,
  // as the digits of 8080 would otherwise become part of the escape.
  EXPECT_EQ(MediaUtil::mediaInfoToPB({.port = 8080, .mediaLinkName = ""}).SerializeAsString(),
            std::string("\x12\x04"
                        "8080\x1a\x00",
                        8));
}

TEST_F(ServiceBytes, AnswersKeepAbsentApartFromEmptyAndEveryBitOfANumber) {
  ISign& sign = IMSocket::sign();
  // The same list, first with a tag for each number and then packed. AC 02 is 0x2C + 2 * 128 =
  // 300.
  for (const char* form : {"18 05 18 AC 02", "1A 03 05 AC 02"})
    EXPECT_THAT(itemOf(sign.getState, form)->signed_vilage_id, ElementsAre(5, 300));
  // The first entry has only a time, ten bytes long; the second is empty, so its time must be null
  // and not "0".
  const auto history = itemOf(sign.GetSignHistory, "0a 0b 18 ff ff ff ff ff ff ff ff ff 01 0a 00")->sign_infos;
  EXPECT_EQ(history.at(0).sign_time, "-1");
  EXPECT_TRUE(history.at(1).sign_time.isNull());
  // Field 2 is the rank in this answer, but not in the next one, where the same bytes leave the
  // rank at 0.
  EXPECT_EQ(itemOf(sign.GetLastVilage, "0a 02 10 07")->vilage_info.at(0).rank, 7u);
  EXPECT_EQ(itemOf(sign.GetNearVilage, "0a 02 10 07")->vilage_infos.at(0).rank, 0u);
  // The number is 16 * 2^28 = 2^32, the first that no longer fits into 32 bits.
  EXPECT_EQ(itemOf(IMSocket::statis().invitedListReq, "0a 08 08 80 80 80 80 10 10 05")->info.at(0).mobile,
            "4294967296");

  IVip& vip = IMSocket::vip();
  // Field 1 is all ones and is read as unsigned. Field 15 is there but empty, so the area is empty
  // and not null, while the absent URL is null. The item arrives although the code reports an
  // error.
  const PostInfo post =
      itemOf(vip.getPostlist, "0a 13 08 ff ff ff ff ff ff ff ff ff 01 18 ff ff ff ff 0f 7a 00", 500000)->postList.at(0);
  EXPECT_EQ(post.postId, "18446744073709551615");
  EXPECT_EQ(post.time, 4294967295);  // in the year 2106
  EXPECT_TRUE(post.area.isEmpty() && !post.area.isNull());
  EXPECT_TRUE(post.postUrl.isNull());
  // Field 15 is 7, and field 20 is a nested message. The post list takes the 7 as its refresh
  // count; the post info reads 0 from the same bytes.
  const char* const listing = "0a 09 78 07 a2 01 04 08 04 10 02";
  EXPECT_EQ(itemOf(vip.getFangchanPostlist, listing)->postList.at(0).refresh_count, 7);
  EXPECT_TRUE(itemOf(vip.getFangchanPostlist, listing)->postList.at(0).new_refresh_count.isEmpty());
  EXPECT_EQ(itemOf(vip.getFangChanPostInfo, listing)->post_infos.at(0).refresh_count, 0);
  EXPECT_EQ(itemOf(vip.getSecurityCode, "08 ac 02 10 3c")->valid_time, 300);
  // Whether an error code still brings an item depends on the operation and the code: this one
  // does, the next one doesn't.
  EXPECT_FALSE(itemOf(vip.stopCpc, "0a 00", 400007)->resp_data.isNull());
  EXPECT_FALSE(itemOf(vip.getCpcEntry, "08 01", 500500));
  EXPECT_EQ(itemOf(vip.getCpcEntry, "38 ff ff ff ff ff ff ff ff ff 01")->bid, -1);

  // Absent fields are treated one by one: the place becomes "0", but the info id stays null.
  const auto condition = itemOf(IMSocket::resume().getCondition, "0a 06 30 ff ff ff ff 0f")->resumeConditionData.at(0);
  EXPECT_EQ(condition.positionId, -1);
  EXPECT_EQ(condition.placeId, "0");
  EXPECT_TRUE(condition.infoId.isNull());
  const auto applicant = *itemOf(IMSocket::life().getInfo, "1a 01 61 6a 01 62 b0 01 02");
  EXPECT_TRUE(applicant.shop_name.isNull());
  EXPECT_EQ(applicant.id, "b");

  IGroup& group = IMSocket::group();
  // The session and the picture may be in fields 1 and 2 or in fields 2 and 3, with or without a
  // group id in front. The byte 5e becomes the text "5e", followed by the picture "p".
  for (const char* form : {"0a 01 5e 12 01 70", "12 01 5e 1a 01 70", "08 09 12 01 5e 1a 01 70"}) {
    const auto challenge = *itemOf(group.deleteAdminGroup, form, 400003);
    EXPECT_EQ(challenge.vCodeSession + challenge.vCodeImage, "5ep") << form;
  }
  // Both bodies have a text in field 2, yet the name stays null: the first comes with an error
  // code, the second has no field 1.
  EXPECT_TRUE(itemOf(group.getInfo, "08 09 12 01 61", 400001)->name.isNull());
  EXPECT_TRUE(itemOf(group.find, "12 01 61")->name.isNull());
  // Field 1 is there twice, so the decoder refuses the body and the caller gets no item.
  EXPECT_FALSE(itemOf(group.create, "08 01 08 02", 500000));
  EXPECT_FALSE(itemOf(group.getUploadSession, "0a 00")->session.isNull());
  // The first message has no field 5 and is dropped; the second has an empty one and is kept. Its
  // group id is taken from the answer around it.
  const auto stored = itemOf(group.getOfflineMsg, "08 09 12 02 08 01 12 04 08 02 2a 00")->msgs;
  ASSERT_EQ(stored.size(), 1);
  EXPECT_EQ(stored[0].gid + ' ' + stored[0].msgId, "9 2");
}

// Decodes a message and encodes it again. Returns the result in hex, or the error if the message is refused.
template <class Message>
QString rewritten(const char* hex) {
  QString error;
  const auto message = decode<Message>(QByteArray::fromHex(hex), &error);
  return message ? QByteArray::fromStdString(message->SerializeAsString()).toHex(' ') : error;
}

// Protobuf itself would take the last value when a single field comes twice, but decode() refuses
// the message and names the field, also inside nested messages. Accepted messages are written with
// fields in order of their numbers, lists unpacked, and a negative 32-bit number in ten bytes: 38
// ff ff ff ff 0f is read as -1.
TEST(ServiceMessages, AreWrittenUnpackedAndRefusedWithAFieldTwice) {
  using namespace proto::vip;
  const auto twice = [](const char* field) { return QString("Bad data format: %1 cannot be set twice.").arg(field); };
  const std::pair<QString, QString> cases[] = {
      {rewritten<proto::sign::CGetStateResp>("1a 03 05 ac 02"), "18 05 18 ac 02"},
      {rewritten<proto::statis::CInvitedInfoValue>("10 05 08 80 80 80 80 10"), "08 80 80 80 80 10 10 05"},
      {rewritten<CGetCpcEntryResp>("38 ff ff ff ff 0f"), "38 ff ff ff ff ff ff ff ff ff 01"},
      {rewritten<CGetCpcEntryResp>("4a 04 18 01 18 02"), twice("CCpcCityInfo.percent")},
      {rewritten<CGetCpcEntryResp>("50 01 50 01"), twice("CGetCpcEntryResp.creativeState")},
      {rewritten<CVipGetUnitParamResp>("0a 04 38 00 38 01"), twice("CUnitParam.__null")},
      {rewritten<CGetSecurityCodeResp>("08 01 08 02"), twice("CGetSecurityCodeResp.validTime")},
      {rewritten<CGetVipInfoResp>("0a 04 28 04 28 05"), twice("CVipInfo.qrnType")},
      {rewritten<proto::hire::CHireHttpRequestResp>("0a 00 0a 00"), twice("CHireHttpRequestResp.data")},
      {rewritten<proto::group::CGroupCreateResp>("08 01 08 02"), twice("CGroupCreateResp.gid")},
  };
  for (const auto& [made, known] : cases) EXPECT_EQ(made, known);
}

TEST_F(ServiceBytes, AnswersWithoutARequestCanBeReadAllTheSame) {
  GroupUtil::Envelope envelope;
  envelope.set_type(proto::PACK_TYPE_RESP);
  // With an empty body, some of these functions return nothing and others an item, so callers
  // can't treat them alike.
  EXPECT_FALSE(GroupUtil::multiGetMembers(envelope));
  EXPECT_TRUE(GroupUtil::multiExit(envelope));
  envelope.set_protocol_content("\x08\x09\x10\x07");
  // The same four bytes serve both checks: field 2 is the member's uid here and the group id in
  // the next line.
  EXPECT_THAT(GroupUtil::multiGetMembers(envelope)->member_uid(), ElementsAre(7));
  EXPECT_EQ(GroupUtil::checkUrlAndGetInfo(envelope)->gid, "7");
  EXPECT_FALSE(GroupUtil::multiMsgNotify(envelope));
}

}  // namespace
}  // namespace velmora
