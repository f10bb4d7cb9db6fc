// A bad line is still a line: what he opens loads, however long that takes.
#include "driver/Loading.h"
#include "localserver/World.h"
#include "localserver/line/IMServer.h"
#include "runtime/Clock.h"

namespace velmora {
namespace {

class BadLine : public testing::TestWithParam<Journey> {
 protected:
  void open(const std::function<void(localserver::World&)>& spoil) {
    Loading merchant(GetParam());
    for (const QString& road : GetParam().roads) {
      const QStringList missing = merchant.lacks(road, [&] { spoil(merchant.server); });
      EXPECT_TRUE(missing.isEmpty()) << road.toStdString() << " lacks " << missing.join(" | ").left(200).toStdString();
    }
  }
};

TEST_P(BadLine, EveryScreenLoadsAtAnswersOfEightSeconds) {
  open([](auto& server) { server["*"].late(8000); });
}

TEST_P(BadLine, AScreenWhoseLineBreaksLoadsOnceItIsBack) {
  open([](auto& server) {
    server["*"].late(1000);
    callLater(500, [&server] { server.template get<localserver::IMServer>().breakLines(); });
  });
}

INSTANTIATE_TEST_SUITE_P(Each, BadLine, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora
