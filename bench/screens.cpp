// Measures how long it takes to open a screen, and how much memory stays in use afterwards.
//
//   bench_screens                    the screens of every merchant, each opened 100 times
//   bench_screens fangchan 20        the screens of one merchant, each opened 20 times
//   bench_screens fangchan 20 客户   only the screens that are reached through a caption with "客户"
//   bench_screens day                the memory that a day's chats, tabs, messages and users leave in use
//
// The time is the processor time from the tap until the first frame that shows the screen. Later answers of the server
// do not count.
//
// To measure a new screen, add its road (the captions to tap on the way) to tests/driver/Roads.cpp.
#include <malloc.h>

#include <QtWidgets/QApplication>
#include <ctime>
#include <ranges>

#include "../tests/sandbox/TimeLimit.h"
#include "contacts/ContactEvents.h"
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/web/WebServices.h"
#include "model/Friend.h"
#include "runtime/Clock.h"
#include "test_support/StandInWebEngine.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int WARM_UP = 10, OPENINGS = 100, SLOWEST = 10;
constexpr double GROWING = 500;  // bytes per opening, above which a screen is listed

double processorMs() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

template <class Work>
double processorMs(Work&& work) {
  const double start = processorMs();
  work();
  return processorMs() - start;
}

struct Opening {
  QString road, screen;
  // Times in ms: for the first opening, for the fastest later one, and for repainting the whole window.
  double first = 0, later = 1e9, wholeFrame = 1e9;
  double growth = 0;  // bytes per opening
};

// Keeps only the newest HTML text. The base class keeps all of them for tests, which would look like growing memory
// here.
struct WebEngineOfTheDay : StandInWebEngine {
  void loadText(const QString& html) override {
    loaded.clear();
    StandInWebEngine::loadText(html);
  }
};

class Visitor : public Traveller {
 public:
  explicit Visitor(const Journey& journey) : Traveller(journey) {
    WebPage::makeEngine = [] { return std::make_unique<WebEngineOfTheDay>(); };
  }

  Opening visit(const QString& road, int openings) {
    allowTimeFor(qUtf8Printable(road));
    Opening opening{road};
    const QStringList taps = road.split(" > ");
    const qsizetype door = walk(taps);
    const int depth = screens().numViews();
    // The heap after the first opening. Earlier, the previous screen may still be loading, which would count as growth.
    double heap = 0;
    for (int i = 0; i <= openings; ++i) {
      if (i == 1) heap = heapInUse();
      // The previous opening may also have closed the screens below. Then tap the road's captions again from the start,
      // except for the last one.
      if (screens().numViews() < depth) walk(taps);
      // Repeat the taps on this screen that lead to the road's last caption. Stop when that caption can be tapped: if
      // it is in a menu that is still open, another tap would close the menu.
      for (qsizetype tap = door; i > 0 && tap + 1 < taps.size() && (tap == 0 || !isReached(taps.last())); ++tap)
        tapOn(taps[tap]);
      const double time = open(taps.last());
      rest();
      if (i == 0) opening.first = time;
      if (i > 0) opening.later = std::min(opening.later, time);
      clear();
      opening.wholeFrame = std::min(opening.wholeFrame, processorMs([this] { paint(window_.rect()); }));
      opening.screen = screen();
      if (screens().numViews() > depth) back();
      clear();
      // Close a form that has stayed open to ask whether to keep its content.
      while (screens().numViews() > depth) {
        screens().popView();
        rest();
      }
      if (screens().numViews() == 1 && door == 0) showTab(0);
    }
    opening.growth = (heapInUse() - heap) / openings;
    return opening;
  }

  void lookAtChat(quint64 customer) {
    const auto partner = std::make_shared<Friend>();
    partner->uid = QString::number(customer);
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, partner);
    rest();
    screens().popToFirstView();
    rest();
  }

  // Returns how many bytes of the heap are in use. First deletes reports and test records, which would otherwise look
  // like growing memory.
  double heapInUse() {
    ReportLog::resetForTest();
    log.lines = {};
    opened = {};
    server.get<localserver::WebServices>().reports = {};
    const struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd);
  }

 private:
  static Element& newest() {
    const auto views = screens().childAt(0);
    return *views->childAt(views->numChildren() - 1);
  }

  double open(const QString& text) {
    constexpr int PATIENCE_IN_FRAMES = 60;
    const std::function<void()> begin = action(text);
    const Element* const former = &newest();
    bool painted = false;
    std::ignore = stage().takeChanges();
    stage().setOnPaint([&] {
      painted = true;
      paint(stage().takeChanges());
    });
    double time = processorMs(begin), untilPainted = 0;
    for (int frame = 0; frame < PATIENCE_IN_FRAMES; ++frame) {
      time += processorMs([] { Clock::instance().advance(Clock::FRAME_MS); });
      if (painted && untilPainted == 0) untilPainted = time;
      if (&newest() != former) {
        if (QRectF(newest().toStage({0, 0}), QSizeF(newest().width(), newest().height()))
                .intersects({0, 0, stage().width(), stage().height()}))
          break;
      } else if (const double answers = processorMs([this] { settle(); }); &newest() != former) {
        time += answers;  // handling the server's answer has opened the screen, so it is part of the time
      }
    }
    stage().setOnPaint({});
    // A tap that only changes the tab opens no screen. Its time ends with the first frame that is painted.
    return &newest() == former ? untilPainted : time;
  }

  void paint(const QRegion& parts) {
    QPainter painter(&window_);
    for (const QRect& part : parts) stage().paintPixels(painter, part);
  }

  QImage window_ = picture();
};

// Opens every screen a few times, to fill the caches and to measure how long the opening takes. Then opens every screen
// many times, to find those that use more and more memory.
std::vector<Opening> measure(const Journey& journey, int openings, const QString& part) {
  const QStringList roads = journey.roads.filter(part);
  if (roads.isEmpty()) return {};
  Visitor visitor(journey);
  std::vector<Opening> all;
  for (const QString& road : roads) all.push_back(visitor.visit(road, WARM_UP));
  const double before = visitor.heapInUse();
  for (Opening& one : all) one.growth = visitor.visit(one.road, openings).growth;
  const double after = visitor.heapInUse();

  std::printf("\n%s: %d screens, %.1f MB of heap after the warm-up, %.1f MB after %d openings of each\n",
              journey.merchant.account, int(all.size()), before / 1e6, after / 1e6, openings);
  std::ranges::sort(all, std::greater(), &Opening::growth);
  for (const Opening& one : all)
    if (one.growth > GROWING)
      std::printf("  grows by %.0f bytes an opening: %s (%s)\n", one.growth, qUtf8Printable(one.road),
                  qUtf8Printable(one.screen));
  std::fflush(stdout);
  return all;
}

// Measures how much memory stays in use after each of a day's actions, such as a message or a change of the tab.
void measureDay() {
  Visitor visitor({demo::BROKER, {}});
  const auto tell = [&](const char* action, int times, const std::function<void(int)>& work) {
    constexpr int FIRST = 20;  // unmeasured, to fill the caches
    for (int i = 0; i < FIRST; ++i) work(i);
    const double heap = visitor.heapInUse();
    for (int i = 0; i < times; ++i) work(i);
    std::printf("%6.0f bytes: %s\n", (visitor.heapInUse() - heap) / times, action);
    std::fflush(stdout);
  };
  std::printf("\nWhat stays in memory of each of these:\n");
  tell("look at ten chats", 100, [&](int) {
    for (quint64 customer = demo::LIN; customer <= demo::ZHOU_YUXIN; ++customer) visitor.lookAtChat(customer);
  });
  tell("change of the tab", 400, [&](int i) { visitor.showTab(i % 4); });
  tell("message that comes in", 500, [&](int i) {
    visitor.server.get<localserver::ChatServer>().customers.flood(demo::BROKER.uid, 1);
    if (i % 100 == 99) visitor.wait(3);
  });
  tell("change of users, there and back", 10, [&](int) {
    for (const Merchant& merchant : {demo::OTHER, demo::BROKER}) visitor.logIn(merchant);
  });
}

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  using namespace velmora;
  qputenv("QT_QPA_PLATFORM", "offscreen");
  // Keep freed memory in the process: the system's time to provide new memory differs too much between machines.
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 1 << 30);
  QApplication app(argc, argv);
  const QString merchant = app.arguments().value(1), part = app.arguments().value(3);
  const int openings = app.arguments().value(2, QString::number(OPENINGS)).toInt();
  if (merchant == "day") return measureDay(), 0;
  std::vector<Opening> all;
  for (const Journey& journey : JOURNEYS)
    if (merchant.isEmpty() || merchant == journey.merchant.account)
      for (const Opening& one : measure(journey, openings, part)) all.push_back(one);

  std::ranges::sort(all, std::greater(), &Opening::later);
  std::printf("\nThe slowest:\n    ms  whole frames  the first time\n");
  for (const Opening& one : all | std::views::take(SLOWEST))
    std::printf("%6.1f  %12.1f  %11.1f ms  %s (%s)\n", one.later, one.later / one.wholeFrame, one.first,
                qUtf8Printable(one.road), qUtf8Printable(one.screen));
}
