#pragma once

#include <functional>
#include <memory>

#include "runtime/Guard.h"

namespace velmora {

// Separates work on the merchant's own data from work on data of strangers, such as pictures. Each lane has its own
// threads, so that a picture that takes long does not delay the merchant's work. When the application ends, it waits
// for running work in MERCHANT, but may break off work in STRANGERS.
enum class Lane { MERCHANT, STRANGERS };

// Runs `work` in another thread, and then calls `answer` with the result on the event loop. If `work` throws an
// exception, the result is a default-constructed one. `work` may only use data that it holds by value; `answer` should
// be bound to its owner (CallbackOwner). In Lane::MERCHANT, only one `work` runs at a time. Work that has not begun
// when the application ends is dropped.
template <class Result>
void inBackground(std::function<Result()> work, std::function<void(const Result&)> answer, Lane lane = Lane::MERCHANT);

namespace background {

void start(Lane lane, std::function<void()> work);
// Runs the function on the event loop, later. It is dropped if the application ends before that.
void post(std::function<void()> run);
// Whether the application is ending. Long work checks this regularly and stops, as its result is not needed then.
bool isEnding();
// Call it last, when the application ends. Waits for running work on the merchant's data, and drops work that has not
// begun. Returns false if other work is still running: then exit the process at once, without destroying objects.
[[nodiscard]] bool end();

bool isIdle();
// Waits until no thread has work. Some `answer` functions may still be called after that.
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
      // Destroy the answer on the event loop, not in the other thread: it may hold objects of the event loop.
      const auto answer = std::exchange(job->answer, nullptr);
      answer(job->result);
    });
  });
}

}  // namespace velmora
