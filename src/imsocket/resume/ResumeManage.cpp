/*
 * Sets up the "resume" service with its command and a message descriptor.
 */
#include "imsocket/resume/IResume.h"
#include "resume/Resume.pb.h"

namespace velmora {

ResumeManage::ResumeManage() : IResume(CMD, {proto::resume::CResumeGetConditionReq::descriptor()}) {}

}  // namespace velmora
