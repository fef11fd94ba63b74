-- What behaviours are made of. A ".bvr" file returns what `Behavior.createBehavior` makes of a constructor:
--
--     return Behavior.createBehavior("Balloon", function(self)
--         self:property { name = "speed", initial = 2, min = 0, max = 10 }
--         function self:start() … end
--         return self
--     end)

Range = {}
Range.__index = Range

function Range.new(min, max) return setmetatable({ min = min, max = max }, Range) end

function Range:validate(value) return self.min <= value and value <= self.max end

-- The nearest value inside, and on which side the given one was: 1 above, -1 below, 0 inside.
function Range:force(value)
    if value > self.max then return self.max, 1 end
    if value < self.min then return self.min, -1 end
    return value, 0
end

-- Values of properties by class, target and name. The player saves the persistent ones.
Behavior = { _sessionData = {}, _persistentData = {} }

function Behavior.__index(self, key)
    local property = rawget(self, "_props")[key]
    if property then return property.getter(property) end
    return Behavior[key]
end

function Behavior.__newindex(self, key, value)
    local property = self._props[key]
    if not property then return rawset(self, key, value) end
    local done, reason = pcall(property.setter, property, value)
    if not done then
        services:debugMessageBox("LuaBehavior error", "Set property error. Reason:" .. tostring(reason))
    end
end

function Behavior.new(className, target)
    local self = { _props = {}, _className = className, _behaviorTarget = target, _types = { className } }
    return setmetatable(self, Behavior)
end

function Behavior.createBehavior(className, constructor)
    return function(target) return constructor(Behavior.new(className, target)) end
end

local function getValue(property) return property.value end
local function setValue(property, value) property.value = value end

function Behavior.createValidatingSetter(range)
    return function(property, value) property.value = range:force(value) end
end

-- Declares a property that content and other scripts can read and set. `persistency`: "none", back to its first
-- value when the page is left; "session", kept while the app runs; "persistent", kept for good.
function Behavior:property(declared)
    local property = {
        name = declared.name,
        key = self._className .. "." .. self._behaviorTarget:getTargetId() .. "." .. declared.name,
        persistency = declared.persistency or "none",
        getter = declared.getter or getValue,
        setter = declared.setter or setValue,
    }
    if not declared.setter and declared.min and declared.max then
        property.setter = Behavior.createValidatingSetter(Range.new(declared.min, declared.max))
    end
    local value
    if property.persistency ~= "none" then value = Behavior._sessionData[property.key] end
    if value == nil then value = declared.initial end
    if value == nil then value = "" end
    property.value = value
    self._props[declared.name] = property
    self:handleNonePeresistencyProperty(declared.name, value)
    return property
end

-- Returns the instance to go on with: one of the other class, under this one's name.
function Behavior:inherit(className)
    local instance = _G[className].new(self._behaviorTarget)
    rawset(instance, "_className", self._className)
    table.insert(instance._types, self._className)
    return instance
end

function Behavior:instanceOf(className)
    for _, known in ipairs(self._types) do
        if known == className then return true end
    end
    return false
end

function Behavior:getComponent(interface, className)
    return self._behaviorTarget:getComponent(interface, className or self._className)
end

function Behavior:savePersistentVars()
    for _, property in pairs(self._props) do
        if property.persistency == "none" then
            property.value = property.first
        else
            Behavior._sessionData[property.key] = property.value
            if property.persistency == "persistent" then Behavior._persistentData[property.key] = property.value end
        end
    end
end

-- The value that a property without persistency goes back to. The property keeps it itself: targets of one name on
-- different pages share the key.
function Behavior:handleNonePeresistencyProperty(name, value)
    local property = self._props[name]
    if not property or property.persistency ~= "none" then return end
    property.first = value
    Behavior._sessionData[property.key] = value
end
