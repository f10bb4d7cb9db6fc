// What nobody has told is no 0: each screen that has a road opens while the servers keep their answers, and again while
// they fail, and while their pages leave the figures out.
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "localserver/World.h"

namespace velmora {
namespace {

class Untold : public testing::TestWithParam<Journey> {};

TEST_P(Untold, IsNotShownAsZero) {
  static const QRegularExpression zero(R"((?<!\d|\d[.:/-])0(?![\d.:/-]))");
  Traveller merchant(GetParam());
  const localserver::Route all = merchant.server["*"];
  int asked = 0;
  // A usage report asks nothing.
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

INSTANTIATE_TEST_SUITE_P(Each, Untold, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
