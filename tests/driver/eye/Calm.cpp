#include "driver/eye/Calm.h"

#include "runtime/TextField.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

constexpr int SHOWN_LETTERS = 60;

}  // namespace

Calm::Calm(Hands& hands, std::function<void(const QString&)> complain) : hands_(hands), complain_(std::move(complain)) {
  hands.onSlip = [this](const QString& pressed, const QString& tapped) {
    complain_(
        QString("he has pressed \"%1\", and taps \"%2\"").arg(pressed.left(SHOWN_LETTERS), tapped.left(SHOWN_LETTERS)));
  };
}

// If something takes the keyboard while the merchant types, the next keys are lost.
void Calm::look(const Stage& stage) {
  const auto field = hands_.writesIn();
  const bool isSeen = field && ViewNavigator::instance().isSeen(*field) && !ViewNavigator::instance().isViewMotioning;
  // A loss stays known while another screen covers the field. Otherwise it would count again when that screen closes.
  const bool wasLost = field && lost_.lock() == field;
  const bool isLost = field && field->stage() && stage.focus() != field.get() && (isSeen || wasLost);
  if (isLost && !wasLost)
    complain_(QString("something takes the keyboard while he types \"%1\"").arg(field->text().left(SHOWN_LETTERS)));
  lost_ = isLost ? field : nullptr;
}

}  // namespace velmora
