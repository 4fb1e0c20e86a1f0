/*
 * Turns each analytics call into a line of JSON, collects the lines in memory and appends them to
 * a file. Send writes at once when 64 KiB are waiting, and otherwise relies on a flush one second
 * later. Flush also replaces a file that has grown too large.
 */
#include "game/analytics/sinks/JsonLinesAnalyticsSink.h"

#include "engine/core/JsonScanner.h"
#include "engine/core/Log.h"
#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"
#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr std::size_t MaxUnwritten = 64 << 10;

void Print(JsonPrinter& line, std::string_view key, const AnalyticsValue& value) {
    using enum AnalyticsValue::Type;
    line.Key(key);
    switch (value.GetType()) {
    case Absent: return line.Null();
    case Bool: return line.Bool(value.Whole());
    case Int32:
    case Int64: return line.Number(value.Whole());
    // Cast back to float because 0.1f widened to double is 0.10000000149011612.
    case Float32: return line.Number(float(value.Real()));
    case Float64: return line.Number(value.Real());
    default: return line.Text(value.TextOrName());
    }
}

void PrintAll(JsonPrinter& line, std::string_view name, const AnalyticsData* data) {
    // Null data leaves the key out, while empty data gives an empty object.
    if (!data) return;
    line.Key(name);
    line.Open('{');
    for (const auto& [key, value] : *data) Print(line, key, value);
    line.Close('}');
}

}

std::string JsonLinesAnalyticsSink::DefaultPath() { return Files::Combine(Device::DataFolder(), "analytics.jsonl"); }

// Leaves out accountKey, which must never be stored.
void JsonLinesAnalyticsSink::Send(AnalyticsService service, const AnalyticsCall& call) {
    JsonPrinter line(false);
    line.Open('{');
    Print(line, "time", ServerTime::UtcNow().UnixMilliseconds());
    Print(line, "service", service);
    Print(line, "call", call.function);
    for (const auto& [name, value] : call.arguments) Print(line, name, value);
    PrintAll(line, "properties", call.properties);
    PrintAll(line, "userProperties", call.userProperties);
    line.Close('}');
    unwritten.append(line.Take()) += '\n';

    // A flush already under way to run is not postponed by further lines.
    if (unwritten.size() >= MaxUnwritten) Flush();
    else if (!comingFlush) comingFlush = CallAfter(1, {this, &JsonLinesAnalyticsSink::Flush});
}

// If the file can't be written, the lines are lost, and the game goes on.
void JsonLinesAnalyticsSink::Flush() {
    if (unwritten.empty()) return;
    try {
        if (Files::Size(path) >= MaxFileSize) Files::Move(path, path + ".old");
        Files::Append(path, unwritten, Files::Access::OwnerOnly);
    } catch (const FileError& error) {
        Log::Warning(error.what());
    }
    // Cleared after a failure too, or the text would grow without limit while the file can't be
    // written.
    unwritten.clear();
}

}
