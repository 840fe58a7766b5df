#pragma once

#include <boost/describe/class.hpp>
#include <boost/mp11/list.hpp>

// The one description of a class, which serves scenes, templates, clones, table rows and saved records. It stands last
// in the class and names its base, the fields that data may set and clones copy, and the functions that clip events and
// platform messages may call by name (with no argument, or one plain value). At most 52 names; they may be private.
//
//   DESCRIBE(Door, (Component), openSeconds, handle, Slam)
//   DESCRIBE(Waypoint, (), position, pause)
//
// A class that adds nothing of the kind needs none: it has its base's.
#define DESCRIBE(Class, Bases, ...)                                   \
 public:                                                              \
  using Described = Class;                                            \
  using DescribedBases = boost::mp11::mp_list<DESCRIBE_UNPACK Bases>; \
  BOOST_DESCRIBE_CLASS(Class, (), (__VA_ARGS__), (), ())

#define DESCRIBE_UNPACK(...) __VA_ARGS__

// The base of records whose lists may mix kinds, `std::vector<std::shared_ptr<Action>>`. Each kind is registered.
struct Record {
  virtual ~Record() = default;
};

// The base of what is loaded once and shared, also among clones. Data names one by its resource path when its class has
// `static std::shared_ptr<T> Load(const std::string& path)`.
struct Asset {
  virtual ~Asset() = default;
};
