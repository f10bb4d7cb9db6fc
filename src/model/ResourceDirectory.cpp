/*
 * Builds the file paths of pictures and voice clips from a folder, an MD5 name and a suffix that
 * depends on the kind. The folder methods return the part below the data folder, and file()
 * completes it. An invalid uid gives an empty folder, which file() turns into an empty path.
 */
#include "model/ResourceDirectory.h"

#include "model/Config.h"

namespace velmora {
namespace {

constexpr char PRODUCT_FOLDER[] = "orvanevelmora/";

bool isAndroid() {
  return Config::platformType == "android";
}

bool isMd5(const QString& text) {
  // Anchored, so that a longer text that merely contains 32 hex digits does not match.
  static const QRegularExpression form(QRegularExpression::anchoredPattern("[0-9a-fA-F]{32}"));
  return form.match(text).hasMatch();
}

QString file(const QString& folder, const QString& type, const QString& md5) {
  if (folder.isEmpty() || !isMd5(md5)) return {};
  const QString suffix = type == ResourceType::VOICE ? ResourceType::VOICE_POSTFIX() : ResourceType::IMAGE_POSTFIX;
  // A user's folder may begin with a slash; cleanPath() reduces the resulting "//" to one.
  return QDir::cleanPath(Settings::instance().dataPath() + "/" + folder + md5 + suffix);
}

}  // namespace

QString ResourceType::VOICE_POSTFIX() {
  return Config::platformType == "ios" ? ".wav" : ".amr";
}

bool ResourceDirectory::isUid(const QString& text) {
  // all_of() is true for an empty text, hence the separate test. QChar::isDigit() would also
  // accept digits of other scripts.
  return !text.isEmpty() && std::all_of(text.begin(), text.end(), [](QChar c) { return c >= '0' && c <= '9'; });
}

QString ResourceDirectory::getUserDictoryByType(const QString& uid, const QString& type) {
  if (!isUid(uid)) return {};
  const QString folder = PRODUCT_FOLDER + uid + "/" + type + "/";
  if (isAndroid() || type == ResourceType::VOICE) return "/" + folder;
  return (type == ResourceType::PUBLIC_TEMPLET ? "/Documents/" : "Documents/") + folder;
}

QString ResourceDirectory::getDictoryByType(const QString& type) {
  return (isAndroid() ? "" : "Documents/") + (PRODUCT_FOLDER + type) + "/";
}

QString ResourceDirectory::userFile(const QString& uid, const QString& type, const QString& md5) {
  return file(getUserDictoryByType(uid, type), type, md5);
}

QString ResourceDirectory::sharedFile(const QString& type, const QString& md5) {
  return file(getDictoryByType(type), type, md5);
}

}  // namespace velmora
