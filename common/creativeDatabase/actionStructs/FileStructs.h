#pragma once

#include "DataStructs.h"

// Data that are the names of files.

struct QzActionStructDataFile : ActionStruct<QzActionStructDataFile, QzActionStructData> {
    void AddResourcesToList(FileList& files) const override { files.add(data.getString()); }
};

// A picture, and the sound that goes with it.
struct QzActionStructSticker : ActionStruct<QzActionStructSticker, QzActionStructDataList> {
    void AddResourcesToList(FileList& files) const override { dataList.AddResourcesToList(files); }
};
