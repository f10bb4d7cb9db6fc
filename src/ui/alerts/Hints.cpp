#include "ui/alerts/Hints.h"

#include "runtime/Clock.h"
#include "ui/alerts/TinyAlertView.h"
#include "utils/ResultResource.h"

namespace velmora {

namespace {

constexpr qint64 READING_MS = 1'500;
constexpr qsizetype MOST_ENDS = 5;  // the newest: a hint holds no more

// A server marks up some of its words.
bool isMarkedUp(const QString& text) {
  static const QRegularExpression tag("</?(br|p|b|font)\\b[^<>]*>", QRegularExpression::CaseInsensitiveOption);
  return text.contains(tag);
}

void showMessage(const QString& text, const QString& mode) {
  TinyAlertView& hint = TinyAlertView::instance();
  isMarkedUp(text) ? hint.showMarkedUpHint(text, mode) : hint.showHint(text, mode);
}

QString joined(QStringList texts) {
  if (std::ranges::none_of(texts, isMarkedUp)) return texts.join('\n');
  for (QString& text : texts)
    if (!isMarkedUp(text)) text = text.toHtmlEscaped().replace('\n', "<br>");
  return texts.join("<br>");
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

void tellEnd(const QString& text, bool isDone) {
  static struct {
    QStringList texts;
    QString shown;
    bool allDone;
    qint64 since;
  } last;
  const TinyAlertView& hint = TinyAlertView::instance();
  const qint64 now = Clock::instance().ticks();
  const bool isTime = now - last.since >= READING_MS && !hint.isUnread();
  const bool isRead = !hint.showing() || hint.text() != last.shown || isTime;
  if (isRead) last = {.texts = {}, .shown = {}, .allDone = true, .since = now};
  if (!last.texts.contains(text)) last.texts += text;
  if (last.texts.size() > MOST_ENDS) last.texts.removeFirst();
  last.allDone = last.allDone && isDone;
  last.since = now;
  last.shown = joined(last.texts);
  showMessage(last.shown, last.allDone ? TinyAlertMode::STATE_SUCCESS : TinyAlertMode::STATE_WARN);
}

}  // namespace velmora
