#include "forms/dictionary/PostTempletManager.h"

#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

// Whether a text is safe as part of a path: names and versions of templates come from the server's list.
bool isPlainName(const QString& text) {
  static const QRegularExpression form(QRegularExpression::anchoredPattern("[A-Za-z0-9_.-]+"));
  return form.match(text).hasMatch() && !text.contains("..");
}

// Returns the path of the merchant's copy of a template; empty for a user without a folder.
QString templetFile(const QString& uid, const QString& name) {
  const QString folder = ResourceDirectory::getUserDictoryByType(uid, ResourceType::PUBLIC_TEMPLET);
  return folder.isEmpty() ? "" : QDir::cleanPath(Settings::instance().dataPath() + folder + "templet_" + name + ".xml");
}

}  // namespace

void PostTempletManager::loadTemplet(const QString& uid, const PublicationTypeData& type, const Reply<Templet>& reply) {
  if (uid.isEmpty()) DLogger::log("error 加载发布模板uid为空");
  const QString name = type.id() + type.nextType;
  if (!isPlainName(name) || !isPlainName(type.version)) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
  const QString path = templetFile(uid, name);
  if (const Templet saved = TempletCopy::read(path, type.version)) return reply(saved);

  TempletCopy::logFetch(QString::number(type.cateID));
  web_.get(Config::PUBLISH_TEMPLATE_SERVER() + "templet_" + type.version + "/publicTemplet_" + name + ".xml")
      .readText([path, reply](const Outcome<QString>& page) {
        if (!page) return reply(page.failure());
        const QByteArray text = page->toUtf8();
        const Templet templet = TempletCopy::parseFetched(text);
        if (!templet) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
        TempletCopy::write(path, text);
        reply(templet);
      });
}

}  // namespace velmora
