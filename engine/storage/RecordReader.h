#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>

#include "engine/base/Type.h"
#include "engine/storage/XmlFile.h"

// Sets the described fields of a record from XML, and reports what doesn't fit. Fields that aren't named keep their
// values; a list that is named is replaced.
//
//   <Anim speed="2" victims="/Boss /Guard" odds="Coin:3 Token:1">   values, references, assets; their lists, maps
//     <recoil kick="4"/>                                            a record
//     <actions><AnimAction delay="2"/><Flee/></actions>             a list of records, each by its class
//     <lines><item>With blanks</item></lines>                       any other list
//     <byName><item key="Boss" kick="2"/></byName>                  any other map
//   </Anim>
class RecordReader {
 public:
  // Points a reference at what a path names, and says whether there was anything. Without one, no path names anything.
  using Linker = std::function<bool(std::string_view path, const ReferenceType& type, void* reference)>;
  // Finds a class by name for lists that mix kinds.
  using ClassFinder = const RecordType* (*)(std::string_view name);

  explicit RecordReader(Linker linker = {}, ClassFinder findClass = nullptr)
      : linker(std::move(linker)), findClass(findClass) {}

  // `others` are attributes that the caller reads itself.
  void Read(const XmlElement& element, const RecordType& type, void* record,
            std::initializer_list<std::string_view> others = {}) const;

 private:
  bool ReadText(std::string_view text, const Type& type, void* value) const;
  void ReadElement(const XmlElement& element, const Type& type, void* value, std::string_view other = {}) const;
  void ReadList(const XmlElement& element, const ListType& type, void* list) const;
  void ReadMap(const XmlElement& element, const MapType& type, void* map) const;
  void ReadShared(const XmlElement& element, const SharedType& type, void* pointer, std::string_view other) const;
  void ReadOfNamedClass(const XmlElement& element, const SharedType& type, void* pointer) const;

  Linker linker;
  ClassFinder findClass;
};

// For elements that hold only others: text in them is a mistake, such as attributes behind a tag closed too early.
void ReportStrayText(const XmlElement& element);
