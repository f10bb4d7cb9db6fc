#include "zp/ZPStartConfig.h"
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {

void ZPStartConfig::declareResumes() {
  bean<ZPResumeFilterDatas>("zpResumeFilterDatas").with(&ZPResumeFilterDatas::userInfo, "userInfo");
}

}  // namespace velmora
