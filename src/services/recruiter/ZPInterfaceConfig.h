#pragma once

namespace velmora {

// The commands of the recruitment web server, which HireCalls sends.
namespace ZPInterfaceConfig {

// The recruiter's profile. The app only sends the first command.
inline constexpr char GET_USER_INFO_NEW[] = "getuserinfo2";
inline constexpr char GET_USER_INFO[] = "getuserinfo";

// The numbers of free résumés and of new applications, and taking the free résumés
inline constexpr char LOAD_STATISTICS[] = "loadstatistics";
inline constexpr char GET_RESUME_FREE[] = "getresumefree";

// Optimising jobs: refreshing them, or making them premium jobs
inline constexpr char OPTIMIZED_ITEMS[] = "optimizeditems";
inline constexpr char BATCH_DO_OPTIMIZED[] = "batchdooptimized";

// The cards about job seekers on the recruiter's message tab
inline constexpr char GET_MESSAGE_LIST_DATA[] = "messageresumelist";

// The résumé of somebody who has called
inline constexpr char GET_RESUME_BY_PHONE[] = "getresumebyphone";

// Publishing and editing a job
inline constexpr char MATCH_JOBTYPE_DATA[] = "matchjob";
inline constexpr char PUBLISH_JOBT_DATA[] = "publishjob";
inline constexpr char MODIFY_JOBT_DATA[] = "modifyjob";
inline constexpr char GET_JURISDICTION_DATA[] = "canpublishjob";
inline constexpr char GET_LASTED_INFO[] = "getlastedinfo";

// The choices in the job form
inline constexpr char GET_JOBTYPE_DATA[] = "getjobtype";
inline constexpr char GET_SALARY_DATA[] = "getsalarylevels";
inline constexpr char GET_WELFARE_DATA[] = "getwelfare";
inline constexpr char POST_EDU_LIST[] = "postedulist";
inline constexpr char POST_WORD_EXPER_LIST[] = "postwordexperlist";

// The job list
inline constexpr char GET_JOB_LIST[] = "getjoblist";
inline constexpr char JOB_SELECT_TYPE[] = "jobselecttype";
inline constexpr char DO_OPTIMIZED[] = "dooptimized";
inline constexpr char JOB_CLOSE[] = "close";
inline constexpr char CANCEL_PROMOTION[] = "cancelpromotion";
inline constexpr char POSITION_RECOVER[] = "positionrecover";
inline constexpr char UPDATE_APPLEY_TIME[] = "updateappleytime";

// Résumés
inline constexpr char RESUME_LIST[] = "resumelist";
inline constexpr char SEARCH_LIST[] = "searchlist";
inline constexpr char RESUME_READ[] = "resumeread";
inline constexpr char CAN_GET_PHONE[] = "cangetphone";
inline constexpr char PAY_INFO[] = "buyresumepackage";
inline constexpr char DOWNLOAD_CONFIRM_NEW[] = "downloadconfirm1";
inline constexpr char DOWNLOAD_RESUME[] = "downloadresume";
inline constexpr char DEL_RESUME[] = "delresume";

// The filters for résumés, and the popular jobs that the search screen suggests
inline constexpr char LOAD_GROUP[] = "loadgroup";
inline constexpr char DELIVER_POSITIONS[] = "deliverpositions";
inline constexpr char HOT_POSITION_LIST[] = "hotpositionlist";
inline constexpr char WORD_EXPER_LIST[] = "wordexperlist";
inline constexpr char TARGET_AREA[] = "targetarea";
inline constexpr char EDU_LIST[] = "edulist";
inline constexpr char AGE_LIST[] = "agelist";

// How many résumés the recruiter can still get, and how often their jobs were viewed and applied for yesterday
inline constexpr char GET_REMAINS[] = "getremains";
inline constexpr char YESTERDAY_DATA[] = "yesterdaydata";

// The server knows these commands, too, but the app does not send them
inline constexpr char PAYINFO[] = "PAYINFO";
inline constexpr char DOWNLOAD_CONFIRM[] = "downloadconfirm";
inline constexpr char ALL_CITIES[] = "allcities";
inline constexpr char GET_RESUME_NUMBER[] = "getresumenumber";

// Recommended job seekers
inline constexpr char GET_JOBSEEKERLIST[] = "getjobseekerlist";
inline constexpr char PUSH_JOBSEEKERLIST[] = "pushjobseekerlist";
inline constexpr char GET_SELECT_NUMBER_DATA[] = "getselectnumber";

// Publishing several jobs at once, inviting a job seeker to apply, and the company's profile
inline constexpr char BATCH_PUBLISH_JOB[] = "batchpublishjob";
inline constexpr char GET_COMPANYJOB_LIST[] = "getcompanyjoblist";
inline constexpr char PUSH_RESUME[] = "pushresume";
inline constexpr char GET_COMPANY_INFO[] = "getcompanyinfo";
inline constexpr char SET_COMINFO[] = "setcominfo";
inline constexpr char GET_COMPANY_INDUSTRY[] = "getcompanyindustry";
inline constexpr char GET_COMPANY_PROPERTY[] = "getnob";
inline constexpr char GET_COMPANY_SIZE[] = "getcompanysize";

// Not commands, but paths of the business web server, for WebCalls::post()
inline constexpr char GET_VELMORATEAM_MESSAGE[] = "/zhaopin/getteammsg";
inline constexpr char GET_PHONE_LIST[] = "/zhaopin/transimit/getphonenumber";
inline constexpr char GET_PHONE_MESSAGE[] = "/zhaopin/getchecktphonelist";

}  // namespace ZPInterfaceConfig

}  // namespace velmora
