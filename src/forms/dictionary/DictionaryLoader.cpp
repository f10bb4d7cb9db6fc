/*
 * Chooses the source of a dictionary by its kind and brings each successful answer into the form
 * of a text, so that DictionaryManager can store it without knowing the kind. Category lists are
 * XML from the web server and are passed on as received. Localities and parameters arrive from the
 * IM server as structures and become JSON through DictionaryFormats.
 */
#include "forms/dictionary/DictionaryLoader.h"

#include "forms/dictionary/DictionaryFormats.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Config.h"
#include "model/DictionaryKey.h"

namespace velmora {
namespace {

constexpr char PUBLIC_CATEGORY[] = "publiccategory";
// bounded() excludes its limit, so the "random" parameter is between 0 and 99. The varying address
// makes it less likely that a cache answers with an outdated list.
constexpr int CACHE_BREAKERS = 100;

}  // namespace

void DictionaryLoader::load(const QString& key1, const QString& key2, const Reply<QString>& reply) {
  if (key1 == DictionaryKey::POST_TYPE) return loadCategories(key2, reply);
  // A key2 that is not a number becomes 0, which asks for the cities.
  if (key1 == DictionaryKey::POST_DISPLOCAL) return loadLocalities(key2.toInt(), reply);
  if (key1 == DictionaryKey::POST_UNIT_PARAM) return loadParameters(key2.toUInt(), reply);
  reply(Failure{ResultCode::FAIL_CLIENT});
}

void DictionaryLoader::loadCategories(const QString& list, const Reply<QString>& reply) {
  web_.get(Config::PUBLISH_TEMPLATE_SERVER() + PUBLIC_CATEGORY + list + ".xml",
           {{"random", QRandomGenerator::global()->bounded(CACHE_BREAKERS)}})
      .readText([reply](const Outcome<QString>& page) {
        // Reject what is no category list, such as the login page of a hotel's network: it comes as a success, and
        // would be stored until the list has a new version.
        reply(page && !DictionaryFormats::categoriesOf(*page) ? Failure{ResultCode::FAIL_SERVER_DATA} : page);
      });
}

void DictionaryLoader::loadLocalities(int parentId, const Reply<QString>& reply) {
  GetGetDisplocalReq request;
  request.displocal_id = parentId;
  request.get_type = DisplocalGetType::DISPLOCAL_GET_CHILD;
  line_.ask<GetGetDisplocalResp>(IMSocket::vip(), &IVip::getDisplocal, request, [reply](const auto& answer) {
    // Both branches need a common type, so the text is wrapped in an Outcome, to which the failure
    // can be converted.
    reply(answer ? Outcome(DictionaryFormats::textOf(answer->disp_locals)) : answer.failure());
  });
}

void DictionaryLoader::loadParameters(quint32 cateID, const Reply<QString>& reply) {
  VipGetUnitParamReq request;
  request.cateId = cateID;
  line_.ask<VipGetUnitParamResp>(IMSocket::vip(), &IVip::getUnitParam, request, [reply](const auto& answer) {
    reply(answer ? Outcome(DictionaryFormats::textOf(answer->unitParams)) : answer.failure());
  });
}

}  // namespace velmora
