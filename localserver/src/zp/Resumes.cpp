/*
 * Makes up a fixed number of résumés in the constructor and keeps one list per recruiter of those
 * received or downloaded. The first call of filedBy() fills a recruiter's list; file(), filed(),
 * remove() and isKnown() go through it, so their order of calls does not matter. New entries are
 * added by file(), which also notes the résumé in known_. That note outlives a removal, and
 * apply() uses it to pick only job seekers who are new to the recruiter. Entries point into
 * resumes_, so the vector must not grow or be reordered after the constructor.
 */
#include "localserver/zp/Resumes.h"

#include <QtCore/QRandomGenerator>

#include "localserver/Demo.h"
#include "localserver/zp/Companies.h"
#include "user/Profile.pb.h"

namespace localserver {

// Résumés store indexes into these lists, so moving an option changes what the numbers mean.
// ageBand() and the caps in madeUpResume() rely on the order too.
const QStringList Resumes::AGES{"不限", "16-20岁", "21-30岁", "31-40岁", "41-50岁", "50岁以上"};
const QStringList Resumes::EXPERIENCES{"不限", "无经验", "1年以下", "1-3年", "3-5年", "5-10年", "10年以上"};
const QStringList Resumes::EDUCATIONS{"不限", "高中以下", "高中", "中专/技校", "大专", "本科", "硕士"};
const QStringList Resumes::GROUPS{"不限", "待联系", "已约面试", "储备人才", "不合适"};

namespace {

// A recruiter with posts starts with turns 0 to 64 as applications and 65 to 126 as downloads; the
// other turns are still unknown to him.
constexpr int SEEKER_COUNT = 400, FIRST_RECEIVED = 65, FIRST_DOWNLOADED = 62, MOST_DISTRICTS = 8;
constexpr int RESUME_HOUR = 3600;

// Customers of the demo who also look for a job. At the start, a recruiter's newest applications come from them.
struct KnownSeeker {
  quint64 uid;
  const char* name;
  bool male;
};
constexpr KnownSeeker KNOWN_SEEKERS[] = {{demo::CHEN_XIAOMEI, "陈小梅", false},
                                         {demo::ZHANG_WEIQIANG, "张伟强", true},
                                         {demo::LIN_FANG, "林芳", false},
                                         {demo::LI_LEI, "李磊", true},
                                         {demo::HUANG_ZIHAO, "黄子豪", true}};

// Returns the index in the list of all résumés for the one that is made up as number `turn`. Recruiters who have posts
// start with the résumés of the lowest numbers. The stride spreads these over the list, so that a search finds mostly
// résumés that the recruiter does not have yet.
constexpr int SEEKER_STRIDE = 37;
// The stride and SEEKER_COUNT must have no common divisor. Only then do the 400 turns fill 400
// different places: turn 0 goes to 9, and turn 11 to 416 % 400 = 16.
int seekerPlace(int turn) {
  return (turn * SEEKER_STRIDE + 9) % SEEKER_COUNT;
}

// The draws from `dice` continue from one résumé to the next, so an added or removed draw changes
// the résumés of later turns as well.
Resume madeUpResume(int turn, QRandomGenerator& dice) {
  static const QString SURNAMES = "王刘杨吴徐孙朱胡郭何高罗郑梁宋唐韩冯董程曹袁邓";
  static const QStringList MEN{"建华", "志强", "浩", "俊杰", "海波", "鹏", "文斌", "明辉", "晓东", "凯", "永康"};
  static const QStringList WOMEN{"丽娟", "婷婷", "雪", "秀英", "佳怡", "敏", "春燕", "慧", "梦琪", "玉兰", "倩"};
  static const QStringList JOBS{"服务员", "厨师长", "行政前台", "收银员", "店长",
                                "传菜员", "面点师", "送餐员",   "洗碗工", "人事专员"};
  static const QStringList EVALUATIONS{
      "踏实肯干，能适应倒班，随时可以到岗。", "性格开朗，普通话标准，有健康证。", "",
      "在连锁餐饮门店做过三年，熟悉前厅和后厨的配合，带过六个人的小组，希望找一份离家近、能长期发展的工作。"};
  const auto choiceOf = [&](const QStringList& choices) { return dice.bounded(1, int(choices.size())); };

  Resume resume;
  resume.id = qint64(ids::RESUMES[quint64(turn)]);
  resume.uid = ids::SEEKERS[quint64(turn)];
  resume.male = turn % 2;
  // MEN and WOMEN must have the same length, because the size of MEN limits the index for both.
  resume.name = SURNAMES[turn % SURNAMES.size()] + (resume.male ? MEN : WOMEN)[turn % MEN.size()];
  // Each turn gives another number, so findByPhone() can match one résumé at most.
  resume.phone = QString::number(13'916'200'000 + turn * 173);
  // The lower of two draws makes young job seekers more frequent. The range is 18 to 55.
  resume.age = 18 + std::min(dice.bounded(38), dice.bounded(38));
  resume.district = dice.bounded(1, MOST_DISTRICTS + 1);
  // The caps keep the young from having too much behind them: at 18, education is at most 2 (高中)
  // and experience at most 1 (无经验).
  resume.education = std::min(choiceOf(Resumes::EDUCATIONS), resume.age - 16);
  resume.experience = std::min(choiceOf(Resumes::EXPERIENCES), (resume.age - 16) / 2);
  resume.wantedJob = JOBS[turn < FIRST_RECEIVED ? turn % 3 : dice.bounded(int(JOBS.size()))];
  resume.currentJob = resume.experience > 1 ? resume.wantedJob : QString();
  // Without the three years, the divisor is 3 instead of 4, which leaves out the last text: turn 7
  // then gets text 1 instead of text 3.
  const bool hasThreeYears = resume.experience >= Resumes::EXPERIENCES.indexOf("3-5年");
  // The last text claims three years of experience, so only job seekers who have them may get it.
  resume.evaluation = EVALUATIONS[turn % (EVALUATIONS.size() - !hasThreeYears)];
  resume.closed = turn == 5 || turn == 41;
  // Away job seekers are taken only from turns that no recruiter starts with. Halving the turn
  // first picks a woman and a man together, such as turns 132 and 133.
  resume.isAway = turn >= FIRST_RECEIVED + FIRST_DOWNLOADED && turn / 2 % 3 == 0;
  if (turn < std::ssize(KNOWN_SEEKERS)) {
    resume.uid = KNOWN_SEEKERS[turn].uid;
    resume.name = KNOWN_SEEKERS[turn].name;
    resume.male = KNOWN_SEEKERS[turn].male;
  }
  return resume;
}

}  // namespace

// Bands end at the full ten: 30 gives 29 / 10 = 2 (21-30岁), and 31 gives 3. The clamp puts ages
// above 60 in the last band and never returns 0, which means any age.
int Resume::ageBand() const {
  return std::clamp((age - 1) / 10, 1, int(Resumes::AGES.size()) - 1);
}

Resumes::Resumes(World& world) : world_(world), jobs_(world.get<Jobs>()), resumes_(SEEKER_COUNT) {
  // The constant seed gives the same résumés at each start of the server.
  QRandomGenerator dice(SEEKER_COUNT);
  const QDateTime now = World::now();
  for (int turn = 0; turn < SEEKER_COUNT; ++turn) {
    const int place = seekerPlace(turn);
    resumes_[place] = madeUpResume(turn, dice);
    // The time falls by two hours per place, from 2 hours ago at place 0 to 800 at place 399. This
    // gives all() its order, the latest update first.
    resumes_[place].updated = now.addSecs(-(place + 1) * 2 * RESUME_HOUR);
  }
}

const Resume* Resumes::find(qint64 id) const {
  const auto found = std::ranges::find(resumes_, id, &Resume::id);
  return found == resumes_.end() ? nullptr : &*found;
}

const Resume* Resumes::findByPhone(const QString& phone) const {
  const auto found = std::ranges::find(resumes_, phone, &Resume::phone);
  return found == resumes_.end() ? nullptr : &*found;
}

QList<FiledResume>& Resumes::filedBy(const Person& recruiter) {
  // The list must exist before it is filled: file() calls filedBy() again, and that inner call has
  // to find the entry and return at once instead of filling it without end.
  const auto [found, isNew] = filed_.try_emplace(recruiter.uid);
  QList<FiledResume>& lists = found->second;
  if (!isNew || recruiter.recruiter.isEmpty()) return lists;

  introduceSeekers();
  if (recruiter.posts.isEmpty()) return lists;
  const QDateTime now = World::now();
  // Runs from the oldest entry to the newest, since file() puts each one in front. Turn 126 lies
  // 883 hours back, turn 0 one hour.
  for (int turn = FIRST_RECEIVED + FIRST_DOWNLOADED - 1; turn >= 0; --turn) {
    const bool applied = turn < FIRST_RECEIVED;
    FiledResume& one =
        file(recruiter, resumes_[seekerPlace(turn)], applied ? FiledResume::RECEIVED : FiledResume::DOWNLOADED,
             now.addSecs(-(turn * 7 + 1) * RESUME_HOUR));
    const Post& post = recruiter.posts[turn % recruiter.posts.size()];
    if (applied) one.job = {.id = post.id, .title = post.text};
    one.read = turn > 2;
    one.free = !applied && turn % 4 == 3;
    // Even turns stay in group 0, odd ones get 1 to 3: turn 5 gives 1 + 2 = 3 (储备人才).
    one.group = turn % 2 ? 1 + turn % 3 : 0;
  }
  return lists;
}

FiledResume* Resumes::filed(const Person& recruiter, qint64 resumeId) {
  for (FiledResume& one : filedBy(recruiter))
    if (one.resume->id == resumeId) return &one;
  return nullptr;
}

std::optional<FiledResume> Resumes::apply(const Person& recruiter) {
  const QList<Job> jobs = jobs_.openOf(recruiter);
  if (jobs.isEmpty()) return std::nullopt;
  // Counts the recruiter's entries for each open job. Among equal counts, the first job wins.
  const Job job = std::ranges::min(jobs, {}, [&](const Job& open) {
    return std::ranges::count(filedBy(recruiter), open.id, [](const FiledResume& one) { return one.job.id; });
  });
  // Goes backwards, so the résumé whose update is the longest ago applies first. Résumés that the
  // recruiter has deleted still count as known and do not come back.
  for (auto resume = resumes_.rbegin(); resume != resumes_.rend(); ++resume) {
    if (!resume->isNear() || isKnown(recruiter, resume->id)) continue;
    FiledResume& one = file(recruiter, *resume, FiledResume::RECEIVED, World::now());
    one.job = job;
    ++jobs_.find(recruiter, job.id)->allViews;
    return one;
  }
  return std::nullopt;
}

// An earlier download of the résumé is replaced, so it is in that list once, with the new time. An
// entry among the received ones stays. The district comes from the recruiter's last search, or
// else from his company's city.
FiledResume Resumes::download(const Person& recruiter, const Resume& resume, bool free) {
  remove(recruiter, resume.id, FiledResume::DOWNLOADED);
  FiledResume& one = file(recruiter, resume, FiledResume::DOWNLOADED, World::now());
  one.free = free;
  one.district = foundIn_.value({recruiter.uid, resume.id}, one.district);
  return one;
}

// Leaves known_ alone, so the recruiter still counts as knowing the phone number.
bool Resumes::remove(const Person& recruiter, qint64 resumeId, int list) {
  return filedBy(recruiter).removeIf(
      [&](const FiledResume& one) { return one.resume->id == resumeId && one.list == list; });
}

// With five districts, district 7 becomes 7 % 5 = 2. The check for an empty list also prevents a
// division by zero.
QString Resumes::districtOf(const Person& recruiter, const Resume& resume) const {
  const QList<Locality> districts = world_.get<Places>().partsOf(world_.get<Companies>().cityOf(recruiter));
  return districts.isEmpty() ? QString() : districts[resume.district % districts.size()].name;
}

QJsonObject Resumes::row(const Person& recruiter, const Resume& resume) const {
  return row(resume, districtOf(recruiter, resume));
}

QJsonObject Resumes::row(const Resume& resume, const QString& district) const {
  return {{"resumeid", resume.id},
          {"ruserid", qint64(resume.uid)},
          {"name", resume.name},
          {"sex", resume.male ? 1 : 2},
          {"age", resume.age},
          {"business", district},
          {"educational", EDUCATIONS[resume.education]},
          {"experience", EXPERIENCES[resume.experience]},
          {"currentposition", resume.currentJob},
          {"applyposition", resume.wantedJob},
          {"evaluation", resume.evaluation},
          {"updatedate", dateOf(resume.updated)},
          {"url", world_.webAddress() + PAGE_PATH + "?rid=" + QString::number(resume.id)},
          {"phone", ""},
          {"isfree", false},
          {"isdel", resume.closed},
          {"type", 0}};
}

// Starts from the row without contact data and overwrites fields: the phone number is filled in,
// and both dates become the time of the entry. For an application, the job applied for replaces
// the wanted one.
QJsonObject Resumes::row(const FiledResume& filed) const {
  QJsonObject fields = row(*filed.resume, filed.district);
  fields["id"] = filed.id;
  fields["type"] = filed.list;
  fields["phone"] = filed.resume->phone;
  const QString date = dateOf(filed.time);
  fields["senddate"] = date;
  fields["updatedate"] = date;
  fields["isread"] = filed.read;
  fields["isfree"] = filed.free;
  if (filed.list == FiledResume::RECEIVED) fields["applyposition"] = filed.job.work();
  return fields;
}

// Adds the résumé to a list. Each entry gets a different time, because the message stream is sorted by it.
FiledResume& Resumes::file(const Person& recruiter, const Resume& resume, FiledResume::List list,
                           const QDateTime& time) {
  QList<FiledResume>& lists = filedBy(recruiter);
  // `resume` must be an element of resumes_, not a copy, since the entry keeps its address. The
  // returned reference holds only until the list changes again.
  known_.emplace(recruiter.uid, resume.id);
  // If the clock has not moved on since the newest entry, the new one is dated one millisecond
  // after it.
  const QDateTime at = lists.isEmpty() ? time : std::max(time, lists.first().time.addMSecs(1));
  lists.prepend(
      {.id = ++lastDelivery_, .resume = &resume, .list = list, .time = at, .district = districtOf(recruiter, resume)});
  return lists.first();
}

// Can be called repeatedly: people who exist already are skipped, so the demo's own customers keep
// their profiles. The last six digits of the phone number differ between résumés, and so do the
// user names made from them.
void Resumes::introduceSeekers() {
  namespace user = velmora::proto::user;
  People& people = world_.get<People>();
  for (const Resume& resume : resumes_) {
    if (people.find(resume.uid)) continue;
    Person seeker;
    seeker.uid = resume.uid;
    seeker.profile = {{user::USER_FILED_USER_NAME, "qz" + resume.phone.right(6)},
                      {user::USER_FIELD_NICK_NAME, resume.name},
                      {user::USER_FIELD_MOBILE_STATUS, "1"}};
    people.add(seeker);
  }
}

}  // namespace localserver
