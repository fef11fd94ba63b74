#pragma once

#include <cstdint>

// Questions about the device that this platform doesn't answer: null and 0 mean "unknown". The memory in use
// comes from `WUX::MemoryUsageService`.
struct UIDeviceInfo {
    static const char* getSysInfoByName(const char*) { return nullptr; }
    static const char* platform() { return nullptr; }
    static const char* hwmodel() { return nullptr; }
    static const char* platformString() { return nullptr; }
    static const char* platformCode() { return nullptr; }
    static int platformType() { return 0; }
    static uint64_t getSysInfo(int) { return 0; }
    static uint64_t cpuFrequency() { return 0; }
    static uint64_t busFrequency() { return 0; }
    static uint64_t totalMemory() { return 0; }
    static uint64_t userMemory() { return 0; }
    static uint64_t getResidentMemorySize() { return 0; }
    static void showMem(const char*) {}
    static void logToLocalFile(bool, int, bool) {}
};

inline double totalDiskSpace() { return 0; }
inline double freeDiskSpace() { return 0; }
inline const char* macaddress() { return nullptr; }
