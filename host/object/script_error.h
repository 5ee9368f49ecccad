#pragma once

#include <QString>
#include <stdexcept>

namespace host {

/// Ends the running script and its callers up to the event dispatch, which reports it and goes on. Nothing is undone.
class script_error : public std::runtime_error {
public:
    enum code {
        division_by_zero = 20501,
        null_object = 20502,
        array_index = 20503,
        overflow = 20525,
        failed_call = 25015
    };

    script_error(code number, const QString& text) : std::runtime_error{text.toStdString()}, number_{number} {}
    code number() const { return number_; }

private:
    code number_;
};

}  // namespace host
