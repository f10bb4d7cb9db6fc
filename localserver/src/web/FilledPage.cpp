/*
 * Fills an HTML page in the order of the list, escaping each text so that characters such as "<"
 * appear as themselves.
 */
#include "localserver/web/FilledPage.h"

#include "localserver/Files.h"

namespace localserver {

HttpResponse filledPage(const QString& file, std::initializer_list<std::pair<QString, QString>> blanks) {
  QString page = QString::fromUtf8(contentsOf(file));
  for (const auto& [blank, text] : blanks)
    page.replace('{' + blank + '}', text.isEmpty() ? "未填写" : text.toHtmlEscaped());
  return {200, page.toUtf8(), "text/html; charset=utf-8"};
}

}  // namespace localserver
