#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct HeadImageRow {
  QString uid;
  int urlIndex = 0;
  int matrixIndex = 0;
  qint64 time = 0;  // when the two indexes were chosen, milliseconds since the epoch
  SQL_ROW("headimage", uid, urlIndex, matrixIndex, time)
};

// The picture and the colour, chosen at random, that stand for a contact without a head picture.
class HeadImageProxy : public TableProxy<HeadImageProxy> {
 public:
  bool insert_HeadImage(const QString& uid, int urlIndex, int matrixIndex);
  // Returns the rows that were stored last, the newest first.
  std::vector<HeadImageRow> select_headImageByLen(int count);
  std::optional<HeadImageRow> check_headImageByUid(const QString& uid);
  bool delete_headImageByUid(const QString& uid);
};

}  // namespace velmora
