/*
 * Serves the requests of template forms for storing drafts and naming cities, and loads the two
 * parts from which a form is built. The constructor registers the request handlers. loadPlan()
 * starts both loads, and whichever ends last sends the reply.
 */
#include "forms/screen/BasePostViewModel.h"

#include "runtime/DLogger.h"
#include "sql/proxy/PublishProxy.h"

namespace velmora {

BasePostViewModel::BasePostViewModel() {
  serve(PostEvents::SAVE_TO_DRAFT, [](const PublishData& draft) -> Outcome<Nothing> {
    if (!PublishProxy::getInstance().insertPublishData(draft)) return Failure{ResultCode::FAIL_CLIENT};
    return Nothing();
  });
  serve(PostEvents::GET_CITY_NAME, [this](int cityId, const Answer<QString>& answer) {
    cityAddressManager->getAddressName(cityId, [answer](const QString& name) {
      // An empty name counts as a failure, so a caller never shows a blank city as an answer.
      name.isEmpty() ? answer(Failure{ResultCode::FAIL_SERVER_DATA}) : answer(name);
    });
  });
}

void BasePostViewModel::loadPlan(const std::shared_ptr<PublicationTypeData>& type, const Reply<FormPlan>& reply) {
  const auto fail = [reply](const char* logLine, const Failure& failure) {
    DLogger::log(logLine);
    reply(failure);
  };
  if (!type) return fail("ERROR :  模板分类信息加载失败", {ResultCode::FAIL_CLIENT, NO_TEMPLET});
  struct Parts {
    std::optional<Outcome<UnitParams>> descriptions;
    std::optional<Outcome<Templet>> document;
  };
  // Shared by both callbacks, since a load may end after loadPlan() has returned.
  const auto parts = std::make_shared<Parts>();
  const auto join = [=] {
    const auto& [descriptions, document] = *parts;
    // The first load to end stops here, even if it failed.
    if (!descriptions || !document) return;
    // If both loads failed, this failure is the one reported; it keeps its code, but gets the text
    // NO_PARAMETERS.
    if (!*descriptions) return fail("ERROR :  单元参数加载失败", {descriptions->failure().code, NO_PARAMETERS});
    // A failed load and a document that read() rejects both give nullopt, and so the same failure.
    const auto templet = *document ? FormTemplate::read(***document) : std::nullopt;
    if (!templet) return fail("ERROR :  模板加载失败", {ResultCode::FAIL_SERVER_DATA, NO_TEMPLET});
    reply(FormPlan{*templet, **descriptions});
  };
  publicUnitParamManager->getParameters(type->cateID, bound([=](const Outcome<UnitParams>& descriptions) {
                                          parts->descriptions = descriptions;
                                          join();
                                        }));
  publicTempletManager->loadTemplet(userInfo->selfUid, *type, bound([=](const Outcome<Templet>& document) {
                                      DLogger::log("INFO :  模板加载完成");
                                      parts->document = document;
                                      join();
                                    }));
}

}  // namespace velmora
