#pragma once

/// The application: its first and its last step.
namespace kerv {

/// Reads the settings, connects to both databases and opens the sign-in window; everything else starts from there.
void open();
void close();

}  // namespace kerv
