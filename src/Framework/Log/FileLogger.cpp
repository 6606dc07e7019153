/*
 * Writes log lines to a file named after its start time and limits what the log folder holds. Each
 * logger enters a shared list when built, and the static functions flush, close or update all on
 * that list. Lines collect in the stream until enough bytes or enough time have passed. If writing
 * fails, the file is reopened once; if that fails too, the logger stays silent from then on.
 */
#include "Framework/Log/FileLogger.h"

#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/DateTime.h"

#include <algorithm>
#include <cstring>
#include <filesystem>

namespace fs = std::filesystem;

// Holds plain pointers without owning them. The constructor enters a logger and the destructor
// takes it out, so no entry outlives its logger.
static std::vector<FileLogger*> list;

static void DeleteOldFiles(const fs::path& folder)
{
    std::error_code failure;
    std::vector<fs::directory_entry> files;
    for (const auto& entry : fs::directory_iterator(folder, failure))
        if (entry.is_regular_file(failure))
            files.push_back(entry);
    // Newest first, so the running total spares recent files. With a capacity of 10 and sizes 4, 5
    // and 3 the totals are 4, 9 and 12, and just the third file goes.
    std::ranges::sort(files, std::greater<>(), [&](const auto& file) { return file.last_write_time(failure); });
    uint64_t total = 0;
    for (const auto& file : files) {
        total += file.file_size(failure);
        if (total > FileLogger::CapacityForLogFileStorage)
            fs::remove(file.path(), failure);
    }
}

FileLogger::FileLogger()
{
    list.push_back(this);
    const std::string folder = QvApplication::safeDataPath() + "/ClientLog";
    std::error_code failure;
    fs::create_directories(folder, failure);
    // Runs before the new file is opened, so that file is not among those that may be deleted.
    DeleteOldFiles(folder);

    const DateTime now = DateTime::Now();
    _currFileTitleName = folder
        + Format("/log_{0}{1:00}{2:00}_{3:00}{4:00}{5:00}", now.GetYear(), now.GetMonth(), now.GetDay(), now.GetHour(),
            now.GetMinute(), now.GetSecond());
    Open(GetFileName(), std::ios::trunc);
}

FileLogger::~FileLogger() { std::erase(list, this); }

std::string FileLogger::GetFileName() const
{
    // The first file has no number; after one failed reopening the name ends in "_1.txt".
    return _currFileTitleName + (_reopenCnt ? "_" + std::to_string(_reopenCnt) : "") + ".txt";
}

void FileLogger::Log(const LogLine& line)
{
    // ReportFailure logs through QvDebug, which can lead back here. The _isReporting flag breaks
    // that circle.
    if (_hasError || _isReporting || !LogService::IsWanted(line.tag))
        return;
    const char letter = line.type == LogType::Log                       ? 'I'
        : line.type == LogType::Warning || line.type == LogType::Assert ? 'W'
                                                                        : 'E';
    const DateTime now = DateTime::Now();
    const std::string tag = line.tag == LogCat::None ? "" : Format("[{0}] ", line.tag);
    const std::string text = Format("{0:00}:{1:00}:{2:00} {3} {4}{5}\r\n", now.GetHour(), now.GetMinute(), now.GetSecond(),
        std::string_view(&letter, 1), tag, line.text);
    // After CloseAllFileLoggers the stream is closed, so the next line reopens the file by itself.
    // A line whose write failed is written again after reopening.
    if (_writer.is_open() && WriteText(text))
        return;
    _hasError = !Reopen();
    if (!_hasError)
        WriteText(text);
}

bool FileLogger::WriteText(const std::string& text)
{
    _writer.write(text.data(), std::streamsize(text.size()));
    _accumSize += int(text.size());
    // Counts bytes since the last flush. The stream is checked after this, because a full disk may
    // not show until buffered data is flushed.
    if (_accumSize > SizeForAutoFlush) {
        _accumSize = 0;
        _writer.flush();
    }
    if (!_writer)
        ReportFailure();
    return bool(_writer);
}

bool FileLogger::Open(const std::string& path, std::ios::openmode mode)
{
    // Opening a stream that is already open fails, so it is closed first.
    Close();
    _writer.open(path, std::ios::binary | std::ios::out | mode);
    if (!_writer)
        ReportFailure();
    return bool(_writer);
}

bool FileLogger::Reopen()
{
    // Appending to the same file keeps what it already holds. Only when that fails does a new
    // number start a fresh file.
    if (Open(GetFileName(), std::ios::app))
        return true;
    _reopenCnt++;
    return Open(GetFileName(), std::ios::trunc);
}

void FileLogger::ReportFailure()
{
    _isReporting = true;    // the report goes to the other loggers only
    QvDebug::Error(Format("{0}: {1}", GetFileName(), std::strerror(errno)));
    _isReporting = false;
}

void FileLogger::Flush()
{
    _writer.flush();
    _accumSize = 0;
    _lastFlushTime = _localTime;
}

void FileLogger::Close()
{
    _writer.close();
    // Closing a stream that is not open sets its fail bit, and earlier errors linger as well;
    // clearing them lets the next open and write count on their own.
    _writer.clear();
}

void FileLogger::OnUpdate(float deltaTime)
{
    _localTime += deltaTime;
    // The clock is the sum of the update times. A flush from elsewhere also resets the mark, so
    // the next timed one comes more than three seconds after the latest.
    if (_localTime > _lastFlushTime + 3)
        Flush();
}

void FileLogger::FlushAllFileLoggers() { std::ranges::for_each(list, &FileLogger::Flush); }
void FileLogger::CloseAllFileLoggers() { std::ranges::for_each(list, &FileLogger::Close); }
void FileLogger::UpdateAllFileLoggers(float deltaTime)
{
    for (FileLogger* logger : list)
        logger->OnUpdate(deltaTime);
}
