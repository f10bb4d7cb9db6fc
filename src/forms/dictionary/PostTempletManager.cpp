#include "forms/dictionary/PostTempletManager.h"

#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

// Names and versions come from the server's list, and go into paths.
bool isPlainName(const QString& text) {
  static const QRegularExpression form(QRegularExpression::anchoredPattern("[A-Za-z0-9_.-]+"));
  return form.match(text).hasMatch() && !text.contains("..");
}

// Empty for a user without a folder.
QString templetFile(const QString& uid, const QString& name) {
  const QString folder = ResourceDirectory::getUserDictoryByType(uid, ResourceType::PUBLIC_TEMPLET);
  return folder.isEmpty() ? "" : QDir::cleanPath(Settings::instance().dataPath() + folder + "templet_" + name + ".xml");
}

Templet parsedTemplet(const QByteArray& text, const QString& complaint) {
  const auto templet = std::make_shared<pugi::xml_document>();
  const pugi::xml_parse_result parsed = templet->load_string(text);
  if (parsed) return templet;
  DLogger::log(complaint + parsed.description());
  return nullptr;
}

Templet savedTemplet(const QString& path, const QString& version) {
  QFile file(path);
  if (!file.exists()) return nullptr;
  DLogger::log("使用local模板");
  const QByteArray text = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
  if (text.isEmpty()) {
    DLogger::log("error :  本地模板数据为空");
    return nullptr;
  }
  const Templet templet = parsedTemplet(text, "error :  本地模板数据错误");
  return templet && QString(templet->document_element().child_value("version")).trimmed() == version ? templet
                                                                                                     : nullptr;
}

void saveTemplet(const QString& path, const QByteArray& text) {
  QSaveFile file(path);
  const bool isSaved = !path.isEmpty() && QDir().mkpath(QFileInfo(path).path()) && file.open(QIODevice::WriteOnly) &&
                       file.write(text) == text.size() && file.commit();
  if (!isSaved) DLogger::log("error :  保存模板失败" + file.errorString());
}

}  // namespace

void PostTempletManager::loadTemplet(const QString& uid, const PublicationTypeData& type, const Reply<Templet>& reply) {
  if (uid.isEmpty()) DLogger::log("error 加载发布模板uid为空");
  const QString name = type.id() + type.nextType;
  if (!isPlainName(name) || !isPlainName(type.version)) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
  const QString path = templetFile(uid, name);
  if (const Templet saved = savedTemplet(path, type.version)) return reply(saved);

  DLogger::log("使用remote模板");
  DLogger::log("INFO    远端加载发布模板：" + QString::number(type.cateID));
  web_.get(Config::PUBLISH_TEMPLATE_SERVER() + "templet_" + type.version + "/publicTemplet_" + name + ".xml")
      .readText([path, reply](const Outcome<QString>& page) {
        if (!page) return reply(page.failure());
        const QByteArray text = page->toUtf8();
        const Templet templet = parsedTemplet(text, "error :  远端模板加载完成处理错误");
        if (!templet) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
        saveTemplet(path, text);
        reply(templet);
      });
}

}  // namespace velmora
