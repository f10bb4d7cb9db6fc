// Tests that a number which no server has sent is not shown as 0. Opens the screens in driver/Roads.h while the servers
// do not answer, while they fail, and while their answers lack the numbers.
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "localserver/World.h"
#include "localserver/people/People.h"

namespace velmora {
namespace {

class Untold : public testing::TestWithParam<Journey> {};

TEST_P(Untold, IsNotShownAsZero) {
  static const QRegularExpression zero(R"((?<!\d|\d[.:/-])0(?![\d.:/-]))");
  Traveller merchant(GetParam());
  const localserver::Route all = merchant.server["*"];
  int asked = 0;
  // A usage report requests nothing, so it does not count.
  merchant.server.calls.onReceive = [&](auto& call, auto&) { asked += call.name != "/logreport/batup"; };
  const std::function<void()> faults[] = {[&] { all.hold(); }, [&] { all.fail(); },
                                          [&] { all.garble(localserver::NO_FIGURES); }};
  for (const QString& road : GetParam().roads) {
    QStringList told;
    for (const auto& spoil : faults) {
      const QStringList taps = road.split(" > ");
      merchant.walk(taps);
      told += merchant.texts();
      spoil();
      asked = 0;
      merchant.tapOn(taps.last());
      for (const Sight::Thing& thing : Sight(merchant.stage()).texts())
        if (asked > 0 && thing.text.contains(zero) && !told.contains(thing.text))
          ADD_FAILURE() << road.toStdString() << ": " << thing.text.toStdString();
      all.mend();
      if (all.held() > 0) all.release();
      merchant.rest();
      if (&spoil == faults) told += merchant.texts();
    }
  }
}

TEST(Untitled, PostsSaySoInEachListOfHis) {
  for (const auto& [merchant, road] : {std::pair<Merchant, QString>(demo::BROKER, "租房管理"),
                                       {demo::DEALER, "车源管理"},
                                       {demo::SHOP, "管理"},
                                       {demo::OTHER, "desk/post.png"},
                                       {demo::BROKER, "消息 > 小林找房(在线) > more.png > 帖子"}}) {
    Traveller app({merchant, {}});
    for (localserver::Post& post : app.server.get<localserver::People>().find(merchant.uid)->posts) post.text = "";
    const QStringList taps = road.split(" > ");
    app.walk(taps);
    app.tapOn(taps.last());
    EXPECT_TRUE(app.shows("(暂无标题)")) << road.toStdString() << ": " << app.texts().join(" | ").toStdString();
  }
}

INSTANTIATE_TEST_SUITE_P(Each, Untold, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
