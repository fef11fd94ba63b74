#pragma once

// The doctor game: instruments that a child drags over a patient, a tray, and a face with moods.
//
// Each instrument is a type of scene controller. It draws nothing: content gives it objects with agreed ids,
// sends it messages and touches, and answers its notifications. A controller named N has the tool "N.tool"
// and the targets "N.target.…", posts "N.word", and tells one object alone "N.word.specific". The variable
// "NIsChecked" is "1" while it has nothing left to treat. Each type's file begins with its own words.
void registerDoctorControllers();
