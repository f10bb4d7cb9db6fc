#pragma once

#include <functional>
#include <memory>

#include "runtime/Guard.h"

namespace velmora {

// Whose work it is. What strangers have sent may take long: it has threads of its own, on which nothing of the
// merchant's has to wait, and neither does the next picture.
enum class Lane { MERCHANT, STRANGERS };

// Runs heavy work beside the event loop, and answers on the loop. The merchant's pieces run one after the other. The
// work must touch nothing but what it was given by value; the answer should be bound to its owner. Work that has not
// begun when the application ends is dropped.
template <class Result>
void inBackground(std::function<Result()> work, std::function<void(const Result&)> answer, Lane lane = Lane::MERCHANT);

namespace background {

void start(Lane lane, std::function<void()> work);
// Runs it on the event loop; drops it when the application is on its way out.
void post(std::function<void()> run);
// For work that looks up now and then: the application is on its way out, and nobody waits any more.
bool isEnding();
// The last thing before the application goes: begins nothing more, and waits for the merchant's work. False when what a
// stranger sent still runs; the process need not wait for that, but must then end without taking anything apart.
[[nodiscard]] bool end();

bool isIdle();
// Until nothing runs in any thread. The answers may still wait for their turn.
void waitForDone();

}  // namespace background

template <class Result>
void inBackground(std::function<Result()> work, std::function<void(const Result&)> answer, Lane lane) {
  struct Job {
    std::function<Result()> work;
    std::function<void(const Result&)> answer;
    Result result = {};
  };
  auto job = std::make_shared<Job>(Job{std::move(work), std::move(answer)});
  background::start(lane, [job = std::move(job)]() mutable {
    guarded("background", [&] { job->result = std::exchange(job->work, nullptr)(); });
    background::post([job = std::move(job)] {
      // The answer may hold things of the event loop's: it must end here and not in the other thread.
      const auto answer = std::exchange(job->answer, nullptr);
      answer(job->result);
    });
  });
}

}  // namespace velmora
