/*
 * Keeps templates as files on the device and parses them, whether stored or fetched. read()
 * returns null for a copy that is missing, empty, malformed or of another version, and the caller
 * then fetches the template. Failures to save are only logged, so the fetched template remains
 * usable.
 */
#include "forms/dictionary/TempletCopy.h"

#include "runtime/DLogger.h"

namespace velmora {
namespace {

Templet parsedTemplet(const QByteArray& text, const QString& complaint) {
  const auto templet = std::make_shared<pugi::xml_document>();
  // load_string() copies the text, so the document can outlive it.
  const pugi::xml_parse_result parsed = templet->load_string(text);
  if (parsed) return templet;
  DLogger::log(complaint + parsed.description());
  return nullptr;
}

}  // namespace

Templet TempletCopy::read(const QString& path, const QString& version) {
  QFile file(path);
  if (!file.exists()) return nullptr;
  DLogger::log("使用local模板");
  DLogger::log("loadTempletFromLocal");
  const QByteArray text = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
  if (text.isEmpty()) {
    DLogger::log("error :  本地模板数据为空");
    return nullptr;
  }
  const Templet templet = parsedTemplet(text, "error :  本地模板数据错误");
  // Without a version element the text is empty and matches no version that loadTemplet() accepts.
  return templet && QString(templet->document_element().child_value("version")).trimmed() == version ? templet
                                                                                                     : nullptr;
}

void TempletCopy::write(const QString& path, const QByteArray& text) {
  DLogger::log("writeTempletToLocal");
  // QSaveFile replaces the old copy only on commit(), so a failed write leaves it intact.
  QSaveFile file(path);
  // The order matters: an empty path stops everything, the folder must exist before open(), and
  // only a complete write is committed.
  const bool isSaved = !path.isEmpty() && QDir().mkpath(QFileInfo(path).path()) && file.open(QIODevice::WriteOnly) &&
                       file.write(text) == text.size() && file.commit();
  if (!isSaved) DLogger::log("error :  保存模板失败" + file.errorString());
}

void TempletCopy::logFetch(const QString& what) {
  DLogger::log("使用remote模板");
  DLogger::log("INFO    远端加载发布模板：" + what);
}

Templet TempletCopy::parseFetched(const QByteArray& text) {
  return parsedTemplet(text, "error :  远端模板加载完成处理错误");
}

}  // namespace velmora
