#pragma once

#include <QtCore/QString>

namespace velmora {

// A post that the user has begun and not published.
struct PublishData {
  QString msgId = "";  // made by the form from the uid, the category and the time
  QString uid;
  int type = 0;  // the category
  QString data;  // what the form holds, in the form's own encoding
  bool isPublished = false;
  int cityId = 0;
  bool isVIP = false;  // the post of a paying member
  QString cateName = "";
  QString title = "";
  QString description = "";
  QString phone = "";
  QString contacts = "";
  QString imageURL = "";  // paths of the pictures, joined by "$"
  QString childDes = "";  // kind within the category
  qint64 time = 0;        // when it was last saved, milliseconds since the epoch

  bool operator==(const PublishData&) const = default;
};

}  // namespace velmora
