#pragma once

#include <QStringView>
#include <compare>
#include <cstdint>
#include <string_view>

namespace host {

/// The order in which people look texts up: signs and digits, Latin letters regardless of case, Chinese by its reading.
std::strong_ordering compare_readings(std::string_view utf8, std::string_view other);
std::strong_ordering compare_readings(QStringView text, QStringView other);

/// A number for the beginning of a text in UTF-8. Where two of them differ, the texts stand in their order.
std::uint64_t reading_head(std::string_view utf8);

}  // namespace host
