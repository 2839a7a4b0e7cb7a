#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "data/StoredData.h"

namespace Orvane {

enum class AssetType { Image, Template, String, ServerImage };
BOOST_DESCRIBE_ENUM(AssetType, Image, Template, String, ServerImage)

// Where an asset of a config or of a person is found.
class AssetData {
 public:
  AssetData() = default;
  AssetData(const std::string& id, AssetType assetType, const std::string& value)
      : id(id), assetType(assetType), value(value) {}

  std::string id;  // its name within its owner
  AssetType assetType = AssetType::Image;
  // Of an image its whole web address, of a server image its path below the storage's address.
  std::string value;

  void Members(MemberList& list);
  std::shared_ptr<AssetData> Clone() const { return std::make_shared<AssetData>(*this); }
  std::string ToString() const;
};

}  // namespace Orvane
