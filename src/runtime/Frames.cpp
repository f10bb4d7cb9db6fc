/*
 * Runs all frame functions from one shared timer, which is set for a single frame at a time.
 * step() sets it again only while functions of each() or next() remain, so a render() subscription
 * alone keeps no frames going.
 */
#include "runtime/Frames.h"

#include "runtime/Clock.h"
#include "runtime/Guard.h"

namespace velmora {
namespace {

constexpr int UNSEEN_MS = 1000;

struct Beat {
  Callbacks<> each, render;
  std::vector<std::function<void()>> next;
  Timer timer;
  qint64 last = -Clock::FRAME_MS;
  bool isSeen = true;

  void arm() {
    if (timer.running()) return;
    // If the window is hidden, the last frame was at 5000 and it is now 5300, the wait is 5000 +
    // 1000 - 5300 = 700 ms.
    const qint64 wait = last + (isSeen ? Clock::FRAME_MS : UNSEEN_MS) - Clock::instance().ticks();
    timer.start(std::max<qint64>(wait, 0), [this] { step(); });
  }

  void step() {
    last = Clock::instance().ticks();
    // The list is emptied first, so a function that calls next() again runs in the following
    // frame.
    for (const auto& run : std::exchange(next, {})) guarded("frame", run);
    each.call();
    render.call();
    if (!each.empty() || !next.empty()) arm();
  }
};

Beat& beat() {
  static auto* const beat = new Beat;
  return *beat;
}

std::function<void()> safely(std::function<void()> run) {
  return [run = std::move(run)] { guarded("frame", run); };
}

}  // namespace

Subscription Frames::each(std::function<void()> run) {
  auto subscription = beat().each.add(safely(std::move(run)));
  beat().arm();
  return subscription;
}

void Frames::next(std::function<void()> run) {
  beat().next.push_back(std::move(run));
  beat().arm();
}

void Frames::request() {
  beat().arm();
}

void Frames::setSeen(bool seen) {
  beat().isSeen = seen;
  if (!beat().timer.running()) return;
  // The running timer still has the old interval.
  beat().timer.stop();
  beat().arm();
}

Subscription Frames::render(std::function<void()> run) {
  return beat().render.add(safely(std::move(run)));
}

}  // namespace velmora
