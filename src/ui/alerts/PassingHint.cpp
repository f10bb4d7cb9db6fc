#include "ui/alerts/PassingHint.h"

#include "model/UserSession.h"
#include "runtime/Stage.h"
#include "ui/alerts/HintText.h"
#include "ui/component/Label.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/CentredText.h"

namespace velmora {
namespace {

constexpr double BELOW_THE_HEADER = 104, MARGIN = 50, MOST_OF_THE_SCREEN = 0.5;

constexpr Style lineIn(QRgb color) {
  return centredText({.color = color, .size = 28, .lineHeight = 40, .maxLines = 10});
}
constexpr Style DONE = lineIn(0xFFFFFF), NOT_DONE = lineIn(0xFFC966);

// Whether the app is still starting: its launch picture covers everything then.
bool isStarting(const Stage& stage) {
  for (int i = 0; i < stage.numChildren(); ++i)
    if (stage.childAt(i)->name == "launch") return true;
  return false;
}

}  // namespace

PassingHint& PassingHint::instance() {
  static auto& hint = *new std::shared_ptr<PassingHint>(new PassingHint);
  return *hint;
}

PassingHint::PassingHint()
    : merchantGone_(UserSession::instance().onEnd([this] {
        waiting_.clear();
        clear();
      })) {
  name = "passing";  // PopUpManager keeps pop-ups below the element of this name
  mouseEnabled = mouseChildren = false;
  setTop(BELOW_THE_HEADER);
  setSides(MARGIN);
  setMaxSize(PopUpManager::DIALOG_WIDTH, 1e9);
  setGap(10);
  setPadding(28, 18);
}

void PassingHint::tell(const QString& text, bool isDone) {
  const Told told{text, isDone};
  if (std::ranges::count(shown_, told) > 0) return giveTime();  // already shown: the time starts again
  if (std::ranges::count(waiting_, told) > 0) return;
  waiting_.push_back(told);
  fill();
}

void PassingHint::fill() {
  if (!ApplicationInfo::stage()) return;
  if (stage() != ApplicationInfo::stage()) {
    clear();
    ApplicationInfo::stage()->addElement(std::static_pointer_cast<Element>(shared_from_this()));
  }
  const size_t before = shown_.size();
  for (; !waiting_.empty(); waiting_.pop_front()) {
    const Told& next = waiting_.front();
    const auto line = add<Label>(next.isDone ? DONE : NOT_DONE);
    line->setPercentWidth(100);
    line->hasHtmlText = isMarkedUp(next.text);
    line->hasHtmlText ? line->setHtmlText(next.text) : line->setText(next.text);
    stage()->validateNow();
    if (!shown_.empty() && height() > stage()->height() * MOST_OF_THE_SCREEN) {
      removeElement(line.get());
      break;
    }
    shown_.push_back(next);
  }
  if (shown_.size() > before) giveTime();
}

// Keeps the hint open for as long as the user needs to read all its texts, then shows those that are waiting.
void PassingHint::giveTime() {
  constexpr qint64 LOOK_AGAIN_MS = 500;
  if (isStarting(*stage())) return end_.start(LOOK_AGAIN_MS, [this] { giveTime(); });
  qint64 reading = 0;
  for (const QString& text : texts()) reading += readingMs(text);
  end_.start(reading, [this] {
    // While the app is in the background, the hint stays: the user has not seen it. onBack() restarts its time.
    if (!ViewNavigator::instance().appIsActivate) return;
    clear();
    if (!waiting_.empty()) fill();
  });
}

void PassingHint::clear() {
  end_.stop();
  shown_.clear();
  removeAllElements();
  removeFromParent();
}

QStringList PassingHint::texts() const {
  QStringList all;
  for (int i = 0; i < numChildren(); ++i)
    all += static_cast<const TextLabel&>(*childAt(i)->childAt(0)).block().plainText();
  return all;
}

void PassingHint::addedToStage() {
  stage()->addEventListener(Stage::ACTIVATE, listener(this, &PassingHint::onBack));
}

void PassingHint::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, 32, 0x40352D, 0.92);
}

}  // namespace velmora
