-- Values as text and back. Texts stand in single quotes: {'name':'Pip','age':4}. What is no such text raises an error,
-- unless onDecodeError or onEncodeError are replaced.

jsonReaderObject = {}
local json = jsonReaderObject

local asArray, asObject = {}, {} -- marks for tables that don't tell by themselves, above all empty ones

function json:newArray(content) return setmetatable(content or {}, asArray) end
function json:newObject(content) return setmetatable(content or {}, asObject) end
function json:onDecodeError(message, text, position)
    error((message or "no value") .. (position and " at character " .. position or ""), 0)
end
function json:onEncodeError(message) error(message, 0) end

-- Reading ------------------------------------------------------------------------------------------------------------

local escapes = { b = "\b", f = "\f", n = "\n", r = "\r", t = "\t" }

local function utf8(code)
    if code < 128 then return string.char(code) end
    if code < 2048 then return string.char(192 + math.floor(code / 64), 128 + code % 64) end
    return string.char(224 + math.floor(code / 4096), 128 + math.floor(code / 64) % 64, 128 + code % 64)
end

local function fail(message, position) error({ message = message, position = position }, 0) end

local function skip(text, position) return text:find("%S", position) or #text + 1 end

local function readText(text, position)
    local pieces, from = {}, position + 1
    while true do
        local at = text:find("['\\]", from)
        if not at then fail("a text has no end", position) end
        pieces[#pieces + 1] = text:sub(from, at - 1)
        if text:sub(at, at) == "'" then return table.concat(pieces), at + 1 end
        local kind = text:sub(at + 1, at + 1)
        from = at + 2
        if kind == "u" then
            local code = tonumber(text:sub(at + 2, at + 5), 16)
            if not code then fail("a broken character", at) end
            pieces[#pieces + 1], from = utf8(code), at + 6
        else
            pieces[#pieces + 1] = escapes[kind] or kind
        end
    end
end

local words = { ["true"] = true, ["false"] = false }
local readValue

-- Items up to the closing sign; `readItem` answers where the item ends.
local function readItems(text, position, close, readItem)
    position = skip(text, position + 1)
    if text:sub(position, position) == close then return position + 1 end
    while true do
        position = skip(text, readItem(position))
        local sign = text:sub(position, position)
        if sign == close then return position + 1 end
        if sign ~= "," then fail("expected , or " .. close, position) end
        position = skip(text, position + 1)
    end
end

function readValue(text, position)
    position = skip(text, position)
    local sign = text:sub(position, position)
    if sign == "'" then return readText(text, position) end
    if sign == "[" then
        local array, count = json:newArray(), 0
        return array, readItems(text, position, "]", function(at)
            count = count + 1
            array[count], at = readValue(text, at)
            return at
        end)
    elseif sign == "{" then
        local object = json:newObject()
        return object, readItems(text, position, "}", function(at)
            if text:sub(at, at) ~= "'" then fail("expected a name", at) end
            local key
            key, at = readText(text, at)
            at = skip(text, at)
            if text:sub(at, at) ~= ":" then fail("expected :", at) end
            object[key], at = readValue(text, at + 1)
            return at
        end)
    end
    local word = text:match("^%a+", position)
    if word == "null" then return nil, position + 4 end
    if words[word] ~= nil then return words[word], position + #word end
    local number = text:match("^-?%d+%.?%d*[eE]?[+-]?%d*", position)
    if not tonumber(number) then fail("expected a value", position) end
    return tonumber(number), position + #number
end

function json:decode(text)
    if type(text) ~= "string" then return self:onDecodeError("no text") end
    local done, value, position = pcall(readValue, text, 1)
    if done and skip(text, position) <= #text then done, value = false, { message = "more text", position = position } end
    if done then return value end
    if type(value) ~= "table" then value = { message = value } end
    return self:onDecodeError(value.message, text, value.position)
end
json.pushJsonString = json.decode

-- Writing ------------------------------------------------------------------------------------------------------------

local signs = { ["\\"] = "\\\\", ["\n"] = "\\n", ["\r"] = "\\r", ["\t"] = "\\t", ["\b"] = "\\b", ["\f"] = "\\f" }

local function quoted(text)
    return "'" .. text:gsub("[%c%z\"'\\]", function(sign)
        return signs[sign] or sign:byte() == 127 and sign or ("\\u%04x"):format(sign:byte())
    end) .. "'"
end

local function isArray(value)
    local mark = getmetatable(value)
    if mark == asArray or mark == asObject then return mark == asArray end
    return #value > 0
end

local function write(value, indent, open)
    local kind = type(value)
    if kind == "string" then return quoted(value) end
    if kind == "number" then
        if value ~= value or value == math.huge or value == -math.huge then error("no such number", 0) end
        return ("%.14g"):format(value)
    end
    if kind == "nil" then return "null" end
    if kind == "boolean" then return tostring(value) end
    if kind ~= "table" then error("can't write a " .. kind, 0) end
    if open[value] then error("a table contains itself", 0) end
    open[value] = true

    local inner = indent and indent .. "  "
    local items, first, last = {}, "{", "}"
    if isArray(value) then
        first, last = "[", "]"
        for i = 1, #value do items[i] = write(value[i], inner, open) end
    else
        local names = {}
        for name in pairs(value) do names[#names + 1] = name end
        table.sort(names, function(a, b) return tostring(a) < tostring(b) end)
        for i, name in ipairs(names) do
            items[i] = quoted(tostring(name)) .. (indent and ": " or ":") .. write(value[name], inner, open)
        end
    end
    open[value] = nil
    if #items == 0 or not indent then return first .. table.concat(items, ",") .. last end
    return first .. "\n" .. inner .. table.concat(items, ",\n" .. inner) .. "\n" .. indent .. last
end

local function encode(self, value, indent)
    local done, text = pcall(write, value, indent, {})
    if done then return text end
    return self:onEncodeError(text)
end
function json:encode(value) return encode(self, value) end
function json:encode_pretty(value) return encode(self, value, "") end
