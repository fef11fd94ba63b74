#pragma once

#include <set>
#include <string>
#include <vector>

#include "MaskStructs.h"

// The pictures that the designer makes of an item before a child paints on it, all in the documents folder.
class DesignerFiles {
public:
    explicit DesignerFiles(const QzActionStructOpenDesigner& request) : m_request(request) {}
    const QzActionStructOpenDesigner& request() const { return m_request; }

    // The full path under which a picture may be written, or "": never outside the documents, and never in
    // the place of a recording or a creation.
    static std::string writable(const std::string& name);
    static std::string variant(const std::string& image, const char* ending);  // in the place of ".png"
    static void copyFile(const std::string& from, const std::string& name);    // nothing for a missing source

    // What is made for this item from now on is kept, in a folder with this name.
    void createFoldersForImage(const std::string& name);
    std::string stickerBookFile(const std::string& id) const;

    // The layers of an item, one over the other; "" when one is missing.
    static std::string compose(const std::vector<std::string>& paths);
    std::string getMaskImagePathForImage(const std::string& image, float divisor) const;
    static std::string scaledMask(const std::string& mask, float scale);  // on a picture of the same size

    // Under the names that the request gives, for content that paints on objects of its own.
    void copyDesignerInputFiles(const std::string& image, const std::string& mask,
                                const std::string& firstLayer) const;
    void deleteTemporaryFiles() const;

private:
    std::string cached(const std::string& name) const;
    bool isDue(const std::string& file) const;
    void copyOverlayAndBack(const std::string& image) const;

    const QzActionStructOpenDesigner m_request;  // its page may go before the design is saved
    std::string m_cacheFolder;
    // For this request. What is there from earlier ones may show what the item looked like then.
    mutable std::set<std::string> m_made;
};
