/*
 * Requests a category's parameters from DictionaryManager and logs a failure before passing it on.
 */
#include "forms/dictionary/PublicUnitParamManager.h"

#include "model/DictionaryKey.h"
#include "runtime/DLogger.h"

namespace velmora {

void PublicUnitParamManager::getParameters(int cateID, const Reply<UnitParams>& reply) {
  // An empty reply must be stopped here: wrapped in the lambda below, it would pass the check in
  // DictionaryManager::get().
  if (!reply) return DLogger::log("ERROR : 获取单元参数回调方法为空");
  DLogger::log("获取单元参数");
  dictionaryManager->get(DictionaryKey::POST_UNIT_PARAM, QString::number(cateID), DictionaryFormats::parametersOf,
                         [reply](const Outcome<UnitParams>& parameters) {
                           if (!parameters) DLogger::log("ERROR :  单元参数拉取失败");
                           reply(parameters);
                         });
}

}  // namespace velmora
