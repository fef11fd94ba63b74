#pragma once

class QzObject;

// For authors, in editing mode: an outlined object that is touched offers its other pictures in a row, as
// large as on the page. One that is picked takes the place of the present one.
bool isEdited(const QzObject& object);
void openEditingMenu(QzObject& object);  // instead of that of another object
