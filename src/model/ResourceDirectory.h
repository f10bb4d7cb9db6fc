#pragma once

#include <QtCore/QString>

namespace velmora {

// The kinds of files that the application keeps, and their suffixes.
struct ResourceType {
  static constexpr char PUBLIC_TEMPLET[] = "publicTemplet";
  static constexpr char VOICE[] = "voice";
  static constexpr char IMAGE[] = "image";

  static constexpr char IMAGE_POSTFIX[] = ".jpg";
  static QString VOICE_POSTFIX();
};

// Where pictures, voice clips and post form templates lie. Uids and file names come in from messages: a uid must be
// plain digits and an md5 32 hex digits. For anything else the answer is an empty text.
struct ResourceDirectory {
  static bool isUid(const QString& text);

  // The folder of a kind, of one user or of all, below the data folder. It ends with a slash.
  static QString getUserDictoryByType(const QString& uid, const QString& type);
  static QString getDictoryByType(const QString& type);

  // The full path of a picture or voice clip. Its folder may not exist yet.
  static QString userFile(const QString& uid, const QString& type, const QString& md5);
  static QString sharedFile(const QString& type, const QString& md5);
};

}  // namespace velmora
