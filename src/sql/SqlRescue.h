#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

#include <QtCore/QString>
#include <span>

namespace velmora {

// Makes SQLite refuse very long statements, also the app's own (see MOST_OF_A_STATEMENT). A damaged or foreign file may
// describe its tables with statements that take seconds to read.
void limitStatements(SQLite::Database& file);

// Copies up to `most` readable rows of another file, which may be damaged, into the tables of the same name. From each
// table, it copies at most half of the number that is still left of `most`, so that a huge table does not displace the
// others.
// Returns false if rows may be missing. Throws if the copy cannot be written, or the file cannot be read at the moment.
bool rescueRows(const QString& file, SQLite::Database& to, int64_t most);

// Whether the file's tables are as the app has created them: no table lacks a column, there is no view or trigger, and
// there are no other signs of damage that SQLite does not notice. Missing tables and additional tables or columns are
// allowed, since another version of the app may have created the file.
bool hasItsColumns(SQLite::Database& file, std::span<const char* const> tables);

}  // namespace velmora
