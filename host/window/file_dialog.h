#pragma once

#include <QString>
#include <functional>

namespace host {

struct file_question {
    QString title;
    QString filter;  ///< "description,pattern,description,pattern"
    QString ending;  ///< for a name without one
};

/// The whole path of the file that the user has chosen; empty when there is none. A file that is there already is not
/// mentioned: that is the caller's question.
QString ask_open_file(const file_question& question);
QString ask_save_file(const file_question& question);
/// Answers both in place of the user.
void set_file_dialog(std::function<QString(const file_question&)> answer);

}  // namespace host
