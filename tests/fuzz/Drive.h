#pragma once

#include <QtCore/QByteArrayList>
#include <QtCore/QElapsedTimer>
#include <random>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size);

namespace velmora {

// Runs a fuzz test without libFuzzer: makes a few random changes to a good input, and passes it to the test. Runs for
// this many seconds and at least this many inputs. Often inserts one of the `words`, on which the test is likely to
// fail.
inline void drive(const QByteArrayList& goodInputs, const QByteArrayList& words, int seconds, qint64 leastInputs) {
  std::mt19937 random(1);
  const auto below = [&random](qsizetype limit) {
    return qsizetype(random() % quint64(std::max<qsizetype>(limit, 1)));
  };
  QElapsedTimer timer;
  timer.start();
  qint64 inputs = 0;
  for (; inputs < leastInputs || timer.elapsed() < seconds * 1000; ++inputs) {
    const QByteArray& good = goodInputs[below(goodInputs.size())];
    QByteArray input = good;
    for (qsizetype changes = 1 + below(6); changes > 0; --changes) {
      const qsizetype at = below(input.size());
      const QByteArray& word = words[below(words.size())];
      switch (random() % 7) {
        case 0:
          input[at] = char(random());
          break;
        case 1:
          input.replace(at, 1, word);
          break;
        case 2:
          input[at] = char(input[at] ^ (1 << random() % 8));
          break;
        case 3:
          input.remove(at, 1 + below(20));
          break;
        case 4:
          input.insert(at, good.mid(below(good.size()), below(60)));
          break;
        case 5:
          input.truncate(at + 1);
          break;
        case 6:
          input.insert(at, word.repeated(1 + below(100)));
          break;
      }
      if (input.isEmpty()) input = good;
    }
    LLVMFuzzerTestOneInput(reinterpret_cast<const uint8_t*>(input.constData()), size_t(input.size()));
  }
  std::printf("%lld inputs in %lld ms\n", (long long)inputs, (long long)timer.elapsed());
}

}  // namespace velmora
