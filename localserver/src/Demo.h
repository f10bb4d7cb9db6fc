#pragma once

#include "localserver/Ids.h"

namespace localserver::demo {

// Ids of the people in files/people.json: first the merchants, then the customers.
inline constexpr Id BROKER = ids::MERCHANTS[0], RECRUITER = ids::MERCHANTS[1], DEALER = ids::MERCHANTS[2],
                    SHOP = ids::MERCHANTS[3], OTHER = ids::MERCHANTS[4], NEW_RECRUITER = ids::MERCHANTS[5];

inline constexpr Id LIN = ids::CUSTOMERS[0], WANG = ids::CUSTOMERS[1], ZHANG_QING = ids::CUSTOMERS[2],
                    LI_LEI = ids::CUSTOMERS[3], CHUN = ids::CUSTOMERS[4], HE_MAMA = ids::CUSTOMERS[5],
                    LIU_HAITAO = ids::CUSTOMERS[6], ZHAO_MIN = ids::CUSTOMERS[7], SUN_HAORAN = ids::CUSTOMERS[8],
                    ZHOU_YUXIN = ids::CUSTOMERS[9], WU_JIANJUN = ids::CUSTOMERS[10], ZHENG_XIAOYAN = ids::CUSTOMERS[11],
                    FENG_LEI = ids::CUSTOMERS[12], HE_JING = ids::CUSTOMERS[13], GAO_XIANG = ids::CUSTOMERS[14],
                    MA_WENBO = ids::CUSTOMERS[15], CAO_YING = ids::CUSTOMERS[16], CHEN_XIAOMEI = ids::CUSTOMERS[17],
                    ZHANG_WEIQIANG = ids::CUSTOMERS[18], LIN_FANG = ids::CUSTOMERS[19],
                    HUANG_ZIHAO = ids::CUSTOMERS[20], LIANG_GUODONG = ids::CUSTOMERS[21],
                    HE_JIAJUN = ids::CUSTOMERS[22], XIE_WANTING = ids::CUSTOMERS[23],
                    DENG_ZHIMING = ids::CUSTOMERS[24], LUO = ids::CUSTOMERS[25], XU_JIAHUI = ids::CUSTOMERS[26],
                    TANG = ids::CUSTOMERS[27], PENG_YU = ids::CUSTOMERS[28], SHEN_AYI = ids::CUSTOMERS[29],
                    QIAN_CHENG = ids::CUSTOMERS[30], SU_TING = ids::CUSTOMERS[31], JIANG_DAWEI = ids::CUSTOMERS[32];

// The broker's first posts, also from files/people.json.
inline constexpr Id TWO_ROOMS_TO_LET = ids::POSTS[100], STUDIO_TO_LET = ids::POSTS[101], SHARED_ROOM = ids::POSTS[102],
                    THREE_ROOMS_FOR_SALE = ids::POSTS[103], TWO_ROOMS_FOR_SALE = ids::POSTS[104];
// The recruiter's jobs.
inline constexpr Id WAITERS_JOB = ids::JOBS[200], CHEFS_JOB = ids::JOBS[201], RECEPTIONISTS_JOB = ids::JOBS[202];
// The car dealer's posts.
inline constexpr Id HATCHBACK = ids::POSTS[300], MINIVAN = ids::POSTS[301];
// The furniture dealer's post.
inline constexpr Id DESK = ids::POSTS[500];

// Ids of the further posts and jobs that each trade's services create.
inline constexpr IdRange PORTFOLIO{ids::POSTS[10'000], ids::POSTS[19'999]},  // the broker's posts
    SHOWROOM{ids::POSTS[30'000], ids::POSTS[39'999]},                       // the car dealer's posts
    SHOP_POSTS{ids::POSTS[40'000], ids::POSTS[49'999]}, FURNITURE{ids::POSTS[50'000], ids::POSTS[59'999]},
    FURTHER_JOBS{ids::JOBS[250], ids::JOBS[299]};

}  // namespace localserver::demo
