#pragma once

#include <functional>
#include <initializer_list>

#include "host/window/container.h"

// Windows that keep their layout in proportion: the tag of each control holds its place and size as fractions of the
// window, "x/y/width/height"; of a line, its two ends.

using control_types = std::initializer_list<host::control_type>;

/// Writes the tags of the controls placed directly here, all but those of the types that are left alone.
void record_ratios(const host::container& on, int width, int height, control_types left_alone);

/// Splits the text of a tag; a part that is missing becomes null. An empty text changes nothing.
void split_ratios(const QString& text, QString& x, QString& y, QString& width, QString& height);

/// Puts the same controls back at their fractions of a new size. Some types keep their height, or their size. The tags
/// are split by a function of the window, which derived windows may override.
void apply_ratios(const host::container& on, int width, int height, control_types left_alone,
                  const std::function<decltype(split_ratios)>& split);
