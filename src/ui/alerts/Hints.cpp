#include "ui/alerts/Hints.h"

#include "ui/alerts/TinyAlertView.h"
#include "utils/ResultResource.h"

namespace velmora {

QString textOf(const Failure& failure, const QString& screensWords) {
  for (const QString& text : {failure.text.trimmed(), screensWords, ResultResource::getString(failure.code)})
    if (!text.isEmpty()) return text;
  return ResultResource::getString(ResultCode::FAIL_SERVER);
}

void showSuccess(const QString& text) {
  TinyAlertView::instance().showHint(text, TinyAlertMode::STATE_SUCCESS);
}

void showWarning(const QString& text) {
  TinyAlertView::instance().showHint(text, TinyAlertMode::STATE_WARN);
}

}  // namespace velmora
