/*
 * Shows a time of day as three hands on a clock face and ties them to the box where the time is
 * typed. The end of each hand is worked out from seconds as a point on an ellipse, rounded, and
 * set on its line. Edits in the box call the timer event, which only moves the hands; the button
 * and the pop-up menu go through of_setnow, which fills the box as well.
 */
#include "zu_base/datetime/u_analog_clock.h"

#include <cmath>
#include <numbers>

#include "host/value/text.h"

static constexpr int middle_x = 224, middle_y = 178;

/// The end of a hand that makes a turn in so many seconds, not yet in whole units.
static QPointF end_of_hand(int seconds, float turn, int radius_x, int radius_y) {
    // In single precision, which puts the end of a hand that points down one unit further left.
    const auto angle = static_cast<float>(static_cast<float>(2 * seconds) / turn * std::numbers::pi);
    // The angle runs clockwise from twelve; y grows downwards, so the cosine is subtracted. At
    // 03:00 the hour hand has done 10800 of 43200 seconds, a quarter turn, and ends at 399, 178.
    return {middle_x + std::sin(static_cast<double>(angle)) * radius_x,
            middle_y - std::cos(static_cast<double>(angle)) * radius_y};
}

static void point(host::line& hand, double x, double y) {
    hand.set_ends(middle_x, middle_y, static_cast<int>(x), static_cast<int>(y));
}

u_analog_clock::numeral::numeral(u_analog_clock& on, const char* text, int x, int y)
    : static_text{on,
                  {.x = x,
                   .y = y,
                   .width = 55,
                   .height = 48,
                   .text = text,
                   .enabled = false,
                   .textsize = 6,
                   .backcolor = host::transparent}} {}

u_analog_clock::u_analog_clock(host::container& parent, const host::design& placed)
    : user_object{
          parent,
          host::design{.width = 457, .height = 472, .backcolor = host::button_face, .border = true}.with(placed)} {
    timer.extend([this](QTime lt_time) {
        const int seconds = QTime{0, 0}.secsTo(lt_time);
        const auto second = end_of_hand(lt_time.second(), 60, 250, 220);
        // Taken within the hour but in seconds, so the hand creeps on between two minutes.
        const auto minute = end_of_hand(seconds % 3600, 3600, 240, 210);
        const auto hour = end_of_hand(seconds, 3600 * 12, 175, 155);
        point(ln_seconds, second.x(), second.y());
        // Floored before the cast in point, because this hand reaches left of 0 (224 - 240 = -16),
        // where the cast alone would round towards zero.
        point(ln_minutes, std::floor(minute.x()), std::floor(minute.y()));
        point(ln_hours, std::floor(hour.x()), std::floor(hour.y()));
    });
    cb_tonw.clicked.extend([this] { of_setnow(); });
    em_time.ue_editchange.extend([this] { timer(host::time(em_time.text())); });
    // Keeps Qt from opening a context menu of its own, so that the right button reaches the
    // handler below.
    em_time.widget()->setContextMenuPolicy(Qt::PreventContextMenu);
    em_time.rbuttondown.extend([this](unsigned long, int x, int y) {
        mu_clock m_pop{*this};
        host::pop_menu(m_pop.m_gomenu, em_time, x, y);
        return 1;
    });
}

void u_analog_clock::of_setnow() {
    em_time.set_text(host::value{host::now().time()}.to_text());
    timer(host::now().time());
}

mu_clock::mu_clock(u_analog_clock& served) : luo_dtpicker{served} {
    m_gotonow.clicked.extend([this] { luo_dtpicker->of_setnow(); });
}
