// The random walks that ./check runs. WALK_SEEDS=1-20 and WALK_STEPS=1000 run others; a single seed prints each step:
//
//   WALK_SEEDS=17 WALK_STEPS=1000 test_walk --gtest_filter='*/fangchan'
#include <gmock/gmock.h>

#include "Walk.h"
#include "model/Settings.h"

namespace velmora {
namespace {

constexpr int SHORT_WALK = 120;
// In dpi; the seed selects one. The usual seed 1 gets 160, which is the fastest to paint.
constexpr int DENSITIES[] = {320, 160, 240, 480};

class RandomWalk : public testing::TestWithParam<Merchant> {};

TEST_P(RandomWalk, FindsNothing) {
  const QStringList seeds = qEnvironmentVariable("WALK_SEEDS", "1-1").split('-');
  const int steps = qEnvironmentVariableIsSet("WALK_STEPS") ? qEnvironmentVariableIntValue("WALK_STEPS") : SHORT_WALK;
  std::map<QString, int> reached;
  int actions = 0;
  for (quint32 seed = seeds.first().toUInt(); seed <= seeds.last().toUInt(); ++seed) {
    // Printed before the walk, since the walk may end the process.
    std::printf("WALK_SEEDS=%u WALK_STEPS=%d test_walk --gtest_filter='*/%s'\n", seed, steps, GetParam().account);
    std::fflush(stdout);
    Driver app({.dpi = DENSITIES[seed % std::size(DENSITIES)]});
    Settings::instance().deviceFolder = DEMO_DEVICE;
    Walk walk(app, {GetParam(), seed, steps, seeds.size() == 1});
    if (const QString wrong = walk.run(); !wrong.isEmpty()) {
      const QString file =
          QDir::current().absoluteFilePath(QString("walk-%1-%2.png").arg(GetParam().account).arg(seed));
      app.savePicture(file);
      ADD_FAILURE() << wrong.toStdString() << "\nSee " << file.toStdString() << "\nThe last of the log:\n"
                    << app.log.lines.join("\n").right(2000).toStdString();
    }
    for (const auto& [screen, count] : walk.reached()) reached[screen] += count;
    actions += walk.userActionCount();
  }
  std::printf("done at the server: %d, reached:", actions);
  for (const auto& [screen, count] : reached) std::printf(" %s (%d)", qUtf8Printable(screen), count);
  std::puts("");
}

INSTANTIATE_TEST_SUITE_P(Each, RandomWalk, testing::ValuesIn(demo::MERCHANTS),
                         [](const auto& one) { return one.param.account; });
INSTANTIATE_TEST_SUITE_P(New, RandomWalk, testing::Values(demo::NEW_RECRUITER),
                         [](const auto& one) { return one.param.account; });

}  // namespace
}  // namespace velmora
