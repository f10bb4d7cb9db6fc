/*
 * Looks for a form template in memory, then in a file on the device, and last on the server.
 * Documents from both the file and the server pass through take(), which stores a template only if
 * the job widgets can build it.
 */
#include "zp/jobs/templet/PublishManager.h"

#include "forms/dictionary/TempletCopy.h"
#include "model/Config.h"
#include "zp/jobs/templet/JobWidgets.h"

namespace velmora {
namespace {

constexpr char TEMPLET_FAMILY[] = "zp", TEMPLET_VERSION[] = "1.0.0", LOADING_PATH[] = "/velmora/mobile/templet";

}  // namespace

void PublishManager::loadTemplet(JobTemplet which, const Reply<FormTemplate>& reply) {
  // For JobTemplet::EDIT this is "/version_1.0.0/Templet_20.xml", below the local folder as well
  // as on the server.
  const QString file = QString("/version_%1/Templet_%2.xml").arg(TEMPLET_VERSION).arg(int(which));
  const QString path = QDir::cleanPath(Settings::instance().dataPath() + LOADING_PATH + file);
  if (templetDictionay.contains(which) || take(which, TempletCopy::read(path, TEMPLET_VERSION).get()))
    return reply(templetDictionay.at(which));

  TempletCopy::logFetch(TEMPLET_FAMILY);
  web_.get(Config::PUBLISH_TEMPLATE_SERVER() + TEMPLET_FAMILY + file).readText([=, this](const Outcome<QString>& page) {
    if (!page) return reply(page.failure());
    const QByteArray text = page->toUtf8();
    if (!take(which, TempletCopy::parseFetched(text).get())) return reply(Failure{ResultCode::FAIL_SERVER_DATA});
    // Written only after take() has accepted the page, so a rejected page does not replace the
    // file.
    TempletCopy::write(path, text);
    reply(templetDictionay.at(which));
  });
}

// A null document, like an unreadable form, counts as rejected and leaves the stored templates as
// they were.
bool PublishManager::take(JobTemplet which, const pugi::xml_document* document) {
  const std::optional<FormTemplate> form = document ? FormTemplate::read(*document) : std::nullopt;
  if (!form || !fitsJobWidgets(*form)) return false;
  templetDictionay[which] = *form;
  return true;
}

}  // namespace velmora
