#pragma once

#include <optional>

#include "ActionInfo.h"
#include "DesignerFiles.h"
#include "FeatureState.h"
#include "QzScenes.h"

// Lets a child paint over an item of a dress-up game, and makes the result one more picture of that item.
// Content has two ways:
//
// - "openDesigner" shows the board of the book's "paintDesigner" object. The design is saved as
//   "DesignerItem_MODEL_CATEGORY_ID.png" and goes in front of the item's pictures.
// - "prepareDesigner" only provides files, for a page that paints on objects of its own. "saveDesign"
//   then saves one of these as "NAME_Designed.png", which shows wherever "NAME.png" would.
//
// An item may consist of several objects, each with a layer of its picture.
class CDesignItActionMgr : public WUX::FeatureState {
public:
    static CDesignItActionMgr& instance() { return WUX::bookState<CDesignItActionMgr>(); }

    void openDesigner(const QzActionStructOpenDesigner& request, const ActionInfo& info);
    void saveDesign();
    void erase() const;
    static void unloadDesigner();

    void prepareDesigner(const QzActionStructOpenDesigner& request, const ActionInfo& info);
    void saveDesignMultiple(const std::string& canvasId);
    void eraseDesignMultiple(const std::string& canvasId);

    void moveDesignerToScene() const;

private:
    struct Item {
        std::string image;  // all its layers; "" when there is none to design
        size_t entry = 0;   // of the request's groups of objects
        stage::Point place;
        float scale = 1;
        bool isOriginal = false;
    };
    struct Layer {
        stage::Weak<QzObject> object;
        std::string image;
    };

    const QzActionStructOpenDesigner& request() const { return m_files->request(); }
    bool begin(const QzActionStructOpenDesigner& request, const ActionInfo& info);
    std::vector<QzObject*> objectsOf(size_t entry) const;
    std::optional<float> attribute(size_t entry, const char* name) const;
    size_t findDesignerCategoryIndex() const;
    int findDesignerItemIndex(const QzObject& object) const;
    Item prepareDesignerImageFile(QzObject* touched, bool withoutDesigns);
    void showBoard(QzScenes& book, const std::string& image, const std::string& mask) const;
    std::vector<std::pair<class QzStickerBook*, std::string>> stickerBooks() const;  // each with its file
    const QzObject* findCanvas(const std::string& id, const std::string& action) const;

    std::optional<DesignerFiles> m_files;          // of the last request
    stage::Weak<QzScene> m_scene, m_pDesignScene;  // where the child paints, and where the item lives
    std::vector<Layer> m_designImages;
    std::string m_lastOrigImageName;  // of the open item, unless that is a design itself
    std::string m_designMaskPath;
    float m_fItemScale = 1;  // on the board
    int m_currentItemIndex = -1;
};
