#pragma once

#include <QtCore/QThreadPool>
#include <functional>
#include <memory>

#include "runtime/Guard.h"

namespace velmora {

// Runs heavy work beside the event loop, one piece after the other, and answers on the loop. The work must touch
// nothing but what it was given by value; the answer should be bound to its owner.
template <class Result>
void inBackground(std::function<Result()> work, std::function<void(const Result&)> answer);

namespace background {

QThreadPool& pool();
// Runs it on the event loop; drops it when the application is on its way out.
void post(std::function<void()> run);

}  // namespace background

template <class Result>
void inBackground(std::function<Result()> work, std::function<void(const Result&)> answer) {
  struct Job {
    std::function<Result()> work;
    std::function<void(const Result&)> answer;
    Result result = {};
  };
  auto job = std::make_shared<Job>(Job{std::move(work), std::move(answer)});
  background::pool().start([job = std::move(job)]() mutable {
    guarded("background", [&] { job->result = job->work(); });
    background::post([job = std::move(job)] {
      // The answer may hold things of the event loop's: it must end here and not in the other thread.
      const auto answer = std::exchange(job->answer, nullptr);
      answer(job->result);
    });
  });
}

}  // namespace velmora
