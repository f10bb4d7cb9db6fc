#include "localserver/web/FilledPage.h"

#include <QtCore/QFile>

#include "localserver/Files.h"

namespace localserver {

HttpResponse filledPage(const QString& file, std::initializer_list<std::pair<QString, QString>> blanks) {
  QFile form(filesFolder() + "/" + file);
  if (!form.open(QIODevice::ReadOnly)) return {404, "no such page"};
  QString page = QString::fromUtf8(form.readAll());
  for (const auto& [blank, text] : blanks)
    page.replace('{' + blank + '}', text.isEmpty() ? "未填写" : text.toHtmlEscaped());
  return {200, page.toUtf8(), "text/html; charset=utf-8"};
}

}  // namespace localserver
