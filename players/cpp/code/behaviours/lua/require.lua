-- require(module, package): modules come from packages, too.
if require_std then return end
require_std = true

function string:split(separator)
    local parts, from = {}, 1
    while true do
        local first, last = self:find(separator, from)
        if not first or last < first then break end
        parts[#parts + 1] = self:sub(from, first - 1)
        from = last + 1
    end
    parts[#parts + 1] = self:sub(from)
    return parts
end

local masks = package.path:split(";")
for _, mask in ipairs { "./?.lua", "packages/?.lua", "packages/public/?.lua", "packages/public/QZP_STD/?.lua" } do
    masks[#masks + 1] = mask
end
for i = 1, #masks do masks[#masks + 1] = (masks[i]:gsub("%.lua$", ".luas")) end

local original, loaded = require, {}

local function read(files)
    for _, file in ipairs(files) do
        local text = CMService:getFileContent(file)
        if text ~= "" then return text, file end
    end
end

local function find(module, folder)
    local name = (folder or "") .. "/" .. module .. ".lua"
    local text, file = read(folder and { "packages/" .. name, "packages/public/" .. name } or { module })
    if text then return text, file end
    local path = module:gsub("%.", "/"):gsub("^pl/", "")
    print("in require after module = ", path)
    local files = {}
    for i, mask in ipairs(masks) do files[i] = mask:gsub("%?", (path:gsub("%%", "%%%%"))) end
    return read(files)
end

function require(module, folder)
    local key = (folder or "") .. "/" .. module -- packages may have modules of one name
    if loaded[key] then return loaded[key] end
    local text, file = find(module, folder)
    if not text then return original(module) end
    local run, fault = loadstring(text, "@" .. file)
    if not run then
        print("require: " .. fault)
        return nil
    end
    local result = run(module)
    if result then loaded[key] = result end
    return result or nil
end
