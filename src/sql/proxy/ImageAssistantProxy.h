#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct ImageAssistantRow {
  qint64 id = 0;
  qint64 time = 0;  // when the upload began, milliseconds since the epoch
  QString md5;
  QString uid;
  QString img;     // address of the local file
  int status = 0;  // 1 uploading, -1 failed, 2 telling the desktop client, -2 failed, 3 sent
  SQL_ROW("imageassistant", id, time, md5, uid, img, status)
};

// The pictures that the user sends to the desktop client. One may be sent twice: a row is known by time and MD5.
class ImageAssistantProxy : public TableProxy<ImageAssistantProxy> {
 public:
  bool insert(const ImageAssistantRow& row);
  bool update(int status, qint64 time, const QString& md5);
  // The newest first. All pictures are this user's own.
  std::vector<ImageAssistantRow> check();
  bool del(qint64 time, const QString& md5);
  // Whether it is certain that no row names this picture.
  bool isUnused(const QString& md5);
};

}  // namespace velmora
