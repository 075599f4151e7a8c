using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantrel.Server;

/// <summary>Thrown when the world can't be opened or stored. The message is shown to the manager, and says why and what helps.</summary>
public sealed class StorageException(string message, Exception? cause = null) : IOException(message, cause)
{
    internal static StorageException Of(Exception cause, string folder) => cause as StorageException ?? new(cause switch
    {
        SqliteException { SqliteErrorCode: raw.SQLITE_BUSY or raw.SQLITE_LOCKED } =>
            $"Another server is using the world in {folder}. Please close it first!",
        SqliteException { SqliteErrorCode: raw.SQLITE_FULL } or IOException { HResult: NoSpace or NoSpaceOnWindows } =>
            "The disk is full, so nothing can be saved. Nothing is lost either: please make room, and try again!",
        UnauthorizedAccessException or SqliteException { SqliteErrorCode: raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN or raw.SQLITE_PERM } =>
            $"Your world lies in {folder}, but Vantrel may not write there. Please allow it, and try again!",
        _ when File.Exists(folder) => $"A file is in the place of the folder {folder}, where your world belongs. Please move it away, and try again!",
        _ => $"The disk lets nobody use the world in {folder}: {cause.Message}",
    }, cause);

    const int NoSpace = 28, NoSpaceOnWindows = unchecked((int)0x80070070);
}

/// <summary>Thrown when a file doesn't hold a complete world.</summary>
/// <param name="what">What is wrong, worded so that it can follow "The file of your world", such as "is empty".</param>
sealed class DamagedWorldException(string what, Exception? cause = null) : Exception(what, cause);
