#pragma once

namespace WUX {
class ScriptExecutionInterface;
}

namespace LuaSetup {

// Makes a new script state ready for content: runs the scripts of the app, then those that the player brings,
// and publishes the services that scripts use.
void setup(WUX::ScriptExecutionInterface& scripts);

}  // namespace LuaSetup
