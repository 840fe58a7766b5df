#pragma once

#include <string>
#include <string_view>

class SceneObject;

// A template that a release keeps in a bundle, under its bare name, and that otherwise lies in a folder of the
// resources: "Bundles/Player/". Null when there is none, or its bundle is not loaded yet.
SceneObject* LoadBundledTemplate(std::string_view folder, const std::string& name);
