-- The Lua side of the script host: runs once in each new state, before any script. `native` holds functions of the
-- program, `registry` is Lua's own table, which no script may see. Returns what the program calls.
--
-- Scripts may replace globals and library functions: what guards the program uses the locals below.

local native, registry = ...
local _G, type, pairs, ipairs, error, pcall = _G, type, pairs, ipairs, error, pcall
local getmetatable, rawget, rawset = getmetatable, rawget, rawset
local find, floor, loadstring, readFile = native.find, math.floor, native.loadstring, native.readFile
local host = {}

-- Libraries: nothing that leads to files, other programs, precompiled code, or work without a limit --------------

newproxy = nil -- finalizers run without any limit
getmetatable("").__metatable = false -- all strings share it

unpack = native.unpack
string.dump = nil
string.find, string.match, string.gsub, string.rep = native.find, native.match, native.gsub, native.rep
string.gmatch, string.gfind = native.gmatch, native.gmatch
for _, name in ipairs { "lower", "upper", "reverse" } do string[name] = native.sized(string[name]) end

-- Adding and removing at the end, with so many arguments, is quick however large the table.
for name, quick in pairs { insert = 2, remove = 1, concat = 0, sort = 0, maxn = 0, foreach = 0, foreachi = 0 } do
    table[name] = native.sized(table[name], quick)
end

local date, time = os.date, os.time
for name in pairs(os) do
    if name ~= "difftime" then os[name] = nil end
end
os.clock = native.clock
function os.time(day) return day and time(day) or floor(native.now()) end
function os.date(format, when)
    if format and #format > 200 then error("format too long", 2) end
    return date(format or "%c", when or floor(native.now()))
end

-- The engine's chance, so that a run repeats.
function math.randomseed() end
function math.random(low, high)
    if not low then return native.random() end
    if not high then low, high = 1, low end
    low, high = floor(low), floor(high)
    if low > high then error("interval is empty", 2) end
    return low + floor(native.random() * (high - low + 1))
end

-- Lua's own xpcall runs the handler inside the failing function, out of sight of the instruction count.
function xpcall(call, handler)
    local function results(ok, ...)
        if ok then return true, ... end
        return false, handler(...)
    end
    return results(pcall(call))
end

-- Collecting is the host's business: a script that stopped it would starve the others.
local memory = gcinfo
function collectgarbage(option) return option == "count" and memory() or 0 end

function print(...)
    local words = { ... }
    for i = 1, select("#", ...) do words[i] = tostring(words[i]) end
    native.log(table.concat(words, "\t"))
end

-- Loading --------------------------------------------------------------------------------------------------------

_G.loadstring = loadstring

function load(read, name)
    local pieces = {}
    for piece in read do
        if piece == "" then break end
        pieces[#pieces + 1] = piece
    end
    return loadstring(table.concat(pieces), name or "=(load)")
end

local function loadfile(name)
    local text = readFile(name)
    if text == "" then return nil, "cannot read " .. name end
    return loadstring(text, "@" .. name)
end
_G.loadfile = loadfile

function dofile(name) return assert(loadfile(name))() end

package = { path = "?.lua", loaded = registry._LOADED }
package.loaded.package = package

function require(name)
    local loaded = package.loaded
    if loaded[name] then return loaded[name] end
    local path = name:gsub("%.", "/")
    for mask in package.path:gmatch("[^;]+") do
        local file = mask:gsub("%?", (path:gsub("%%", "%%%%")))
        if readFile(file) ~= "" then
            local result = assert(loadfile(file))(name)
            if result ~= nil then loaded[name] = result end
            loaded[name] = loaded[name] or true
            return loaded[name]
        end
    end
    error("module '" .. name .. "' not found", 2)
end

-- Types ----------------------------------------------------------------------------------------------------------

-- Leaves to scripts the methods of each type and nothing else. tolua++ also hands out metatables, casts and
-- collectors, with which a script could take one object for another.
function host.seal()
    for name, class in pairs(registry) do
        if type(name) == "string" and type(class) == "table" and registry[class] == name and rawget(class, "__metatable") == nil then
            local methods, level = {}, class
            while level do
                for key, value in pairs(level) do
                    if type(value) == "function" and not find(key, "^[_.]") and methods[key] == nil then
                        methods[key] = value
                    end
                end
                level = getmetatable(level)
            end
            for key in pairs(class) do
                if find(key, "^_") then class[key] = nil end
            end
            rawset(class, "__index", methods)
            rawset(class, "__metatable", false)
        end
    end
    for name, value in pairs(_G) do
        if type(value) == "table" and registry[value] then _G[name] = nil end
    end
    tolua = nil
end

-- Behaviours: instances of the player's global `Behavior`, see Behavior.h ----------------------------------------

-- Text that gives the value back when it runs.
local function literal(value)
    if type(value) == "string" then return ("%q"):format(value) end
    if type(value) == "number" then return ("%.17g"):format(value) end
    if type(value) == "boolean" then return tostring(value) end
    if type(value) ~= "table" then error("a " .. type(value) .. " can't be saved", 0) end
    local items = {}
    for key, item in pairs(value) do items[#items + 1] = "[" .. literal(key) .. "]=" .. literal(item) end
    return "{" .. table.concat(items, ",") .. "}"
end

-- Properties marked persistent begin with what an earlier run has saved.
local function savedValue(_, key)
    local text = native.getSaved(key)
    if text ~= "" then return setfenv(assert(loadstring("return " .. text)), {})() end
end

-- A ".bvr" file returns its class: a table with `new`, or that function alone. Its name is that of the global which
-- holds it, else that of the file; other classes find it there to inherit from it.
function host.class(file)
    local class = assert(loadfile(file))()
    if type(class) == "function" then class = { new = class } end
    if type(class) ~= "table" or not class.new then error(file .. " returns no behaviour class", 0) end
    if not getmetatable(Behavior._sessionData) then
        setmetatable(Behavior._sessionData, { __index = savedValue })
    end
    for name, value in pairs(_G) do
        if value == class then return class, name end
    end
    local name = file:match("([^/]*)%.[^./]*$") or file
    _G[name] = class
    return class, name
end

function host.new(class, target) return assert(class.new(target), "the class made no instance") end

function host.call(behavior, name, expected, ...)
    local method = behavior[name]
    if method then return method(behavior, ...) end
    if expected then error("there is no method " .. name, 0) end
end

function host.callWith(behavior, name, expected, arguments)
    return host.call(behavior, name, expected, unpack(arguments))
end

local function isSaved(behavior, name)
    local property = behavior._props and behavior._props[name]
    if not property or (property.persistency or "none") == "none" then return false end
    local key = "." .. behavior._behaviorTarget:getTargetId() .. "." .. name
    for _, class in ipairs(behavior._types) do
        if Behavior._sessionData[class .. key] ~= nil then return true end
    end
end

function host.set(behavior, name, value, initial)
    if initial and isSaved(behavior, name) then return end
    behavior[name] = value
    if initial and behavior.handleNonePeresistencyProperty then
        behavior:handleNonePeresistencyProperty(name, behavior[name])
    end
end

function host.save(behavior)
    if not behavior.savePersistentVars then return end
    behavior:savePersistentVars()
    local failure
    for key, value in pairs(Behavior._persistentData) do
        local ok, text = pcall(literal, value)
        if ok then native.putSaved(key, text) else failure = key .. ": " .. text end
    end
    if failure then error(failure, 0) end
end

-- And the objects that scripts hold, by their address: this table keeps none alive.
return host, setmetatable({}, { __mode = "v" })
