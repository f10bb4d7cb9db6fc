#include "driver/BadLineTraveller.h"

#include "driver/Sight.h"
#include "localserver/World.h"
#include "screens/GuidePicture.h"
#include "ui/alerts/TinyAlertView.h"

namespace velmora {
namespace {

constexpr double A_MINUTE = 60;  // seconds

}  // namespace

// Uses the bad connection first, since the app might keep answers that it has received on the good one.
QStringList BadLineTraveller::missingTexts(const QString& road, const std::function<void()>& spoil) {
  const QStringList taps = road.split(" > "), shown = open(taps, spoil);
  QStringList missing = open(taps, [] {});
  for (const QString& text : shown) missing.removeOne(text);
  return missing;
}

QStringList BadLineTraveller::open(const QStringList& taps, const std::function<void()>& spoil) {
  static const QRegularExpression BY_CHANCE("\\d+(人|分钟?|秒|小时|天)"),
      FAILED("不给力|不稳定|超时|掉线|重新连接|失败|没有收到回复|没有发出");
  walk(taps);
  const std::function<void()> begin = action(taps.last());
  const QString from = screen();
  spoil();
  begin();
  wait(1);
  const bool hasFailed = hint().contains(FAILED);
  wait(A_MINUTE);
  // The app does not repeat a failed change, or a failed request that opens a screen. So tap again.
  if (hasFailed && screen() == from) {
    readHints();
    begin();
    wait(A_MINUTE);
  }
  server["*"].mend();
  while (shows(a<GuidePicture>())) tap(a<GuidePicture>());
  QStringList texts{screen()};
  for (const Sight::Thing& thing : Sight(stage()).texts())
    if (!TinyAlertView::instance().contains(thing.element)) texts += QString(thing.text).remove(BY_CHANCE);
  return texts;
}

}  // namespace velmora
