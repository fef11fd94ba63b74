#pragma once

class QzObject;

// What the action "duplicateObject" stamps on the open page: the first image of this object. Null: nothing.
void setObjectToDuplicate(QzObject* object);
