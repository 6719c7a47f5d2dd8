#pragma once

#include <cstdint>

// The driver calls of the meter's USB serial chip. Behind them stands the chip itself or, when the
// environment variable METER_SOCKET names a Unix stream socket, whatever answers there with the
// same bytes. No call waits for bytes to arrive; a device that is gone is an error status, and
// every count is then 0.

using FT_STATUS = std::uint32_t;
using FT_HANDLE = std::uintptr_t;

inline constexpr FT_STATUS FT_OK = 0;
inline constexpr FT_STATUS FT_INVALID_HANDLE = 1;
inline constexpr FT_STATUS FT_DEVICE_NOT_FOUND = 2;
inline constexpr FT_STATUS FT_DEVICE_NOT_OPENED = 3;  // another program has it
inline constexpr FT_STATUS FT_IO_ERROR = 4;
inline constexpr FT_STATUS FT_DEVICE_FORBIDDEN = 100;  // to this user

inline constexpr std::uint32_t FT_OPEN_BY_DESCRIPTION = 2;
inline constexpr std::uint32_t FT_PURGE_RX = 1;
inline constexpr std::uint32_t FT_PURGE_TX = 2;

// The first device with exactly this product description; no other kind of search is known.
FT_STATUS FT_OpenEx(const char* description, std::uint32_t flags, FT_HANDLE* handle);
FT_STATUS FT_Close(FT_HANDLE handle);

FT_STATUS FT_ResetDevice(FT_HANDLE handle);
// Milliseconds. Reading never waits, whatever it says here.
FT_STATUS FT_SetTimeouts(FT_HANDLE handle, std::uint32_t read, std::uint32_t write);
FT_STATUS FT_SetBaudRate(FT_HANDLE handle, std::uint32_t rate);
FT_STATUS FT_SetDataCharacteristics(FT_HANDLE handle, std::uint8_t wordLength,
                                    std::uint8_t stopBits, std::uint8_t parity);
FT_STATUS FT_SetFlowControl(FT_HANDLE handle, std::uint16_t flow, std::uint8_t xon,
                            std::uint8_t xoff);
FT_STATUS FT_Purge(FT_HANDLE handle, std::uint32_t queues);

FT_STATUS FT_Write(FT_HANDLE handle, const void* data, std::uint32_t count, std::uint32_t* written);
FT_STATUS FT_GetQueueStatus(FT_HANDLE handle, std::uint32_t* waiting);
FT_STATUS FT_Read(FT_HANDLE handle, void* data, std::uint32_t count, std::uint32_t* read);
