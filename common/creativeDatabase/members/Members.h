#pragma once

// Everything that a record needs to declare its members.
#include "CBaseBool.h"
#include "CBaseEnum.h"
#include "CBaseNumber.h"
#include "CBaseQuad.h"
#include "CBaseString.h"
#include "CBaseStringList.h"
#include "CBaseXYPos.h"
#include "CStrMemberContainer.h"
#include "FileList.h"
#include "TextMembers.h"
