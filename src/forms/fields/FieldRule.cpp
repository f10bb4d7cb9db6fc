#include "forms/fields/FieldRule.h"

#include <QtCore/QRegularExpression>

namespace velmora {
namespace {

// Stands before each pattern from the server. It limits the steps of a match, since a slow pattern would block the app.
// The empty group "(?:)" keeps the pattern from changing this limit.
constexpr char MATCH_LIMIT[] = "(*LIMIT_MATCH=100000)(?:)";

QString withCharacters(const QString& pattern) {
  static const QRegularExpression ESCAPE(R"(\\\\|\\?u([0-9a-f]{4}))", QRegularExpression::CaseInsensitiveOption);
  QString rewritten;
  qsizetype copied = 0;
  for (const QRegularExpressionMatch& escape : ESCAPE.globalMatch(pattern)) {
    if (!escape.hasCaptured(1)) continue;  // an escaped backslash stays as it is
    rewritten += pattern.mid(copied, escape.capturedStart() - copied) + "\\x{" + escape.captured(1) + '}';
    copied = escape.capturedEnd();
  }
  return rewritten + pattern.mid(copied);
}

}  // namespace

bool isFoundIn(const QString& value, const QString& pattern) {
  const QRegularExpression expression(MATCH_LIMIT + pattern);
  return !expression.isValid() || expression.match(value).hasMatch();
}

bool obeys(const QString& value, const UnitParameterRegex& rule) {
  return isFoundIn(value, withCharacters(rule.regexText));
}

}  // namespace velmora
