-- Tells the generator how values pass that are no objects: see ScriptBinding.h.

for _, type in ipairs { "Point", "Rect", "Strings", "Targets", "Categories", "ComponentHandle" } do
    _push_functions[type] = "pushNew<" .. type .. ">"
end
_push_functions["Behavior"] = "pushBehavior"
_push_functions["const PropertyValue"] = "pushSetting"
_push_functions["IBehaviorTarget"] = "pushObject"

for _, type in ipairs { "MapWrapper", "DoubleMapWrapper", "ParamsContainer" } do
    _is_functions[type] = "isTable"
    _to_functions[type] = "to<" .. type .. ">"
end
_is_functions["Text"] = "isAnything"
_to_functions["Text"] = "to<Text>"
