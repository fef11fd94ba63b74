#pragma once

#include <memory>

#include "Definition.h"
#include "IFunctionsManager.h"

class QzActionsGroup;
class TiXmlDocument;

// The functions that content defines: groups of actions with parameters. Each run reads its own group, with
// the values in it, and plays that on an object.
class QzFunctionsManager : public IFunctionsManager {
public:
    // Those of a page that has a file of its own; what it doesn't define, the book may.
    explicit QzFunctionsManager(const QzFunctionsManager* book = nullptr);
    ~QzFunctionsManager() override;

    bool createFunctionFromXml(const TiXmlElement& element, std::string& error) override;
    void clearManager() override;
    bool runFunction(const std::string& name, QzObject* object, const WUX::ParamsContainer& values) override;
    // Names without "$".
    bool runFunction(const std::string& name, QzObject* object,
                     const std::map<std::string, std::string>& valuesByName) override;

private:
    struct Function {
        std::vector<std::string> parameters;
        std::unique_ptr<TiXmlDocument> group;  // knows the file, so that faults are found there
    };
    const Function* find(const std::string& name) const;
    static void run(const Function& function, QzObject& object, const std::vector<std::string>& values);

    const QzFunctionsManager* const m_book;
    std::map<std::string, Function> m_functions;
};
