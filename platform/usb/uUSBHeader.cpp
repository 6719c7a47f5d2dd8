#include "uUSBHeader.h"

#include <cstdlib>

#include "Handle.h"
#include "UsbPort.h"

namespace {

struct OpenPort {
  std::unique_ptr<UsbPort> port;
  int writeTimeout = 0;
};

HandleTable<OpenPort> openPorts;

OpenPort* Find(FT_HANDLE handle) {
  return openPorts.Find(static_cast<std::uint32_t>(handle));
}

template <class Call>
FT_STATUS CallPort(FT_HANDLE handle, Call call) {
  const OpenPort* const open = Find(handle);
  if (!open) return FT_INVALID_HANDLE;
  return call(*open->port) ? FT_OK : FT_IO_ERROR;
}

FT_STATUS Open(const char* description, std::unique_ptr<UsbPort>& port) {
  const char* const socket = std::getenv("METER_SOCKET");
  return socket && *socket ? OpenSocketPort(socket, port) : OpenChipPort(description, port);
}

}  // namespace

FT_STATUS FT_OpenEx(const char* description, std::uint32_t flags, FT_HANDLE* handle) {
  *handle = 0;
  if (flags != FT_OPEN_BY_DESCRIPTION) return FT_DEVICE_NOT_FOUND;
  std::unique_ptr<UsbPort> port;
  const FT_STATUS status = Open(description, port);
  if (port) *handle = openPorts.Add(new OpenPort{std::move(port)});
  return status;
}

FT_STATUS FT_Close(FT_HANDLE handle) {
  const std::unique_ptr<OpenPort> open(Find(handle));
  if (!open) return FT_INVALID_HANDLE;
  openPorts.Remove(static_cast<std::uint32_t>(handle));
  return FT_OK;
}

FT_STATUS FT_ResetDevice(FT_HANDLE handle) {
  return CallPort(handle, [](UsbPort& port) { return port.Reset(); });
}

FT_STATUS FT_SetTimeouts(FT_HANDLE handle, std::uint32_t, std::uint32_t write) {
  OpenPort* const open = Find(handle);
  if (!open) return FT_INVALID_HANDLE;
  open->writeTimeout = static_cast<int>(write);
  return FT_OK;
}

FT_STATUS FT_SetBaudRate(FT_HANDLE handle, std::uint32_t rate) {
  return CallPort(handle, [&](UsbPort& port) { return port.SetBaudRate(static_cast<int>(rate)); });
}

FT_STATUS FT_SetDataCharacteristics(FT_HANDLE handle, std::uint8_t wordLength,
                                    std::uint8_t stopBits, std::uint8_t parity) {
  return CallPort(handle, [&](UsbPort& port) {
    return port.SetDataCharacteristics(wordLength, stopBits, parity);
  });
}

FT_STATUS FT_SetFlowControl(FT_HANDLE handle, std::uint16_t flow, std::uint8_t xon,
                            std::uint8_t xoff) {
  return CallPort(handle, [&](UsbPort& port) { return port.SetFlowControl(flow, xon, xoff); });
}

FT_STATUS FT_Purge(FT_HANDLE handle, std::uint32_t queues) {
  return CallPort(handle, [&](UsbPort& port) {
    return (!(queues & FT_PURGE_RX) || port.PurgeReceived()) &&
           (!(queues & FT_PURGE_TX) || port.PurgeSent());
  });
}

FT_STATUS FT_Write(FT_HANDLE handle, const void* data, std::uint32_t count,
                   std::uint32_t* written) {
  *written = 0;
  const OpenPort* const open = Find(handle);
  if (!open) return FT_INVALID_HANDLE;
  *written = static_cast<std::uint32_t>(
      open->port->Write({static_cast<const std::uint8_t*>(data), count}, open->writeTimeout));
  return *written == count ? FT_OK : FT_IO_ERROR;
}

FT_STATUS FT_GetQueueStatus(FT_HANDLE handle, std::uint32_t* waiting) {
  *waiting = 0;
  return CallPort(handle, [&](UsbPort& port) {
    const auto count = port.Waiting();
    *waiting = static_cast<std::uint32_t>(count.value_or(0));
    return count.has_value();
  });
}

FT_STATUS FT_Read(FT_HANDLE handle, void* data, std::uint32_t count, std::uint32_t* read) {
  *read = 0;
  return CallPort(handle, [&](UsbPort& port) {
    *read = static_cast<std::uint32_t>(port.Read({static_cast<std::uint8_t*>(data), count}));
    return *read > 0 || count == 0 || port.Waiting().has_value();
  });
}
