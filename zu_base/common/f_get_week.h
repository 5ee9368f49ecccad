#pragma once

#include <QString>

/// 星期日 for 1 to 星期六 for 7; nothing for any other day.
inline QString f_get_week(int ai_week) {
    return ai_week >= 1 && ai_week <= 7 ? "星期" + QString{"日一二三四五六"}.mid(ai_week - 1, 1) : QString{};
}
