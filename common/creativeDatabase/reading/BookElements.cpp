// The elements of a book, its scenes and layers, and what they define.

#include <tinyxml.h>

#include "BookParts.h"
#include "CQZActionsInterfaces.h"
#include "CxmlTransformator.h"
#include "IBehaviorManager.h"
#include "IFunctionsManager.h"
#include "IPlatformDialogManager.h"
#include "QzExternalLayer.h"
#include "QzPlatformDialog.h"

using Interfaces = CQZActionsInterfaces;

bool CxmlTransformator::readMeta(const TiXmlElement& element, Parent) {
    if (!read(element, {m_meta, Part})) return false;
    m_meta.restoreVariables();
    return true;
}

bool CxmlTransformator::readMacro(const TiXmlElement& element, Parent) {
    const std::string fault = m_macros.createMacroFromXml(element);
    return fault.empty() || fail(fault, element);
}

// Reads the body of the macro as if it stood in place of the invocation, with the same parent. No
// body and no error means that there is nothing to read, which is a success.
bool CxmlTransformator::readMacroInvoke(const TiXmlElement& element, Parent parent) {
    std::string error;
    const TiXmlElement* body = m_macros.begin(element, error);
    if (!body) return error.empty() || fail(error, element);
    const bool done = read(*body, parent);
    // Also reached when reading has failed, so each begin that gave a body is matched by an end.
    m_macros.end();
    return done;
}

bool CxmlTransformator::readFunction(const TiXmlElement& element, Parent) {
    IFunctionsManager* functions = Interfaces::ms_pFunctionsManager;
    std::string error = "There is nothing that keeps functions";
    // The text is emptied only if there is a manager, so the message above survives exactly when
    // there is none.
    if (!functions || !functions->createFunctionFromXml(element, error = "")) return fail(error, element);
    // The clone is a copy of its own, so the list can hold it after the parsed document is gone.
    if (m_functions) m_functions->emplace_back(static_cast<TiXmlElement*>(element.Clone()));
    return true;
}

bool CxmlTransformator::readScenes(const TiXmlElement& element, Parent parent) {
    // The root may only stand at the outermost level, and not at all while a single given scene is
    // being read.
    if (m_depth > 0 || m_scene) return fail("Error : false level of indentation for qzScenes", element);
    if (!read(element, parent)) return false;
    parent.record.close();
    return true;
}

bool CxmlTransformator::readScene(const TiXmlElement& element, Parent parent) {
    QzScene& scene =
        m_scene ? *m_scene : static_cast<QzScenes&>(parent.record).add(std::make_unique<QzScene>());
    // Functions defined inside the scene are collected there. The former list is put back even
    // after a failure, or later functions would land in this scene.
    FunctionElements* outer = std::exchange(m_functions, &scene.m_functions);
    const bool done = read(element, {scene, Scene});
    m_functions = outer;
    if (done) scene.close();
    return done;
}

bool CxmlTransformator::readBookPart(const TiXmlElement& element, Parent parent) {
    const bool isDialog = element.ValueStr() == "qzPlatformDialog";
    // Skipping is a success, so reading goes on with the next element.
    if (isDialog && skipsPlatformDialogs) return true;
    auto& book = static_cast<QzScenes&>(parent.record);
    CStrMemberContainer& record = BookPart::find(element.ValueStr()).addTo(book);
    if (!read(element, parentOf(record))) return false;
    record.close();
    if (isDialog) {
        book.m_platformDialogs.back()->onLoadFinished();
        // The manager gets the dialog only once it is completely read and closed.
        if (Interfaces::ms_pPlatformDialogManager)
            Interfaces::ms_pPlatformDialogManager->addDialog(book.m_platformDialogs.back());
    }
    return true;
}

// The name of the element selects the class. An external game layer is chosen before the check for
// directly nested layers, which therefore does not apply to it.
bool CxmlTransformator::readLayer(const TiXmlElement& element, Parent parent) {
    const std::string& name = element.ValueStr();
    std::shared_ptr<QzLayer> layer;
    if (name == "qzExternalGameLayer")
        layer = std::make_shared<QzExternalGameLayer>();
    else if (element.FirstChildElement("qzLayer"))  // they stand in "qzLayers"
        return fail("Error : false level of indentation for " + name, element);
    else if (name == "qzDialogLayer")
        layer = std::make_shared<QzDialogLayer>();
    else
        layer = std::make_shared<QzLayer>();

    // The casts are unchecked, so the place must match the record: anything but Scene is taken for
    // a layer.
    Layers& layers = parent.place == Scene ? static_cast<QzScene&>(parent.record).m_layers
                                           : static_cast<QzLayer&>(parent.record).m_subLayers;
    // The layer joins its parent before its content is read, and it stays there if reading fails.
    layers.push_back(layer);
    if (!read(element, {*layer, Layer})) return false;
    layer->close();
    return true;
}

bool CxmlTransformator::readBehavior(const TiXmlElement& element, Parent parent) {
    auto behavior = std::make_unique<QzBehavior>();
    // Read before it is attached, so a faulty behavior leaves nothing in the target.
    if (!read(element, {*behavior, Part})) return false;
    // A parent that cannot have behaviors makes this cast throw std::bad_cast.
    auto& target = dynamic_cast<BehaviorTarget&>(parent.record);
    // The target keeps the description, and the manager gets a plain pointer to it.
    const QzBehavior* description = target.m_behaviors.emplace_back(std::move(behavior)).get();
    IBehaviorManager* behaviors = Interfaces::ms_pBehaviorManager;
    if (behaviors && parent.place == Layer)
        behaviors->addLayerBehavior(&static_cast<QzLayer&>(parent.record), description);
    else if (behaviors)
        behaviors->addBehavior(&target, description);
    return true;
}
