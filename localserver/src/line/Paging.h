#pragma once

#include <QtCore/QList>

namespace localserver {

// Pages count from 1, and there is nothing on any other.
template <class Row>
QList<Row> pageOf(const QList<Row>& rows, quint32 page, quint32 size) {
  const quint64 first = quint64(page - 1) * size;
  return page == 0 || first >= quint64(rows.size()) ? QList<Row>() : rows.mid(qsizetype(first), size);
}

}  // namespace localserver
