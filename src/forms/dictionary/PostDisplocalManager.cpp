/*
 * Loads the localities below a parent through DictionaryManager and keeps their names in names_,
 * so that getAddressName() can often answer at once. Only names not yet held there are requested
 * from the IM server.
 */
#include "forms/dictionary/PostDisplocalManager.h"

#include "forms/dictionary/DictionaryFormats.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/DictionaryKey.h"
#include "ui/widgets/DualSpinnerComponent.h"

namespace velmora {

void PostDisplocalManager::getLocalChild(int parentId, const Reply<std::vector<DispLocal>>& reply) {
  dictionaryManager->get(DictionaryKey::POST_DISPLOCAL, QString::number(parentId), DictionaryFormats::localitiesOf,
                         bound([this, reply](const Outcome<std::vector<DispLocal>>& children) {
                           if (children)
                             for (const DispLocal& child : *children) names_[child.displocal_id] = child.displocal_name;
                           reply(children);
                         }));
}

void PostDisplocalManager::getAddressName(int id, const std::function<void(const QString&)>& use) {
  if (names_.contains(id)) return use(names_.value(id));
  GetGetDisplocalReq request;
  request.displocal_id = id;
  request.get_type = DisplocalGetType::DISPLOCAL_GET_NAME;
  line_.ask<GetGetDisplocalResp>(IMSocket::vip(), &IVip::getDisplocal, request, [this, id, use](const auto& answer) {
    if (answer && !answer->disp_locals.isEmpty()) names_[id] = answer->disp_locals.first().displocal_name;
    // A failure stores nothing, so the next call asks again. Reading names_ rather than the answer
    // also finds a name that getLocalChild() stored in the meantime.
    use(names_.value(id));
  });
}

void PostDisplocalManager::serveDistrictPicker() {
  DualSpinnerComponentController::sources().getLocalChild = bound([this](int parentId, const auto& use) {
    // The picker gets no reason for a failure: nullopt means failed, an empty list means a place
    // without children.
    getLocalChild(parentId, [use](const auto& children) { use(children ? std::optional(*children) : std::nullopt); });
  });
}

}  // namespace velmora
