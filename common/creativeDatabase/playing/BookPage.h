#pragma once

#include "Values.h"

class QzScenes;

// A page as the book gives it. Two of the policies take one side from the window instead.
bool saysItsSize(const QzScenes& book);
stage::Size pageSize(const QzScenes& book);
