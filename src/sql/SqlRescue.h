#pragma once

#include <SQLiteCpp/SQLiteCpp.h>

#include <QtCore/QString>
#include <span>

namespace velmora {

// Another program may have written in the file: what it says of its tables must not take long.
void limitStatements(SQLite::Database& file);

// Copies the rows of another file that can still be read, at most so many, into the tables of the same name, believing
// nothing that it says of its tables. False when it is not whole. It throws only when the copy cannot be written.
bool rescueRows(const QString& file, SQLite::Database& to, int64_t most);

// Whether each of these tables that the file lists has its columns and pages there. A single flipped letter may hide
// them, or a whole table, and SQLite finds nothing wrong with that. What a later version has added does no harm, but a
// view or a trigger is no version's.
bool hasItsColumns(SQLite::Database& file, std::span<const char* const> tables);

}  // namespace velmora
