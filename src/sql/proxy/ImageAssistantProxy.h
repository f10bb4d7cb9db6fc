#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct ImageAssistantRow {
  qint64 id = 0;
  qint64 time = 0;  // when the upload began, milliseconds since the epoch
  QString md5;
  QString uid;
  QString img;     // the picture's "file:" address; in rows that SQLManager returns, the plain path instead
  int status = 0;  // 1 uploading, -1 upload failed, 2 notifying the desktop client, -2 that failed, 3 sent
  SQL_ROW("imageassistant", id, time, md5, uid, img, status)
};

// The pictures that the user sends to the desktop client, a program on their own computer. The same picture may be sent
// twice, so a row is identified by its time and MD5.
class ImageAssistantProxy : public TableProxy<ImageAssistantProxy> {
 public:
  bool insert(const ImageAssistantRow& row);
  bool update(int status, qint64 time, const QString& md5);
  // Returns all rows, the newest first. They all belong to the user who is logged in.
  std::vector<ImageAssistantRow> check();
  bool del(qint64 time, const QString& md5);
  // Returns true if no row names this picture; false also if the table cannot be read.
  bool isUnused(const QString& md5);
};

}  // namespace velmora
