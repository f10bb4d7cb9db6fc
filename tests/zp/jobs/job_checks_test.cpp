/*
 * Checks the rules for a job's fields, the conversion of descriptions to plain text and the limits
 * of a template's input field, without starting the app. For the rules, each case puts one value
 * into an otherwise valid job and compares the first objection of the form for a new job with that
 * of the form for an edited one. The two differ in wording and also in what they accept.
 */
#include <gtest/gtest.h>

#include "test_support/Support.h"
#include "ui/component/TextInput.h"
#include "zp/jobs/form/JobChecks.h"
#include "zp/jobs/form/JobValues.h"
#include "zp/jobs/templet/JobWidgets.h"

namespace velmora {
namespace {

// Goes through the checks and their rules in order and returns the text of the first rule that
// does not hold, or an empty string if the job passes.
QString firstObjection(const JobChecks& checks) {
  for (const JobCheck& check : checks)
    for (const auto& [holds, objection] : check.rules)
      if (!holds) return objection;
  return {};
}

TEST(JobRules, EachFormObjectsInItsOwnWords) {
  using Job = ZPPublishJobVO;
  // This job must pass both forms. Otherwise its own objection would come first and hide that of
  // the tested field.
  Job good;
  good.jobname = "服务员";
  good.salid = good.jobtypeid = good.personnumber = "1";
  good.displocalids = "2,1411,1571";
  good.displocalnames = "上海,浦东,陆家嘴";
  good.address = "陆家嘴环路58号";
  good.companyname = "好味道";
  good.contactperson = "赵建国";
  good.phone = "13900001002";

  // `whenNew` is the beginning of the message that the form for a new job shows; `whenEdited`, that of the form for an
  // edited job. If empty, the form accepts the value.
  const struct {
    // A pointer to a member lets one table cover all fields; the loop below writes through it.
    QString Job::*field;
    QStringList values;
    QString whenNew, whenEdited;
  } cases[] = {
      {&Job::jobname, {"厨师", "C#（后端）+(1)_", QString(12, u'厨')}, "", ""},
      {&Job::jobname, {""}, "忘记填写职位名称啦！", "忘记填写职位名称啦"},
      {&Job::jobname, {"厨"}, "职位名称至少", "2-12字"},
      {&Job::jobname, {QString(13, u'厨'), "厨师\n"}, "职位名称最多", "2-12字"},
      {&Job::jobname, {" 厨师", "配菜/打荷", "é厨"}, "职位名称只能", "2-12字"},
      {&Job::jobname, {"Qa1"}, "职位名称不能全是数字和字母哦", "职位名称不能全是"},
      {&Job::salid, {""}, "忘记选择薪资水平啦", ""},
      {&Job::jobtypeid, {""}, "忘记选择职位类别啦", ""},
      {&Job::personnumber, {"若干", "999"}, "", ""},
      {&Job::personnumber, {"0", "00", "1000", "12a", "１"}, "", "招聘人数只能"},
      {&Job::displocalnames, {"上海,浦东,"}, "", ""},
      {&Job::displocalids, {"3,3,3", ",,", ""}, "忘记选择工作地点或商圈啦", ""},
      {&Job::address, {QString(7, u'路')}, "工作地点至少", "工作地点至少"},
      {&Job::address, {QString(51, u'路')}, "工作地点最多", "工作地点最多"},
      {&Job::jobcontent, {QString(2000, u'字') + "\n\n"}, "", ""},
      {&Job::jobcontent, {QString(2001, u'字')}, "职位简介不能", "职位简介不能"},
      {&Job::companyname, {"好味道（上海）"}, "公司名称只能", ""},
      {&Job::contactperson, {"赵", "欧阳建国老先生"}, "联系人姓名应在", "联系人姓名应在"},
      {&Job::contactperson, {"赵总!"}, "联系人姓名只能", "联系人姓名只能"},
      {&Job::phone, {"87654321-001", "010-87654321", "(086)13800001002", "4001234567-12", "95013123456"}, "", ""},
      {&Job::phone,
       {"17654321", "1390000100", "400-1234567", "13900001002\n"},
       "电话格式不对啦。请参照",
       "电话格式不对啦。请参考"},
  };
  for (const auto& [field, values, whenNew, whenEdited] : cases)
    for (const QString& value : values) {
      // Starts from the valid job again, so that no bad value carries over to the next case.
      Job job = good;
      job.*field = value;
      // If no objection is expected, the whole text is compared. Cutting it to the length of the
      // empty expectation would give an empty string, and every unwanted objection would pass.
      const auto beginning = [](const QString& text, const QString& like) {
        return like.isEmpty() ? text : text.left(like.size());
      };
      EXPECT_EQ(beginning(firstObjection(checksOfNewJob(job, true)), whenNew), whenNew) << qPrintable(value);
      EXPECT_EQ(beginning(firstObjection(checksOfEditedJob(job)), whenEdited), whenEdited) << qPrintable(value);
    }
}

TEST(JobRules, ADescriptionKeepsItsLinesAndLosesItsMarkup) {
  // Tags go before entities are decoded, so "&lt;b&GT;" ends as a visible "<b>". Entities are
  // decoded once: "&amp;lt;" becomes "&lt;" and no further. Codes that are no character, such as 0
  // and the lone surrogate 55296, stay as written.
  const std::pair<const char*, const char*> cases[] = {{"一<BR>二<br/><br />三", "一\n二\n\n三"},
                                                       {"<p class=\"a\">一</p>\n<P>二</P>三", "一\n二\n三"},
                                                       {"<b>&lt;b&GT;</b>&nbsp;<pre>1<2</pre>", "<b> 1<2"},
                                                       {"R&amp;D &quot;甲&#39;&#x4E59;", "R&D \"甲'乙"},
                                                       {"&amp;lt; &#0; &#55296; &x; A&B", "&lt; &#0; &#55296; &x; A&B"}};
  for (const auto& [html, plain] : cases) EXPECT_EQ(JobValues::plainText(html), plain);
}

TEST(JobTemplate, SaysWhatMayBeTyped) {
  const auto part = jobWidgets().at("com.velmora.mobile.buss.zp.publish.components.PTextInput")();
  // Templates give all properties as text, so the widget has to turn "false" into a boolean
  // itself.
  part->setProperty("restrict", "0-9");
  part->setProperty("editable", "false");
  const TextRules& rules = std::dynamic_pointer_cast<TextInput>(part)->textField->rules();
  EXPECT_EQ(rules.restrict, "0-9");
  EXPECT_FALSE(rules.editable);
}

}  // namespace
}  // namespace velmora
