-- Property lists as tables: plistParse(text), and the settings of a package.

local readValue

-- The next tag from a position on: whether it closes, its name, whether it is empty, and where it ends and begins.
local function nextTag(text, position)
    local first, last, closing, label, empty = text:find("<(%/?)([%w:]+)[^<>]-(%/?)>", position)
    return closing == "/", label, empty == "/", last and last + 1, first
end

local function readArray(text, position)
    local result = {}
    while true do
        local closing, label, empty, after = nextTag(text, position)
        if not label or closing then return result, after or #text + 1 end
        result[#result + 1], position = readValue(text, label, empty, after)
    end
end

local function readDictionary(text, position)
    local result, key = {}
    while true do
        local closing, label, empty, after = nextTag(text, position)
        if not label or closing then return result, after or #text + 1 end
        local value
        value, position = readValue(text, label, empty, after)
        if label == "key" then key = value elseif key then result[key] = value end
    end
end

function readValue(text, label, empty, position)
    if empty then
        if label == "dict" or label == "array" then return {}, position end
        return label == "true", position
    end
    if label == "dict" then return readDictionary(text, position) end
    if label == "array" then return readArray(text, position) end
    local _, _, _, after, first = nextTag(text, position)
    local content = text:sub(position, (first or 0) - 1)
    if label == "integer" or label == "real" then content = tonumber(content) end
    return content, after or #text + 1
end

function plistParse(text)
    print("plistParse")
    local _, label, empty
    local position = 1
    repeat
        _, label, empty, position = nextTag(text, position)
    until not label or label == "plist"
    if not label then return end
    _, label, empty, position = nextTag(text, position)
    if empty then return {} end
    if label == "dict" or label == "array" then return (readValue(text, label, empty, position)) end
end

function getPackageConfig(packageName, filename)
    filename = filename or packageName .. "Config"
    print("getPackageConfig with filename " .. filename)
    local file = packageName .. "/" .. filename .. ".plist"
    local text = CMService:getFileContent("packages/public/" .. file)
    if text == "" then text = CMService:getFileContent("packages/" .. file) end
    return text ~= "" and plistParse(text) or nil
end
