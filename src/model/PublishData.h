#pragma once

#include <QtCore/QString>

namespace velmora {

// The content of a post form: a draft, or a post that is being published. isPublished is always false.
struct PublishData {
  QString msgId = "";  // the draft's id, which the form makes, for example from the uid, the category and the time
  QString uid;
  int type = 0;  // the category
  QString data;  // the content of the form, in the form's own encoding
  bool isPublished = false;
  int cityId = 0;
  bool isVIP = false;  // the merchant publishes as a paying member
  QString cateName = "";
  QString title = "";
  QString description = "";
  QString phone = "";
  QString contacts = "";
  QString imageURL = "";  // paths of the pictures, as PostTakePhoto::toDraft() joins them
  QString childDes = "";  // the kind of post within the category; used to reopen the draft
  qint64 time = 0;        // time of the last save, milliseconds since 1970

  bool operator==(const PublishData&) const = default;
};

}  // namespace velmora
