/*
 * Sets up the phone for the tests on changes, and moves through the app by taps as the merchant
 * would. A timer started in the constructor runs listen() during the whole test, so `heard` grows
 * while other methods wait. The navigation methods return once the expected screen is open.
 */
#include "Doer.h"

#include "driver/Sight.h"
#include "localserver/chat/ChatServer.h"
#include "platform/desktop/DeviceFiles.h"
#include "runtime/Clock.h"
#include "runtime/Stage.h"
#include "ui/alerts/PassingHint.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

namespace {

constexpr int PHOTOS = 6;
constexpr int EAR_MS = 300;  // interval at which hints are read; each is shown for a second or longer

}  // namespace

Doer::Doer() {
  QFile place(DeviceFiles::path("location.json"));
  EXPECT_TRUE(QDir().mkpath(QFileInfo(place).path()) && place.open(QIODevice::WriteOnly));
  place.write(R"({"latitude": 39.914, "longitude": 116.4545})");
  // The hues run from 0 to 200 in steps of 40, so no two photos look the same.
  for (int i = 0; i < PHOTOS; ++i) album += photo(320, 240, QColor::fromHsv(i * 40, 200, 200));
  ear_.repeat(EAR_MS, [this] { listen(); });
}

void Doer::listen() {
  for (const QString& passing : PassingHint::instance().texts())
    if (!heard.contains(passing)) heard += passing;
  const TinyAlertView& hint = TinyAlertView::instance();
  if (!hint.showing() && PopUpManager::getInstance().numWindows() == 0) return;
  QStringList words;
  for (const Sight::Thing& one : Sight(stage()).texts())
    if (one.inPopUp || hint.contains(one.element)) words += one.text;
  // A pop-up that stays open over several ticks is added once. It is added again if something else
  // was recorded in between.
  if (const QString all = words.join(" | "); !all.isEmpty() && !heard.endsWith(all)) heard += all;
}

void Doer::backToTheTabs(const std::function<void()>& atEachScreen) {
  constexpr int MOST_TRIES = 12;
  for (int tries = 0; tries < MOST_TRIES && (screen() != "MainInterface" || !popUp().isEmpty()); ++tries) {
    atEachScreen();
    back();
    // A question about unsaved input may be open now. Some of its answers stay on the screen, so each try gives another
    // answer.
    const QStringList asked = popUp();
    // The first text is never tapped. With three texts, the tries take the second, the third, the
    // second and so on.
    if (screen() != "MainInterface" && asked.size() > 1) tap(Target(asked[1 + tries % (asked.size() - 1)]));
  }
  waitUntil([this] { return screen() == "MainInterface"; });
}

void Doer::openChat(quint64 merchant) {
  constexpr char WORDS[] = "在吗？我想问一下";
  // The message arrives while the app is in the background, so that there is a notification to
  // tap.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  server.get<localserver::ChatServer>().customers.say(demo::LIN, merchant, WORDS);
  wait(2);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  tapNotification("在吗");
  waitUntil([this] { return screen() == "ChatView"; });
}

}  // namespace velmora
