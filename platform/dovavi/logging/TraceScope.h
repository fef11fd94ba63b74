#pragma once

#include "qzLog.h"

// Traces "name -->" where it is made and "name <--" where its scope ends:
//     const TraceScope trace("CBook::initNewScene");
class TraceScope {
public:
    explicit TraceScope(const char* name, const char* shaft = "--") : m_name(name), m_shaft(shaft) {
        qzPrint("%s %s>", m_name, m_shaft);
    }
    ~TraceScope() { qzPrint("%s <%s", m_name, m_shaft); }
    TraceScope(const TraceScope&) = delete;
    TraceScope& operator=(const TraceScope&) = delete;

private:
    const char *m_name, *m_shaft;
};
