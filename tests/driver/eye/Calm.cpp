#include "driver/eye/Calm.h"

#include "runtime/TextField.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/LoadingWindow.h"

namespace velmora {
namespace {

constexpr int PANEL_LETTERS = 60;

// The app's own, which come and go by themselves.
bool tellsOnly(const Element& popUp) {
  return dynamic_cast<const TinyAlertView*>(&popUp) || dynamic_cast<const LoadingWindow*>(&popUp);
}

}  // namespace

Calm::Calm(Hands& hands, std::function<void(const QString&)> complain) : hands_(hands), complain_(std::move(complain)) {
  hands.onSlip = [this](const QString& pressed, const QString& tapped) {
    complain_(
        QString("he has pressed \"%1\", and taps \"%2\"").arg(pressed.left(PANEL_LETTERS), tapped.left(PANEL_LETTERS)));
  };
}

void Calm::look(const Stage& stage) {
  lookAtKeyboard(stage);
  lookAtPanels(stage);
}

// The keys that he goes on to press would be lost.
void Calm::lookAtKeyboard(const Stage& stage) {
  const auto field = hands_.writesIn();
  const bool isLost = field && field->stage() && stage.focus() != field.get() &&
                      ViewNavigator::instance().isSeen(*field) && !ViewNavigator::instance().isViewMotioning;
  if (isLost && !isLost_)
    complain_(QString("something takes the keyboard while he types \"%1\"").arg(field->text().left(PANEL_LETTERS)));
  isLost_ = isLost;
}

void Calm::lookAtPanels(const Stage& stage) {
  if (hands_.areStill() && TinyAlertView::instance().showing())
    for (const auto& [panel, words] : panels_)
      if (const auto held = panel.lock(); !held || !held->stage())
        complain_(QString("a panel closes by itself: \"%1\"").arg(words.left(PANEL_LETTERS)));
  panels_.clear();
  for (int i = 0; i < stage.numChildren(); ++i) {
    const Element& layer = *stage.childAt(i);
    if (layer.name != "popups") continue;
    for (int one = 0; one < layer.numChildren(); ++one)
      if (const auto& panel = layer.childAt(one); !tellsOnly(*panel)) panels_.emplace_back(panel, wordsOn(*panel));
  }
}

}  // namespace velmora
