/*
 * Checks how Settings combines defaults, a settings file and the command line, and how Config
 * builds addresses from the result. The fixture writes a real file for each read and passes its
 * path as an argument. Settings::read returns an empty optional on success, and a text with an
 * exit code when the program should stop, which covers both errors and help. The address test
 * changes the shared instance and has to restore it; the emoticon tests need no settings.
 */
#include <gtest/gtest.h>

#include "model/Config.h"
#include "model/FeaturesVO.h"

namespace velmora {
namespace {

class SettingsTest : public ::testing::Test {
 protected:
  // Reads `arguments` and a settings file with `lines`. Returns why they are refused; empty if they are accepted.
  QString read(QStringList arguments, const QByteArray& lines = {}) {
    // Opening with WriteOnly truncates the file, so lines from an earlier read in the same test do
    // not linger.
    QFile file(folder.filePath("settings.ini"));
    EXPECT_TRUE(file.open(QFile::WriteOnly));
    file.write(lines);
    // Closing flushes the bytes; before that the settings could read an incomplete file.
    file.close();
    // The first argument is taken as the program name, as in argv, so without it the first option
    // would be lost.
    arguments.prepend("velmora");
    const auto refusal = settings.read(arguments << "--settings" << file.fileName());
    return refusal ? refusal->text : QString();
  }

  QTemporaryDir folder;
  // Made anew for each test, but shared by several reads within one.
  Settings settings;
};

TEST_F(SettingsTest, PointToTheLocalServerByDefault) {
  EXPECT_EQ(read({}), "");
  EXPECT_EQ(settings.imServer, (Settings::ServerList{{"127.0.0.1", 7443}}));
  EXPECT_EQ(settings.webServer, "http://127.0.0.1:7480");
  EXPECT_EQ(settings.screenSize(), QSize(720, 1280));
  EXPECT_FALSE(settings.dataPath().isEmpty());
}

TEST_F(SettingsTest, TakeTheCommandLineOverTheFileOverTheDefault) {
  // Covers both spellings, with a space and with an equals sign. The file sets dpi and web-server
  // too and loses both, while its im-server and data stand because the command line leaves them
  // out.
  EXPECT_EQ(read({"--dpi", "480", "--web-server=https://a.example/"},
                 "dpi=240\nim-server=10.0.0.1:443,[::1]:80\nweb-server=http://b.example\ndata=/tmp/\xE6\x95\xB0\n"),
            "");
  EXPECT_EQ(settings.dpi, 480);
  EXPECT_EQ(settings.screenSize(), QSize(1080, 1920));
  // The brackets keep the colons of an IPv6 address apart from the one before the port, and are
  // gone from the stored host.
  EXPECT_EQ(settings.imServer, (Settings::ServerList{{"10.0.0.1", 443}, {"::1", 80}}));
  // The final slash is dropped, so paths that begin with a slash can be appended.
  EXPECT_EQ(settings.webServer, "https://a.example");
  // The three escaped bytes in the file are the UTF-8 form of 数.
  EXPECT_EQ(settings.dataPath(), "/tmp/数");
}

TEST_F(SettingsTest, RefuseWhatDoesNotFitAndSayWhere) {
  // Each pair holds the arguments and a text the refusal must contain. 99999 is above the highest
  // port, 65535. The dpi of 20 is a valid number and is still refused, so values are checked for
  // range as well as for form.
  const std::pair<QStringList, QString> wrong[] = {
      {{"--im-server", "127.0.0.1"}, "--im-server"},
      {{"--im-server", "127.0.0.1:99999"}, "--im-server"},
      {{"--web-server", "file:///etc"}, "--web-server"},
      {{"--web-server", ""}, "--web-server"},
      {{"--dpi", "high"}, "--dpi"},
      {{"--dpi", "20"}, "dpi"},
      {{"--size", "720"}, "--size"},
      {{"--colour", "red"}, "colour"},
  };
  // An accepted input gives an empty text, which contains no name, so it fails here too.
  for (const auto& [arguments, named] : wrong)
    EXPECT_TRUE(read(arguments).contains(named)) << arguments.join(' ').toStdString();
  EXPECT_TRUE(read({}, "size=wide").contains("size in "));
  // A settings file that is asked for by name must exist; it is not skipped in silence.
  EXPECT_TRUE(settings.read({"velmora", "--settings", "/nowhere/settings.ini"}).has_value());
}

TEST_F(SettingsTest, HelpNamesEveryOption) {
  // Help comes back the same way as a refusal and differs by its exit code 0. The assert stops the
  // test before an empty optional is dereferenced.
  const auto help = settings.read({"velmora", "--help"});
  ASSERT_TRUE(help);
  EXPECT_EQ(help->exitCode, 0);
  // Walks the option table, so a newly added option is checked without a change here.
  for (const auto& option : SETTINGS) EXPECT_TRUE(help->text.contains(option.name)) << option.name;
}

TEST(ConfigTest, AddressesFollowTheSettings) {
  Settings& settings = Settings::instance();
  // A full copy, because the instance is shared with the other tests; the last line puts it back.
  const Settings before = settings;
  settings.appServer = "http://127.0.0.1:7480";
  settings.pictureServer = "http://pictures";
  EXPECT_EQ(Config::PUBLISH_TEMPLATE_SERVER(), "http://127.0.0.1:7480/template/");
  // While no voice server is set, the picture server takes its place.
  EXPECT_EQ(Config::VOIDE_UPLOAD_URL(), "http://pictures/voiceupload");
  // Files from the app server decide where customers, money and the login cookie go. They could be forged on their way
  // from another computer, so the app fetches them by https.
  settings.appServer = "http://app";
  EXPECT_EQ(Config::PUBLISH_TEMPLATE_SERVER(), "https://app/template/");
  EXPECT_EQ(Config::INVITE_SETTING_URL(), "https://app/mobile/static/invite/active.xml");
  // A template server of its own replaces the app server for templates and is raised to https just
  // the same. The voice address stays on http.
  settings.templateServer = "http://templates";
  settings.voiceServer = "http://voice";
  EXPECT_EQ(Config::PUBLISH_TEMPLATE_SERVER(), "https://templates/template/");
  EXPECT_EQ(Config::VOIDE_UPLOAD_URL(), "http://voice/voiceupload");
  settings = before;
}

TEST(ConfigTest, SummarisesOneEmoticon) {
  // One code is replaced once: in the second case the later /kl stays. Codes are case-sensitive,
  // so /HH is left alone.
  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {"a/kl b/kl", "a[表情] b/kl"},
      {"/wx then /hh", "/wx then [表情]"},  // of several emoticons, the one that comes first in the table is replaced
      {"/HH /zz", "/HH /zz"},
  };
  for (const auto& [text, summary] : cases) EXPECT_EQ(Config::replaceFaceStr(text), summary);
}

TEST(ConfigTest, EveryEmoticonHasItsOwnNameAndPicture) {
  QSet<QString> codes, names;
  for (const auto& face : Config::faceDict) {
    codes.insert(face.code);
    names.insert(face.name);
    // The digits start after four characters of the name, and pictures count from 1: a name ending
    // in 0 belongs to face (1).png.
    const int number = QString(face.name).mid(4).toInt();
    EXPECT_EQ(face.picture, QString("../res/face/face (%1).png").arg(number + 1));
  }
  // A set keeps one copy of equal values, so a code or name used twice would not add to the count.
  EXPECT_EQ(codes.size(), 33);
  EXPECT_EQ(names.size(), 33);
}

}  // namespace
}  // namespace velmora
