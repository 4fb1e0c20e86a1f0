/*
 * Maps a whole file read-only and unmaps it when the last Shared lets go.
 */
#include "engine/core/files/MappedFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Com::Velquor {

MappedFile::Shared MappedFile::Open(const std::string& path) {
    const int descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return nullptr;
    struct stat status {};
    const std::size_t size = fstat(descriptor, &status) == 0 ? status.st_size : 0;
    // A size of 0, from an empty file or a failed fstat, makes mmap fail, which leads to the null
    // result below.
    void* mapping = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, descriptor, 0);
    // The mapping stays valid after its descriptor is closed.
    close(descriptor);
    if (mapping == MAP_FAILED) return nullptr;
    return Shared(new MappedFile({static_cast<const char*>(mapping), size}));
}

MappedFile::~MappedFile() { munmap(const_cast<char*>(bytes.data()), bytes.size()); }

void MappedFile::Forget() const { madvise(const_cast<char*>(bytes.data()), bytes.size(), MADV_DONTNEED); }

}
