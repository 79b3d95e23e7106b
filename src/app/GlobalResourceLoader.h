#pragma once
#include "core/StringTable.h"
#include "data/BinUtil.h"

namespace engine {
class ZipArchive;
}
class GlobalResources;
struct ServerMappingInfoList;

/// Fills the tables and the texts from downloaded archives, a slice in each frame. Progress goes from 0 to 1.
class GlobalResourceLoader {
 public:
  static inline std::string XlsDatDateInfo;  ///< the revision of the data that is loaded
  using Archive = std::shared_ptr<ZipArchive>;
  using Progress = Function<void(float)>;

  // What is downloaded may be the login page of a hotel's network, which comes with a good status too.
  /// The first line of the server's note; empty when it is none.
  static std::string ReadRevision(std::string_view text);
  /// From the server's data folder; `instead` where it has no such file. Throws when no archive can be had.
  static TaskOf<Archive> Download(std::string name, std::string instead = {});
  /// Whether the data could be taken over; false when `load` throws.
  static TaskOf<bool> Reads(Function<Task()> load);

  static Task LoadSystemData(GlobalResources& holder, Archive archive, Progress progress, bool dataCheck);
  /// A table that the archive lacks is empty afterwards; without the list of servers the load fails.
  static Task LoadMasterData(GlobalResources& holder, Archive archive, Progress progress);
  /// In the display language. An archive without its texts makes it Japanese, as the tables' own texts are.
  static Task LoadMultilingualData(Archive archive, Progress progress);
  /// A file of the archive; nothing when there is none.
  static std::optional<Bytes> BundleResourceLoadBin(const Archive& archive, const std::string& name);
  static ServerMappingInfoList CreateServerMappingList(Bytes bytes);

 private:
  static Task MasterDataCheck() { return {}; }
};
