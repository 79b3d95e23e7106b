#include "engine/ZipArchive.h"

#include <unzip.h>
#include <zip.h>
#include <zlib.h>

#include "engine/File.h"

namespace engine {
namespace {

/// The library works on C streams; `open` makes one over memory.
zlib_filefunc64_def MemoryFunctions(void* memory, open64_file_func open) {
  zlib_filefunc64_def functions;
  fill_fopen64_filefunc(&functions);
  functions.zopen64_file = open;
  functions.opaque = memory;
  return functions;
}

}  // namespace

uint32_t Crc32(std::span<const uint8_t> bytes) {
  return static_cast<uint32_t>(crc32(0, bytes.data(), static_cast<uInt>(bytes.size())));
}

struct ZipArchive::Archive {
  std::vector<uint8_t> bytes;
  unzFile file = nullptr;
  explicit Archive(std::vector<uint8_t> content) : bytes(std::move(content)) {
    auto functions = MemoryFunctions(&bytes, [](void* memory, const void*, int) -> void* {
      auto& content = *static_cast<std::vector<uint8_t>*>(memory);
      return content.empty() ? nullptr : fmemopen(content.data(), content.size(), "rb");
    });
    file = unzOpen2_64("", &functions);
  }
  ~Archive() {
    if (file) unzClose(file);
  }
};

ZipArchive::ZipArchive(std::vector<uint8_t> bytes) : archive(std::make_unique<Archive>(std::move(bytes))) {
  unzFile file = archive->file;
  for (int result = file ? unzGoToFirstFile(file) : UNZ_BADZIPFILE; result == UNZ_OK; result = unzGoToNextFile(file)) {
    unz_file_info64 info{};
    unz64_file_pos place{};
    unzGetCurrentFileInfo64(file, &info, nullptr, 0, nullptr, 0, nullptr, 0);
    std::string name(info.size_filename, '\0');
    unzGetCurrentFileInfo64(file, &info, name.data(), name.size(), nullptr, 0, nullptr, 0);
    unzGetFilePos64(file, &place);
    places.try_emplace(std::move(name), place.pos_in_zip_directory, place.num_of_file);
  }
}
ZipArchive::ZipArchive(const std::filesystem::path& file)
    : ZipArchive(ReadFile(file).value_or(std::vector<uint8_t>())) {}
ZipArchive::~ZipArchive() = default;

std::vector<std::string> ZipArchive::names() const {
  std::vector<std::string> names;
  for (auto& [name, place] : places) names.push_back(name);
  return names;
}

std::optional<std::vector<uint8_t>> ZipArchive::Read(std::string_view name) {
  auto found = places.find(name);
  if (found == places.end()) return std::nullopt;
  unz64_file_pos place{found->second.first, found->second.second};
  unz_file_info64 info{};
  if (unzGoToFilePos64(archive->file, &place) != UNZ_OK ||
      unzGetCurrentFileInfo64(archive->file, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) {
    return std::nullopt;
  }
  constexpr size_t highestCompression = 1032, largestFile = 256 << 20;
  if (info.uncompressed_size > largestFile) return std::nullopt;
  if (info.uncompressed_size / highestCompression > archive->bytes.size()) return std::nullopt;
  if (unzOpenCurrentFile(archive->file) != UNZ_OK) return std::nullopt;
  std::vector<uint8_t> bytes(info.uncompressed_size);
  int count = unzReadCurrentFile(archive->file, bytes.data(), static_cast<unsigned>(bytes.size()));
  bool intact = unzCloseCurrentFile(archive->file) == UNZ_OK && count == static_cast<int>(bytes.size());
  return intact ? std::optional(std::move(bytes)) : std::nullopt;
}

struct ZipWriter::Archive {
  char* bytes = nullptr;
  size_t size = 0;
  zipFile file = nullptr;
  Archive() {
    auto functions = MemoryFunctions(this, [](void* memory, const void*, int) -> void* {
      auto* self = static_cast<Archive*>(memory);
      return open_memstream(&self->bytes, &self->size);
    });
    file = zipOpen2_64("", APPEND_STATUS_CREATE, nullptr, &functions);
  }
  ~Archive() {
    Close();
    free(bytes);
  }
  void Close() {
    if (file) zipClose(std::exchange(file, nullptr), nullptr);
  }
};

ZipWriter::ZipWriter() : archive(std::make_unique<Archive>()) {}
ZipWriter::~ZipWriter() = default;

void ZipWriter::Add(const std::string& name, std::span<const uint8_t> bytes) {
  zip_fileinfo info{.dosDate = 0x210000};  // the earliest date there is, so that equal files make equal archives
  zipOpenNewFileInZip(archive->file, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6);
  zipWriteInFileInZip(archive->file, bytes.data(), static_cast<unsigned>(bytes.size()));
  zipCloseFileInZip(archive->file);
}
void ZipWriter::Add(const std::string& name, std::string_view text) {
  Add(name, std::span(reinterpret_cast<const uint8_t*>(text.data()), text.size()));
}

std::vector<uint8_t> ZipWriter::Finish() {
  archive->Close();
  return {archive->bytes, archive->bytes + archive->size};
}

}  // namespace engine
