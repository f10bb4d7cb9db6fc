#pragma once

#include "localserver/web/HttpServer.h"

namespace localserver {

// A page of localserver/files with texts in the place of its blanks, which stand in braces: {name}.
HttpResponse filledPage(const QString& file, std::initializer_list<std::pair<QString, QString>> blanks);

}  // namespace localserver
