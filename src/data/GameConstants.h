#pragma once
#include "core/Values.h"
#include "engine/store/Files.h"

/// What the level, the buffs and the windows count with.
namespace GameConstants {

constexpr float BuffData_Amplify = 1000; ///< tables hold thousandths

constexpr int HitPerfectPlusScore = 512;
constexpr int HitPerfectScore = 256;
constexpr int HitGoodScore = 128;
constexpr int HitStarScore = 500;
constexpr int LongPress_Score = 5;
constexpr int Boss_Score = 10;
constexpr int Fever_Need_Perfect_Num = 30;

constexpr int totalReviveLifeNum = 3;
constexpr bool isNeedShowHpBar = true;
constexpr float Note_Hit_Immediately_Distance = 1.75f;
constexpr float Note_Perfect_Distance = 1.5f;

constexpr float Width = 1080; ///< of the screen that everything is measured on
constexpr float Height = 1920;
constexpr float UI_Fade_Time = 0.5f;
constexpr float Double_Click_Vibrate_WaitTime = 0.1f;

// shares of the card prizes, percent
constexpr int bluepercent = 50;
constexpr int purplepercent = 35;
constexpr int orangepercent = 15;

constexpr std::string_view ColorStyle = "#FFD54A";
constexpr std::string_view cameraDataName = "camera.json";
inline std::string dataDirPath() { return (Files::Saves() / "").string(); }

// buffs raise these while they last
inline Value<float> Fever_Time{10}; ///< seconds
inline Value<float> perfectAreaSizeRate{1};
inline Value<int> reviveLifeNum{3};
inline Value<float> CrosshairScale{1};
inline Value<float> AddGoldGetRate{1};
inline Value<float> AddScoreGetRate{1};

inline Value<float> Note_Hit_Immediately_Time{0.01f}; ///< seconds; every level sets it by its speed
inline Value<int64_t> Vibrate_Time_Weak{15};          ///< milliseconds
inline Value<int64_t> Vibrate_Time_Fierce{45};

// where the home screen was left
inline Value<int> currentTab{-1};
inline Value<float> contentPosition{0};

} // namespace GameConstants
