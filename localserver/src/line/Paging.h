#pragma once

#include <QtCore/QList>

namespace localserver {

// Returns one page of the rows. Pages count from 1; page 0 and pages behind the last one are empty.
template <class Row>
QList<Row> pageOf(const QList<Row>& rows, quint32 page, quint32 size) {
  const quint64 first = quint64(page - 1) * size;
  return page == 0 || first >= quint64(rows.size()) ? QList<Row>() : rows.mid(qsizetype(first), size);
}

}  // namespace localserver
