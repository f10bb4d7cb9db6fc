/*
 * Checks small records and helpers by the exact text or path they give. The folder tests switch
 * the static Config::platformType, which selects the path layout, and set it back at the end. The
 * file tests expect an empty path for a user id or file name that could point elsewhere. The
 * others cover change notices, temporary paths, and display texts including the fallback for
 * unknown codes.
 */
#include <gtest/gtest.h>

#include "events/Reports.h"
#include "events/ReservedEvents.h"
#include "events/ViewEvents.h"
#include "model/Chat.h"
#include "model/ClientRecommendData.h"
#include "model/Config.h"
#include "model/FeaturesVO.h"
#include "model/Footprint.h"
#include "model/Pictures.h"
#include "model/PostForm.h"
#include "model/PostLstData.h"
#include "model/RepliesAndGuides.h"
#include "model/ResourceDirectory.h"
#include "model/ShareDataVo.h"
#include "model/SystemMessage.h"
#include "model/UserLoginPanelData.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

// 32 hex digits in both cases, so upper and lower case must both be accepted.
const QString MD5 = "0123456789abcdef0123456789ABCDEF";

TEST(ResourceDirectoryTest, HasAFolderForEachPlatformAndKind) {
  const struct {
    // Compare the slashes exactly: whether a path begins with a slash or with Documents differs
    // between platforms, kinds and the two functions.
    QString platform, type, ofUser, shared;
  } cases[] = {
      {"android", "image", "/orvanevelmora/1001/image/", "orvanevelmora/image/"},
      {"android", "voice", "/orvanevelmora/1001/voice/", "orvanevelmora/voice/"},
      {"ios", "image", "Documents/orvanevelmora/1001/image/", "Documents/orvanevelmora/image/"},
      {"ios", "voice", "/orvanevelmora/1001/voice/", "Documents/orvanevelmora/voice/"},
      {"ios", "publicTemplet", "/Documents/orvanevelmora/1001/publicTemplet/",
       "Documents/orvanevelmora/publicTemplet/"},
  };
  for (const auto& [platform, type, ofUser, shared] : cases) {
    Config::platformType = platform;
    EXPECT_EQ(ResourceDirectory::getUserDictoryByType("1001", type), ofUser);
    EXPECT_EQ(ResourceDirectory::getDictoryByType(type), shared);
  }
  // The platform is static and outlives the test; left at ios it would change the paths in
  // whatever runs next.
  Config::platformType = "android";
}

TEST(ResourceDirectoryTest, RefusesNamesThatWouldLeaveTheFolder) {
  EXPECT_TRUE(ResourceDirectory::userFile("1001", ResourceType::VOICE, MD5)
                  .endsWith("/orvanevelmora/1001/voice/" + MD5 + ".amr"));
  EXPECT_TRUE(ResourceDirectory::sharedFile(ResourceType::IMAGE, MD5).endsWith("/orvanevelmora/image/" + MD5 + ".jpg"));
  // The newline case catches a pattern whose end mark also matches before a final line break, and
  // the Arabic digit one that takes any Unicode digit.
  for (const QString& uid : {QString(), QString(".."), QString("1/2"), QString("1\n"), QString("١")})
    EXPECT_EQ(ResourceDirectory::userFile(uid, ResourceType::IMAGE, MD5), "") << uid.toStdString();
  // The last two are one character short, and the right length again but with a slash in place of
  // a hex digit, so neither a length check nor a character check is enough alone.
  for (const QString& md5 : {QString(), "../" + MD5, MD5 + "\n", MD5.chopped(1), MD5.chopped(1) + "/"})
    EXPECT_EQ(ResourceDirectory::sharedFile(ResourceType::IMAGE, md5), "") << md5.toStdString();
}

TEST(PicturesTest, TellOfANewAddressOnce) {
  const LogLines log;
  PicUrlItem picture("1001", 1, MD5, 10, 20);
  picture.url = "a.jpg";
  // The same address a second time must add no further log line.
  picture.url = "a.jpg";
  EXPECT_EQ(log.lines, QStringList("修改图片地址：a.jpg"));
}

TEST(PicturesTest, ACellKnowsAPhotoThatIsPickedTwice) {
  ImageCubeVO cell;
  // The FlashTmp part is cut out and both slashes around it stay. Two copies of one photo under
  // different temporary names thus get the same path and can be compared.
  cell.setOldUrl("/tmp/FlashTmp.a1b2c3d/photo.jpg");
  EXPECT_EQ(cell.oldUrl(), "/tmp//photo.jpg");
  cell.setOldUrl("/home/photo.jpg");
  EXPECT_EQ(cell.oldUrl(), "/home/photo.jpg");
}

TEST(RecordsTest, SayWhatTheyShow) {
  ClientRecommendListData client;
  client.setPrice("3000元");
  EXPECT_EQ(client.price(), "3000元");
  // A price without its unit is shown as 面议, so callers have to pass the text with 元 included.
  client.setPrice("3000");
  EXPECT_EQ(client.price(), "面议");

  PostLstData post;
  // Before any number is set the name is a dash, which keeps "unknown" apart from a count of 0.
  EXPECT_EQ(post.refreshNumName(), "-");
  EXPECT_EQ(post.statusName(), "未推送");
  post.refreshNum = 7;
  // Status 11 has a title but no name, so the two texts come from separate mappings.
  post.status = 11;
  EXPECT_EQ(post.refreshNumName(), "7");
  EXPECT_EQ(post.statusName(), "");
  EXPECT_EQ(post.statusTitle(), "显示中");

  EXPECT_EQ(SystemMessageType::getFriendAddVal("1"), "已添加您为好友");
  // An unknown code is shown inside the message instead of being dropped. This function takes the
  // code as text, the next one as a number.
  EXPECT_EQ(SystemMessageType::getFriendAddVal("2"), "未知消息:2");
  EXPECT_EQ(SystemMessageType::getFriendAddAckVal(2), "接受了您的请求并添加您为好友");
  EXPECT_EQ(SystemMessageType::getFriendAddAckVal(3), "未知消息:3");

  // The 2 appears as 1 in the event name, while -1 is written unchanged.
  EXPECT_EQ(ReportLogData::resumeDownload(ReportLogData::ZP_RESUME_DOWNLOAD_CLICK, 2, -1),
            "zp_resume_download_click_1_-1");
}

}  // namespace
}  // namespace velmora
