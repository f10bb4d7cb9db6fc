/*
 * Turns the values of a job into lists of checks, one list for a new job and one for an edited
 * job. The rules are evaluated as soon as a list is built, so it describes the job at that moment
 * and must be built anew after a change. Within a check, the order of the rules decides which
 * objection is found first, so the test for an empty text comes before those for length and
 * characters.
 */
#include "zp/jobs/form/JobChecks.h"

#include <QtCore/QRegularExpression>

#include "zp/jobs/form/JobValues.h"

namespace velmora {
namespace {

// Without Unicode properties, \w covers ASCII letters, digits and the underscore; Chinese
// characters need the explicit range.
constexpr char JOB_NAME_SIGNS[] = R"([\w\x{4e00}-\x{9fa5}（）()+#]*)";
constexpr char LETTERS_AND_DIGITS[] = "[A-Za-z0-9]*";
constexpr char COMPANY_SIGNS[] = R"([\w\x{4e00}-\x{9fa5}]*)";
constexpr char CONTACT_SIGNS[] = R"([\w\s\x{3000}\x{4e00}-\x{9fa5}]*)";
// Leading zeros are accepted: "007" and "999" match, "0" and "1000" do not.
constexpr char HEAD_COUNTS[] = R"(0*[1-9]\d{0,2})";
// Patterns for landline and mobile numbers, and for two kinds of service numbers.
constexpr char PHONE_FORMS[] = R"((0\d{2,3})?-?[2-9]\d{6,7}(-\d{1,5})?)"
                               R"(|(\(\d{3}\))?1[34578]\d{9})"
                               R"(|[48]00\d{7}(-\d{1,6})?)"
                               R"(|95013\d{6,8})";

constexpr int SHORTEST_NAME = 2, LONGEST_JOB_NAME = 12, LONGEST_COMPANY = 30, LONGEST_CONTACT = 6;
constexpr int SHORTEST_ADDRESS = 8, LONGEST_ADDRESS = 50, LONGEST_DESCRIPTION = 2000;

// The pattern must match the whole text. anchoredPattern() also groups it, so that the anchors
// apply to every alternative in PHONE_FORMS.
bool isMadeOf(const QString& text, const char* pattern) {
  return QRegularExpression(QRegularExpression::anchoredPattern(QString(pattern))).match(text).hasMatch();
}

bool fitsLine(const QString& text, int longest) {
  // \V excludes line breaks, so even a short text fails if it has two lines.
  return text.size() <= longest && isMadeOf(text, R"(\V*)");
}

// The last rule needs a character besides ASCII letters and digits: "Java" fails, "C++" passes.
JobCheck checkNewJobName(const QString& name) {
  return {JobField::NAME,
          {{!name.isEmpty(), "忘记填写职位名称啦！"},
           {name.size() >= SHORTEST_NAME, "职位名称至少填写2个字哦"},
           {fitsLine(name, LONGEST_JOB_NAME), "职位名称最多填写12个字哦"},
           {isMadeOf(name, JOB_NAME_SIGNS), "职位名称只能输入汉字、字母或数字哦"},
           {!isMadeOf(name, LETTERS_AND_DIGITS), "职位名称不能全是数字和字母哦"}}};
}

// Applies the same limits as checkNewJobName(), but length and characters share one objection.
JobCheck checkJobName(const QString& name) {
  return {JobField::NAME,
          {{!name.isEmpty(), "忘记填写职位名称啦"},
           {name.size() >= SHORTEST_NAME && fitsLine(name, LONGEST_JOB_NAME) && isMadeOf(name, JOB_NAME_SIGNS),
            "2-12字，可以填写汉字、字母和（）+#"},
           {!isMadeOf(name, LETTERS_AND_DIGITS), "职位名称不能全是数字和字母"}}};
}

JobCheck checkJobNum(const QString& count) {
  return {
      JobField::HEAD_COUNT,
      {{!count.isEmpty(), "忘记填写招聘人数啦！"},
       {count == JobValues::SEVERAL || isMadeOf(count, HEAD_COUNTS), "招聘人数只能填写1-999的阿拉伯数字或“若干”哦"}}};
}

// The field is null because the address comes from a picker, so no input field has to exist for
// it.
JobCheck checkStationAdd(const QString& address, const char* forgotten) {
  return {nullptr,
          {{!address.isEmpty(), forgotten},
           {address.size() >= SHORTEST_ADDRESS, "工作地点至少填写8个字哦"},
           {fitsLine(address, LONGEST_ADDRESS), "工作地点最多填写50个字哦"}}};
}

JobCheck checkJobInfo(const QString& text) {
  // Line breaks do not count towards the limit: 2000 characters spread over 10 lines pass. An
  // empty description passes, too.
  return {
      JobField::INFO,
      {{text.size() - text.count('\n') <= LONGEST_DESCRIPTION, "职位简介不能超过2000字，不要填写电话/QQ等联系方式哦"}}};
}

JobCheck checkCompany(const QString& name) {
  return {JobField::COMPANY,
          {{!name.isEmpty(), "忘记填写公司名称啦！"},
           {name.size() >= SHORTEST_NAME, "公司名称至少填写2个字哦"},
           {fitsLine(name, LONGEST_COMPANY), "公司名称最多填写30个字哦"},
           {isMadeOf(name, COMPANY_SIGNS), "公司名称只能填写汉字、数字或字母哦"}}};
}

JobCheck checkContact(const QString& name, const char* forgotten) {
  return {JobField::CONTACT,
          {{!name.isEmpty(), forgotten},
           {name.size() >= SHORTEST_NAME && fitsLine(name, LONGEST_CONTACT), "联系人姓名应在2-6个字之间"},
           {isMadeOf(name, CONTACT_SIGNS), "联系人姓名只能填写汉字和字母哦！"}}};
}

JobCheck checkPhone(const QString& phone, const char* forgotten, const char* malformed) {
  return {JobField::PHONE, {{!phone.isEmpty(), forgotten}, {isContactPhone(phone), malformed}}};
}

}  // namespace

bool isContactPhone(const QString& phone) {
  return isMadeOf(phone, PHONE_FORMS);
}

// If namesCompany is false, an empty JobCheck takes the company's place. It has neither a field
// nor rules, so it cannot fail.
JobChecks checksOfNewJob(const ZPPublishJobVO& job, bool namesCompany) {
  return {
      checkNewJobName(job.jobname),
      {nullptr, {{!job.salid.isEmpty(), "忘记选择薪资水平啦"}}},
      {nullptr, {{JobValues::hasBusinessArea(job), "忘记选择工作地点或商圈啦"}}},
      checkStationAdd(job.address, "忘记填写工作地点啦！"),
      {nullptr, {{!job.jobtypeid.isEmpty(), "忘记选择职位类别啦"}}},
      checkJobInfo(job.jobcontent),
      namesCompany ? checkCompany(job.companyname) : JobCheck(),
      checkContact(job.contactperson, "忘记填写联系人啦！"),
      checkPhone(job.phone, "忘记填写联系电话啦！", "电话格式不对啦。请参照格式填写：010-8765****或138********"),
  };
}

// Salary, category and business area are not checked here, unlike for a new job.
JobChecks checksOfEditedJob(const ZPPublishJobVO& job) {
  return {
      checkJobName(job.jobname),
      checkJobNum(job.personnumber),
      checkStationAdd(job.address, "忘记选择工作地点啦"),
      checkJobInfo(job.jobcontent),
      checkContact(job.contactperson, "忘记填写联系人姓名啦"),
      checkPhone(job.phone, "忘记填写联系电话啦", "电话格式不对啦。请参考：87654321-001或138********"),
  };
}

}  // namespace velmora
