// Measures a broadcast to ten listeners, which should take less than 2 microseconds.
#include <benchmark/benchmark.h>

#include <QCoreApplication>

#include "mvc/Configuration.h"

namespace velmora {

// Ten controllers subscribe to one event through the configuration, a timed loop broadcasts it,
// and the last controller's sum shows whether the deliveries arrived.
inline constexpr Event<QString, int> MESSAGE{"message"};

struct Listening : AbstractController {
  void heard(const QString&, int count) { total += count; }
  int total = 0;
};

static void tenListeners(benchmark::State& state) {
  Configuration document;
  for (int i = 0; i < 10; ++i) document.bean<Listening>("listener" + QString::number(i)).on(MESSAGE, &Listening::heard);
  document.init();
  // Built before the loop, so that the conversion to QString is not timed.
  const QString text = "您好，房子还在吗？";
  Framework& framework = Framework::getInstance();
  for (auto _ : state) framework.broadcast(MESSAGE, text, 1);
  // Each broadcast adds 1, so 1,000,000 iterations must give exactly 1,000,000: a lost or doubled
  // delivery is an error.
  if (framework.bean<Listening>("listener9")->total != int(state.iterations())) state.SkipWithError("not heard");
  framework.resetForTest();
  Configuration::resetForTest();
}
// With a fixed count, the library does not rerun the function to find one.
BENCHMARK(tenListeners)->Iterations(1'000'000);

}  // namespace velmora

int main(int argc, char** argv) {
  QCoreApplication app(argc, argv);
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
