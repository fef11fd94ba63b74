#pragma once

#include <set>

#include "DataStructs.h"

// Data that are the names of files.

struct QzActionStructPicture : ActionStruct<QzActionStructPicture, QzActionStructData> {
    void AddResourcesToList(FileList& files) const override { files.add(data.getString()); }
};

struct QzActionStructSheet : ActionStruct<QzActionStructSheet, QzActionStructData> {
    void AddResourcesToList(FileList& files) const override { addSheet(data.getString(), files); }

    static void addSheet(const std::string& name, FileList& files);  // and the picture that it divides
    static std::set<std::string> framesOf(const std::string& name);  // none while that picture is missing
};

// A picture, and the sound that goes with it.
struct QzActionStructSticker : ActionStruct<QzActionStructSticker, QzActionStructDataList> {
    void AddResourcesToList(FileList& files) const override { dataList.AddResourcesToList(files); }
};
