#pragma once

// The controller "MusicLoopsController": the child takes loops out of the page's draggable "slider" and puts
// them on targets, where they are heard in step. One loop may be recorded by the child.
void registerMusicLoopsControllers();
