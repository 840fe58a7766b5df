#pragma once

#include <vector>

class ISaveAble;

// The owners of all saved records, in the order of loading: an owner may rely on those before it. A stored record
// whose owner is not listed stays as it is.
std::vector<ISaveAble*> RecordOwners();
