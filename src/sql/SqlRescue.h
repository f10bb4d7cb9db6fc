#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

#include <QtCore/QString>

namespace velmora {

// Copies every row that can still be read from a damaged file into the tables of the same name. What cannot be read is
// left out; it throws only when the copy cannot be written.
void rescueRows(const QString& damagedFile, SQLite::Database& to);

}  // namespace velmora
