// What every art program needs to write its results: files, and work spread over the processor's cores.
// The same input always gives the same bytes, whatever the number of cores.
#pragma once

#include <cstddef>
#include <filesystem>
#include <functional>
#include <span>
#include <string_view>

namespace art {

// Writes the file and makes its folders. Ends the program with a message when it cannot, and when two
// descriptions have made a file of one name.
void WriteFile(const std::filesystem::path& path, std::span<const std::byte> bytes);
void WriteFile(const std::filesystem::path& path, std::string_view text);

// Runs work(0) to work(count - 1) on all cores, or on as many threads as ART_THREADS says, and returns when
// all are done.
void Parallel(int count, const std::function<void(int)>& work);

}  // namespace art
