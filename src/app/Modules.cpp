/*
 * Creates the configuration of each module and calls its init(). The objects are temporaries that
 * are gone after their line, so whatever init() registers has to be held elsewhere. A new module
 * needs its own line here.
 */
#include "app/Modules.h"

#include "businesspay/BusinesspayStartConfig.h"
#include "car/CarStartConfig.h"
#include "chat/ChatStartConfig.h"
#include "crm/CRMConfig.h"
#include "forms/dictionary/DictionaryConfig.h"
#include "house/HouseStartConfig.h"
#include "posting/PostingConfig.h"
#include "settings/SettingsConfig.h"
#include "shell/VelmoraBaseConfig.h"
#include "shenghuo/ShenghuoConfig.h"
#include "zp/ZPStartConfig.h"

namespace velmora {

void registerModules() {
  VelmoraBaseConfig().init();
  ChatStartConfig().init();
  SettingsConfig().init();
  DictionaryConfig().init();
  ZPStartConfig().init();
  PostingConfig().init();
  HouseStartConfig().init();
  BusinesspayStartConfig().init();
  CRMConfig().init();
  CarStartConfig().init();
  ShenghuoConfig().init();
}

}  // namespace velmora
