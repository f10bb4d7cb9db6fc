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

// Returns the paths of pictures, voice messages and form templates. A path is empty if the uid or the md5 is invalid:
// both may come from a stranger's message, and must not lead to other files.
struct ResourceDirectory {
  static bool isUid(const QString& text);

  // Return the folder for one kind of files, relative to the data folder. It ends with a slash, and may begin with one:
  // dataFolder() (pictures/JpegFile.h) returns the full path. getUserDictoryByType() is for the files of one user,
  // getDictoryByType() for those that all users share.
  static QString getUserDictoryByType(const QString& uid, const QString& type);
  static QString getDictoryByType(const QString& type);

  // Return the full path of a picture or voice clip. Its folder may not exist yet.
  static QString userFile(const QString& uid, const QString& type, const QString& md5);
  static QString sharedFile(const QString& type, const QString& md5);
};

}  // namespace velmora
