// What nobody has told is no 0: each screen that has a road opens while the servers keep their answers, and again while
// they fail.
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "localserver/World.h"

namespace velmora {
namespace {

class Untold : public testing::TestWithParam<Journey> {};

TEST_P(Untold, IsNotShownAsZero) {
  static const QRegularExpression zero(R"((?<![\d.:/-])0(?![\d.:/-]))");
  Traveller merchant(GetParam());
  const localserver::Route all = merchant.server["*"];
  int asked = 0;
  // A usage report asks nothing.
  merchant.server.calls.onReceive = [&](auto& call, auto&) { asked += call.name != "/logreport/batup"; };
  for (const QString& road : GetParam().roads)
    for (const bool fails : {false, true}) {
      const QStringList taps = road.split(" > ");
      merchant.walk(taps);
      const QStringList told = merchant.texts();
      fails ? all.fail() : all.hold();
      asked = 0;
      merchant.tapOn(taps.last());
      for (const Sight::Thing& thing : Sight(merchant.stage()).texts())
        if (asked > 0 && thing.text.contains(zero) && !told.contains(thing.text))
          ADD_FAILURE() << road.toStdString() << ": " << thing.text.toStdString();
      all.mend();
      if (all.held() > 0) all.release();
      merchant.rest();
    }
}

INSTANTIATE_TEST_SUITE_P(Each, Untold, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
