#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstring>

#include "ScriptNatives.h"
#include "ScriptState.h"

namespace WUX {

namespace {
constexpr int maxCaptures = 32, maxDepth = 200;

bool inClass(unsigned char c, unsigned char name) {
    const bool in = !std::isupper(name);  // %A is all that %a isn't
    switch (std::tolower(name)) {
        case 'a':
            return !!std::isalpha(c) == in;
        case 'c':
            return !!std::iscntrl(c) == in;
        case 'd':
            return !!std::isdigit(c) == in;
        case 'l':
            return !!std::islower(c) == in;
        case 'p':
            return !!std::ispunct(c) == in;
        case 's':
            return !!std::isspace(c) == in;
        case 'u':
            return !!std::isupper(c) == in;
        case 'w':
            return !!std::isalnum(c) == in;
        case 'x':
            return !!std::isxdigit(c) == in;
        case 'z':
            return (c == 0) == in;
        default:
            return c == name;
    }
}

class Matcher {
public:
    Matcher(lua_State* lua, std::string_view subject, std::string_view pattern)
        : m_lua(lua),
          m_state(ScriptState::of(lua)),
          m_subject(subject.data()),
          m_subjectEnd(m_subject + subject.size()),
          m_pattern(pattern.data()),
          m_patternEnd(m_pattern + pattern.size()) {}

    // Where the match that begins here ends, or null.
    const char* matchAt(const char* s) {
        m_captureCount = 0;
        m_begin = s;
        return m_end = match(s, m_pattern);
    }

    // Pushes the captures, or the whole match when the pattern has none.
    int pushCaptures(bool wholeMatch = true) const {
        const int count = m_captureCount == 0 && wholeMatch ? 1 : m_captureCount;
        luaL_checkstack(m_lua, count, "too many captures");
        for (int i = 0; i < count; ++i) pushCapture(i);
        return count;
    }

    void pushCapture(int index) const {
        if (index == 0 && m_captureCount == 0) {
            lua_pushlstring(m_lua, m_begin, m_end - m_begin);
            return;
        }
        if (index >= m_captureCount) luaL_error(m_lua, "invalid capture index");
        const Capture& capture = m_captures[index];
        if (capture.size == unfinished) luaL_error(m_lua, "unfinished capture");
        if (capture.size == position)
            lua_pushinteger(m_lua, capture.begin - m_subject + 1);
        else
            lua_pushlstring(m_lua, capture.begin, capture.size);
    }

private:
    static constexpr ptrdiff_t unfinished = -1, position = -2;
    struct Capture {
        const char* begin;
        ptrdiff_t size;
    };

    const char* match(const char* s, const char* p) {
        if (++m_depth > maxDepth) luaL_error(m_lua, "pattern too complex");
        const char* end = matchItems(s, p);
        --m_depth;
        return end;
    }

    const char* matchItems(const char* s, const char* p) {
        while (p != m_patternEnd) {
            m_state.spend(m_lua, 1);
            const char next = p + 1 != m_patternEnd ? p[1] : '\0';
            if (*p == '(') return next == ')' ? open(s, p + 2, position) : open(s, p + 1, unfinished);
            if (*p == ')') return close(s, p + 1);
            if (*p == '$' && p + 1 == m_patternEnd) return s == m_subjectEnd ? s : nullptr;
            if (*p == '%' && next == 'b') {
                if (!(s = balanced(s, p + 2))) return nullptr;
                p += 4;
                continue;
            }
            if (*p == '%' && next == 'f') {
                p += 2;
                if (p == m_patternEnd || *p != '[') luaL_error(m_lua, "missing '[' after '%%f' in pattern");
                const char* setEnd = itemEnd(p);
                const char before = s == m_subject ? '\0' : s[-1], after = s == m_subjectEnd ? '\0' : *s;
                if (inSet(before, p, setEnd) || !inSet(after, p, setEnd)) return nullptr;
                p = setEnd;
                continue;
            }
            if (*p == '%' && std::isdigit(static_cast<unsigned char>(next))) {
                if (!(s = repeated(s, next - '1'))) return nullptr;
                p += 2;
                continue;
            }

            const char* end = itemEnd(p);
            switch (end != m_patternEnd ? *end : '\0') {
                case '*':
                    return longest(s, p, end);
                case '+':
                    return matchesOne(s, p, end) ? longest(s + 1, p, end) : nullptr;
                case '-':
                    return shortest(s, p, end);
                case '?':
                    if (matchesOne(s, p, end))
                        if (const char* found = match(s + 1, end + 1)) return found;
                    p = end + 1;
                    break;
                default:
                    if (!matchesOne(s, p, end)) return nullptr;
                    ++s;
                    p = end;
            }
        }
        return s;
    }

    // Behind the single character, class or set that begins at p.
    const char* itemEnd(const char* p) const {
        const char first = *p++;
        if (first == '%') {
            if (p == m_patternEnd) luaL_error(m_lua, "malformed pattern (ends with '%%')");
            return p + 1;
        }
        if (first != '[') return p;
        if (p != m_patternEnd && *p == '^') ++p;
        do {  // a "]" that comes first belongs to the set
            if (p != m_patternEnd && *p++ == '%') ++p;
            if (p >= m_patternEnd) luaL_error(m_lua, "malformed pattern (missing ']')");
        } while (*p != ']');
        return p + 1;
    }

    static bool inSet(unsigned char c, const char* set, const char* setEnd) {
        const char *p = set + 1, *last = setEnd - 1;
        const bool inverted = *p == '^';
        if (inverted) ++p;
        for (; p < last; ++p) {
            if (*p == '%') {
                if (inClass(c, *++p)) return !inverted;
            } else if (p[1] == '-' && p + 2 < last) {
                if (static_cast<unsigned char>(p[0]) <= c && c <= static_cast<unsigned char>(p[2]))
                    return !inverted;
                p += 2;
            } else if (static_cast<unsigned char>(*p) == c) {
                return !inverted;
            }
        }
        return inverted;
    }

    bool matchesOne(const char* s, const char* p, const char* end) const {
        if (s == m_subjectEnd) return false;
        switch (*p) {
            case '.':
                return true;
            case '%':
                return inClass(*s, p[1]);
            case '[':
                return inSet(*s, p, end);
            default:
                return *s == *p;
        }
    }

    const char* longest(const char* s, const char* p, const char* end) {
        const char* last = s;
        while (matchesOne(last, p, end)) ++last;
        m_state.spend(m_lua, last - s);
        for (; last >= s; --last)
            if (const char* found = match(last, end + 1)) return found;
        return nullptr;
    }

    const char* shortest(const char* s, const char* p, const char* end) {
        for (;; ++s) {
            if (const char* found = match(s, end + 1)) return found;
            if (!matchesOne(s, p, end)) return nullptr;
        }
    }

    const char* open(const char* s, const char* p, ptrdiff_t size) {
        if (m_captureCount == maxCaptures) luaL_error(m_lua, "too many captures");
        m_captures[m_captureCount++] = {s, size};
        const char* found = match(s, p);
        if (!found) --m_captureCount;
        return found;
    }

    const char* close(const char* s, const char* p) {
        int index = m_captureCount - 1;
        while (index >= 0 && m_captures[index].size != unfinished) --index;
        if (index < 0) luaL_error(m_lua, "invalid pattern capture");
        m_captures[index].size = s - m_captures[index].begin;
        const char* found = match(s, p);
        if (!found) m_captures[index].size = unfinished;
        return found;
    }

    const char* balanced(const char* s, const char* p) {
        if (m_patternEnd - p < 2) luaL_error(m_lua, "unbalanced pattern");
        if (s == m_subjectEnd || *s != p[0]) return nullptr;
        const char* c = s + 1;
        for (int depth = 1; c != m_subjectEnd; ++c) {
            if (*c == p[1])
                --depth;
            else if (*c == p[0])
                ++depth;
            if (depth == 0) break;
        }
        m_state.spend(m_lua, c - s);
        return c == m_subjectEnd ? nullptr : c + 1;
    }

    const char* repeated(const char* s, int index) {
        if (index < 0 || index >= m_captureCount || m_captures[index].size == unfinished)
            luaL_error(m_lua, "invalid capture index");
        const Capture& capture = m_captures[index];
        if (capture.size == position || m_subjectEnd - s < capture.size) return nullptr;
        m_state.spend(m_lua, capture.size);
        return std::memcmp(capture.begin, s, capture.size) == 0 ? s + capture.size : nullptr;
    }

    lua_State* m_lua;
    ScriptState& m_state;
    const char *m_subject, *m_subjectEnd, *m_pattern, *m_patternEnd;
    const char *m_begin = nullptr, *m_end = nullptr;  // of the last match
    Capture m_captures[maxCaptures];
    int m_captureCount = 0, m_depth = 0;
};

std::string_view text(lua_State* lua, int argument) {
    size_t size;
    const char* data = luaL_checklstring(lua, argument, &size);
    return {data, size};
}

int findOrMatch(lua_State* lua, bool find) {
    const std::string_view subject = text(lua, 1);
    std::string_view pattern = text(lua, 2);
    const ptrdiff_t size = subject.size();
    ptrdiff_t start = luaL_optinteger(lua, 3, 1);
    start = std::clamp<ptrdiff_t>(start < 0 ? size + start : start - 1, 0, size);

    if (find && (lua_toboolean(lua, 4) || pattern.find_first_of("^$*+?.([%-") == pattern.npos)) {
        ScriptState::of(lua).spend(lua, (size - start) / 16);
        // Not string_view::find, which takes the product of both lengths in the worst case.
        const void* found = memmem(subject.data() + start, size - start, pattern.data(), pattern.size());
        if (!found) return lua_pushnil(lua), 1;
        const ptrdiff_t at = static_cast<const char*>(found) - subject.data();
        lua_pushinteger(lua, at + 1);
        lua_pushinteger(lua, at + pattern.size());
        return 2;
    }

    const bool anchored = pattern.starts_with('^');
    if (anchored) pattern.remove_prefix(1);
    Matcher matcher(lua, subject, pattern);
    const char *s = subject.data() + start, *last = anchored ? s : subject.data() + size;
    for (; s <= last; ++s) {
        const char* end = matcher.matchAt(s);
        if (!end) continue;
        if (!find) return matcher.pushCaptures();
        lua_pushinteger(lua, s - subject.data() + 1);
        lua_pushinteger(lua, end - subject.data());
        return 2 + matcher.pushCaptures(false);
    }
    return lua_pushnil(lua), 1;
}

int find(lua_State* lua) { return findOrMatch(lua, true); }
int match(lua_State* lua) { return findOrMatch(lua, false); }

int nextMatch(lua_State* lua) {
    const std::string_view subject = text(lua, lua_upvalueindex(1));
    Matcher matcher(lua, subject, text(lua, lua_upvalueindex(2)));
    const char* last = subject.data() + subject.size();
    for (const char* s = subject.data() + lua_tointeger(lua, lua_upvalueindex(3)); s <= last; ++s) {
        const char* end = matcher.matchAt(s);
        if (!end) continue;
        lua_pushinteger(lua, end - subject.data() + (end == s ? 1 : 0));  // go on behind an empty match
        lua_replace(lua, lua_upvalueindex(3));
        return matcher.pushCaptures();
    }
    return 0;
}

int gmatch(lua_State* lua) {
    text(lua, 1), text(lua, 2);
    lua_settop(lua, 2);
    lua_pushinteger(lua, 0);
    lua_pushcclosure(lua, nextMatch, 3);
    return 1;
}

// Appends what the third argument makes of a match.
void replace(lua_State* lua, const Matcher& matcher, std::string_view match, std::string& result) {
    if (lua_isstring(lua, 3)) {
        const std::string_view form = text(lua, 3);
        for (size_t i = 0; i < form.size(); ++i) {
            if (form[i] != '%') {
                result += form[i];
                continue;
            }
            if (++i == form.size()) luaL_error(lua, "replacement ends with '%%'");
            if (!std::isdigit(static_cast<unsigned char>(form[i]))) {
                result += form[i];
            } else if (form[i] == '0') {
                result += match;
            } else {
                matcher.pushCapture(form[i] - '1');
                result += text(lua, -1);
                lua_pop(lua, 1);
            }
        }
        return;
    }
    if (lua_isfunction(lua, 3)) {
        lua_pushvalue(lua, 3);
        lua_call(lua, matcher.pushCaptures(), 1);
    } else {
        matcher.pushCapture(0);
        lua_gettable(lua, 3);
    }
    if (lua_toboolean(lua, -1) && !lua_isstring(lua, -1))
        luaL_error(lua, "invalid replacement value (a %s)", luaL_typename(lua, -1));
    result += lua_toboolean(lua, -1) ? text(lua, -1) : match;
    lua_pop(lua, 1);
}

int gsub(lua_State* lua) {
    const std::string_view subject = text(lua, 1);
    std::string_view pattern = text(lua, 2);
    luaL_argcheck(lua, lua_isstring(lua, 3) || lua_istable(lua, 3) || lua_isfunction(lua, 3), 3,
                  "string/function/table expected");
    const lua_Number most = luaL_optnumber(lua, 4, HUGE_VAL);
    const bool anchored = pattern.starts_with('^');
    if (anchored) pattern.remove_prefix(1);

    Matcher matcher(lua, subject, pattern);
    std::string result;
    const char *s = subject.data(), *last = s + subject.size();
    int count = 0;
    while (count < most) {
        const char* end = matcher.matchAt(s);
        if (end) {
            ++count;
            replace(lua, matcher, {s, end}, result);
            if (result.size() > ScriptState::maxMemory) luaL_error(lua, "not enough memory");
        }
        if (end && end != s)
            s = end;
        else if (s != last)
            result += *s++;
        else
            break;
        if (anchored) break;
    }
    result.append(s, last);
    lua_pushlstring(lua, result.data(), result.size());
    lua_pushinteger(lua, count);
    return 2;
}
}  // namespace

void addScriptPatterns(lua_State* lua) {
    const luaL_Reg functions[] = {
        {"find", find}, {"match", match}, {"gmatch", gmatch}, {"gsub", gsub}, {nullptr, nullptr}};
    luaL_register(lua, nullptr, functions);
}

}  // namespace WUX
