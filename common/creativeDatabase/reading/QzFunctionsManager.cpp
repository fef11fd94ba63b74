/*
 * Reads functions, which are groups of actions with parameters, from XML and plays them on
 * objects. A definition is checked, then stored as a small document that serves as a template. A
 * call finds it by name, here or in the manager behind this one, and brings its values into the
 * order of the parameters. The run then copies the template, puts the values in, reads an action
 * group from the result and hands that to the executor.
 */
#include "QzFunctionsManager.h"

#include <tinyxml.h>

#include <algorithm>

#include "BreadCrumbs.h"
#include "CQZActionsInterfaces.h"
#include "CxmlTransformator.h"
#include "INotificationExecutor.h"
#include "InstantActions.h"
#include "ValueBags.h"
#include "qzLog.h"

namespace {

// Empty when the function can be used. The checks go in order, so past them the body has exactly
// one child, the group that createFunctionFromXml clones without testing again.
std::string faultOf(const TiXmlElement& element, Definition& function) {
    if (std::string fault = function.read(element); !fault.empty()) return fault;
    const TiXmlNode* group = function.body->FirstChild();
    if (!group) return "The body is empty";
    if (group->NextSibling()) return "Function body can have only one child";
    if (!group->ToElement() || group->ValueStr() != "qzActionsGroup")
        return "Function Body can contain only qzActionsGroup element";
    return "";
}

// A text counts as a parameter only as a whole.
void inject(TiXmlNode& node, const std::vector<std::string>& parameters,
            const std::vector<std::string>& values) {
    // Values are matched by index, so both lists must have the same length and order; the two
    // runFunction methods see to that before they call run.
    const auto valueOf = [&](const std::string& text) -> const std::string* {
        const auto found = std::find(parameters.begin(), parameters.end(), text);
        return found == parameters.end() ? nullptr : &values[size_t(found - parameters.begin())];
    };
    // Element names and text nodes are replaced as well as attribute values. With "$size" given as
    // 40, the attribute "$size" becomes 40, while "$size px" stays as it is.
    if (const std::string* value = valueOf(node.ValueStr())) node.SetValue(*value);
    if (TiXmlElement* element = node.ToElement())
        for (TiXmlAttribute* attribute = element->FirstAttribute(); attribute; attribute = attribute->Next())
            if (const std::string* value = valueOf(attribute->ValueStr())) attribute->SetValue(*value);
    for (TiXmlNode* child = node.FirstChild(); child; child = child->NextSibling())
        inject(*child, parameters, values);
}

}  // namespace

QzFunctionsManager::QzFunctionsManager(const QzFunctionsManager* book) : m_book(book) {}
QzFunctionsManager::~QzFunctionsManager() = default;

void QzFunctionsManager::clearManager() { m_functions.clear(); }

bool QzFunctionsManager::createFunctionFromXml(const TiXmlElement& element, std::string& error) {
    Definition function;
    if (const std::string fault = faultOf(element, function); !fault.empty()) {
        error = "Error: The qzFunction " + function.name + " init failed with error :" + fault;
        return false;
    }
    // The first definition of a name stays. A second one is refused before anything of the stored
    // entry is changed.
    const auto [entry, isNew] = m_functions.try_emplace(function.name);
    if (!isNew) {
        error = "Error: The qzFunction " + function.name + " is defined more than once.";
        return false;
    }
    const TiXmlDocument* file = element.GetDocument();
    entry->second.parameters = std::move(function.parameters);
    // The template carries the file's name along, since the element's own document may be gone by
    // the time the function runs.
    entry->second.group = std::make_unique<TiXmlDocument>(file ? file->ValueStr() : "");
    // A clone is linked because the new document owns and deletes its children, while the original
    // node still belongs to the file being read.
    entry->second.group->LinkEndChild(function.body->FirstChild()->Clone());
    return true;
}

const QzFunctionsManager::Function* QzFunctionsManager::find(const std::string& name) const {
    const auto found = m_functions.find(name);
    if (found != m_functions.end()) return &found->second;
    // The search goes on in the book's manager, so a page's function hides one of the same name in
    // the book. A miss is logged just once, by the last manager in the chain.
    if (m_book) return m_book->find(name);
    qzLog(6, "QZ", "Call to qzFunction: %s failed - the qzFunction was not defined", name.c_str());
    return nullptr;
}

bool QzFunctionsManager::runFunction(const std::string& name, QzObject* object,
                                     const WUX::ParamsContainer& values) {
    WUX::BreadCrumbLog("QzFunction", "QzFunctionsManager::runFunction - " + name, __FILE__, __LINE__);
    const Function* function = find(name);
    if (!function) return false;
    std::vector<std::string> texts;
    for (const auto* value : values.getParamsVector()) texts.push_back(value->toString());
    if (texts.size() != function->parameters.size()) {
        qzLog(6, "QZ", "Call to qzFunction: %s is with incorrect number of parameters", name.c_str());
        return false;
    }
    run(*function, *object, texts);
    return true;
}

bool QzFunctionsManager::runFunction(const std::string& name, QzObject* object,
                                     const std::map<std::string, std::string>& valuesByName) {
    const Function* function = find(name);
    if (!function) return false;
    const size_t given = valuesByName.size(), wanted = function->parameters.size();
    if (given != wanted) {
        qzLog(6, "QZ", "Call to qzFunction: %s is with %s parameters than expected", name.c_str(),
              given < wanted ? "less" : "more");
        return false;
    }
    // The map is sorted by name, so the values are gathered anew in the order of the parameters,
    // which is the order inject relies on.
    std::vector<std::string> texts;
    for (const std::string& parameter : function->parameters) {
        // Parameters are stored with their leading sign, which callers leave out: "$x" is looked
        // up as "x". Equal counts don't prove equal names: for "$x" and "$y", a call with x and z
        // gets this far and fails on "$y".
        const auto value = valuesByName.find(parameter.substr(1));
        if (value == valuesByName.end()) {
            qzLog(6, "QZ", "Missing parameter: %s in qzFunction call : %s", parameter.c_str(), name.c_str());
            return false;
        }
        texts.push_back(value->second);
    }
    run(*function, *object, texts);
    return true;
}

void QzFunctionsManager::run(const Function& function, QzObject& object,
                             const std::vector<std::string>& values) {
    // The values are written into a copy, so the template keeps its parameter names for the next
    // run.
    TiXmlDocument content(*function.group);
    inject(content, function.parameters, values);
    const auto group = std::make_shared<QzActionsGroup>();
    // What is faulty in it is told; the rest plays.
    CxmlTransformator().readElement(*content.RootElement(), *group);
    // The last action keeps the group for as long as it plays.
    if (INotificationExecutor* executor = CQZActionsInterfaces::ms_pExecutor)
        executor->playActionGroup(object.m_pLayer.get(), &object, group.get(), 0, false,
                                  stage::Call::create([group] {}));
}
