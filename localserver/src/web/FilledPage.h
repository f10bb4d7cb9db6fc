#pragma once

#include "localserver/web/HttpServer.h"

namespace localserver {

// Returns a page of localserver/files with texts in place of its placeholders, such as {name}. An empty text appears as
// "未填写" (not filled in).
HttpResponse filledPage(const QString& file, std::initializer_list<std::pair<QString, QString>> blanks);

}  // namespace localserver
