#include "ui/alerts/Hints.h"

#include "ui/alerts/TinyAlertView.h"
#include "utils/ResultResource.h"

namespace velmora {

namespace {

// A server marks up some of its words.
void showMessage(const QString& text, const QString& mode) {
  static const QRegularExpression tag("</?(br|p|b|font)\\b[^<>]*>", QRegularExpression::CaseInsensitiveOption);
  TinyAlertView& hint = TinyAlertView::instance();
  text.contains(tag) ? hint.showMarkedUpHint(text, mode) : hint.showHint(text, mode);
}

}  // namespace

QString textOf(const Failure& failure, const QString& screensWords) {
  for (const QString& text : {failure.text.trimmed(), screensWords, ResultResource::getString(failure.code)})
    if (!text.isEmpty()) return text;
  return ResultResource::getString(ResultCode::FAIL_SERVER);
}

void showSuccess(const QString& text) {
  showMessage(text, TinyAlertMode::STATE_SUCCESS);
}

void showWarning(const QString& text) {
  showMessage(text, TinyAlertMode::STATE_WARN);
}

}  // namespace velmora
