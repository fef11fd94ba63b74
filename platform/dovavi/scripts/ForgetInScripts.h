#pragma once

namespace WUX {

// Scripts may hold an object longer than it lives. The destructor of every face that they can hold calls
// this with its own `this`; what scripts still hold then answers nil. Engine thread only.
void forgetInScripts(void* face);

}  // namespace WUX
