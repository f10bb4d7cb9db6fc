/*
 * Tests how districts, field descriptions and form templates are fetched, kept on the device and
 * renewed. The callbacks append what they get to the shared list heard, while the fake server
 * counts the requests, so each test can tell a kept copy from a fresh load. A restart drops what
 * is in memory and leaves the stored copies, and settle lets outstanding answers arrive before
 * anything is counted.
 */
#include "../PostingStory.h"
#include "forms/dictionary/DictionaryFormats.h"
#include "forms/dictionary/PostDisplocalManager.h"
#include "forms/dictionary/PostTempletManager.h"
#include "forms/dictionary/PublicUnitParamManager.h"
#include "model/Settings.h"

namespace velmora {
namespace {

using testing::ElementsAre;

constexpr char CONFIGURATION[] = "/config/dictConfig.xml";

class Dictionaries : public PostingStory {
 protected:
  Dictionaries() { logIn(demo::BROKER); }

  template <class Bean>
  static Bean& bean(const char* id) {
    return *Framework::getInstance().bean<Bean>(id);
  }
  // Requests the city's districts, and records the name of the first one, or "failed".
  void askDistricts(int city = 1) {
    bean<PostDisplocalManager>("cityAddressManager").getLocalChild(city, [this](const auto& districts) {
      heard += districts ? districts->front().displocal_name : "failed";
    });
  }
  // Requests the template, and records its mark, or "failed".
  void askTemplet(const PublicationTypeData& type) {
    bean<PostTempletManager>("publicTempletManager")
        .loadTemplet(QString::number(demo::BROKER.uid), type, [this](const Outcome<Templet>& templet) {
          heard += templet ? (*templet)->document_element().child_value("mark") : "failed";
        });
  }
  int loads() {
    // A copy answers at once while its renewal is still on the way, so the count is read only
    // after things have settled.
    settle();
    return server["vip.get_displocal"].count();
  }

  QStringList heard;
};

TEST_F(Dictionaries, ACopyAnswersAtOnceAndIsRenewedOnlyByAnotherVersion) {
  askDistricts();
  askDistricts();
  settle();
  EXPECT_THAT(heard, ElementsAre("朝阳", "朝阳"));

  // Each run starts with the copy that the run before has left, so their order matters. The kept
  // version goes 1, 1, 1, 5, 5, 0, 0: the third run finds 5 instead of 1 and loads, the fourth
  // skips the empty entry and finds 5 again, the fifth finds nothing, which counts as 0, and
  // loads.
  const struct {
    const char *entries, *why;
    int loads;
  } runs[] = {
      {R"(<dict k1="2" k2="1" v="1"/>)", "the same version", 0},
      {R"(<dict k1="2" k2="1" v="7"/><dict k1="2" k2="*" v="1"/>)", "the wider entry wins", 0},
      {R"(<dict k1="2" k2="*" v="1"/><dict k1="*" k2="*" v="5"/>)", "the widest wins", 1},
      {R"(<dict k1="2" k2="1" v="5"/><dict k1="*" k2="*" v=""/>)", "an entry without a version is none", 0},
      {"", "what is not listed has the version 0", 1},
      {"", "and keeps it", 0},
  };
  for (const auto& run : runs) {
    // The answer must be in place before the restart, after which the app asks for the
    // configuration anew.
    server[CONFIGURATION].next().say("<dicts>" + QByteArray(run.entries) + "</dicts>");
    restart();
    const int before = loads();
    heard.clear();
    askDistricts();
    // Nothing has settled since the question, so this answer can only come from the copy. The last
    // check of the run shows that a renewal does not answer a second time.
    EXPECT_THAT(heard, ElementsAre("朝阳")) << run.why;
    EXPECT_EQ(loads() - before, run.loads) << run.why;
    EXPECT_EQ(heard.size(), 1) << run.why;
  }
}

TEST_F(Dictionaries, WithoutAConfigurationTheyLoadAllTheSameAndAskForItAgainLater) {
  server[CONFIGURATION].next().silent();
  askDistricts();
  waitUntil([this] { return !heard.isEmpty(); }, 20);
  askDistricts();
  EXPECT_EQ(loads(), 1);
  // The second question came soon after the configuration had failed to arrive, and did not ask
  // for it again.
  EXPECT_EQ(server[CONFIGURATION].count(), 1);
  // After this pause the configuration is asked for again. Its version differs from the one the
  // copy was stored under, hence the second load.
  wait(16);
  server["vip.get_displocal"].next().fail();
  askDistricts();
  EXPECT_EQ(loads(), 2);
  askDistricts();
  EXPECT_THAT(heard, ElementsAre("朝阳", "朝阳", "朝阳", "朝阳")) << "a renewal that fails leaves the copy";
}

TEST_F(Dictionaries, WhoWaitedForTheFormerMerchantHearsNothing) {
  server["vip.get_displocal"].next().silent();
  askDistricts(2);
  settle();
  logIn(demo::OTHER);
  askDistricts(2);
  settle();
  // Both merchants asked for city 2, but only one answer is heard: the login has dropped the first
  // callback.
  EXPECT_THAT(heard, ElementsAre("浦东"));
}

TEST_F(Dictionaries, FieldDescriptionsComeBackWholeFromTheDatabase) {
  const auto describe = [this] {
    bean<PublicUnitParamManager>("publicUnitParamManager").getParameters(8, [this](const Outcome<UnitParams>& fields) {
      ASSERT_TRUE(fields);
      for (const UnitParam& field : *fields) {
        for (const auto& rule : field.unitParameterRegexs) heard += "rule " + rule.regexText + ' ' + rule.errorText;
        for (const auto& choice : field.paraControlValuess) heard += "choice " + choice.value + ' ' + choice.text;
      }
    });
    settle();
    // Returns the list and empties it, so that the next call starts afresh.
    return std::exchange(heard, {});
  };
  const QStringList fetched = describe();
  // Makes sure that there are rules and choices with both their texts. Otherwise the comparison
  // after the restart could pass with two empty lists.
  EXPECT_FALSE(fetched.filter(QRegularExpression("^rule .+ .+")).isEmpty());
  EXPECT_FALSE(fetched.filter(QRegularExpression("^choice .+ .+")).isEmpty());
  restart();
  EXPECT_EQ(describe(), fetched);
  // One request for two descriptions: the second came from the database.
  EXPECT_EQ(server["vip.get_unit_param"].count(), 1);
}

TEST(DictionaryFormats, KeepAbsentTextsApartFromEmptyOnes) {
  // A null QString becomes a JSON null and an empty one becomes "", so the difference survives in
  // the stored text.
  EXPECT_EQ(DictionaryFormats::textOf(QList<DispLocal>{{1, {}}, {2, ""}}),
            R"([{"displocal_id":1,"displocal_name":null},{"displocal_id":2,"displocal_name":""}])");
}

TEST_F(Dictionaries, ATemplateIsKeptUnderItsOwnNameWhileItsVersionHolds) {
  const auto office = server["/template/templet_9.1/publicTemplet_13_rent.xml"];
  office.say("<t><version>9.1</version><mark>office</mark></t>");
  // With the office template held back, two loads are under way at once, and the later one
  // finishes first. Each must still reach its own caller and its own file.
  office.hold();
  server["/template/templet_9.1/publicTemplet_29_vip.xml"].say("<t><version>9.1</version><mark>car</mark></t>");
  const PublicationTypeData rent{.type = "", .version = "9.1", .cateID = 13, .des = "rent"};
  askTemplet(rent);
  askTemplet({.type = "", .version = "9.1", .cateID = 29, .nextType = "_vip"});
  settle();
  office.release();
  settle();
  askTemplet(rent);
  EXPECT_THAT(std::exchange(heard, {}), ElementsAre("car", "office", "office"));
  EXPECT_EQ(office.count(), 1);
  EXPECT_TRUE(QFile::exists(Settings::instance().dataPath() + "/orvanevelmora/" + demo::BROKER.uid +
                            "/publicTemplet/templet_13_rent.xml"));

  // This body is no template, so the load must fail although the request itself succeeds.
  server["/template/templet_9.2/publicTemplet_13_rent.xml"].say("Service Unavailable");
  const int asked = server["/template/"].count();
  askTemplet({.type = "", .version = "9.2", .cateID = 13, .des = "rent"});
  askTemplet({.type = "", .version = "9.1", .cateID = 13, .des = "rent/../../../x"});
  askTemplet({.type = "", .version = "..", .cateID = 13});
  settle();
  EXPECT_THAT(heard, ElementsAre("failed", "failed", "failed"));
  // Only version 9.2 reached the server. The names with ".." were refused before any request,
  // since they would lead out of the template folder.
  EXPECT_EQ(server["/template/"].count(), asked + 1);
}

}  // namespace
}  // namespace velmora
