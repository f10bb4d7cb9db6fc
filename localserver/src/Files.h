#pragma once

#include <QtCore/QString>

namespace localserver {

// localserver/files in the source tree: what the server reads and serves.
QString filesFolder();

}  // namespace localserver
