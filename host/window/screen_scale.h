#pragma once

namespace host {

/// Lets the program fill its screen. To be called before the toolkit starts, with the arguments that it will get.
void scale_to_screen(int argc, char** argv);

}  // namespace host
