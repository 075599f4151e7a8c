using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vantrel.Server;

/// <summary>
/// Thrown when the world can't be opened or stored. The message tells the manager why, and what to do.
/// </summary>
public sealed class StorageException(string message, Exception? cause = null) : IOException(message, cause)
{
    internal static StorageException Create(Exception cause, string folder) =>
        cause as StorageException ?? new(Explain(cause, folder), cause);

    static string Explain(Exception cause, string folder) =>
        cause switch
        {
            SqliteException { SqliteErrorCode: raw.SQLITE_BUSY or raw.SQLITE_LOCKED } =>
                $"Another server is using the world in {folder}. Please close it first!",
            SqliteException { SqliteErrorCode: raw.SQLITE_FULL }
            or IOException { HResult: NoSpace or NoSpaceOnWindows } =>
                "The disk is full, so your world can't be saved. Nothing is lost: please free some space, and try again!",
            UnauthorizedAccessException
            or SqliteException { SqliteErrorCode: raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN or raw.SQLITE_PERM } =>
                $"Vantrel can't write in your world's folder, {folder}. Please allow it to, and try again!",
            _ when File.Exists(folder) =>
                $"There's a file where your world's folder should be: {folder}. Please move it, and try again!",
            _ => $"The world in {folder} can't be used: {cause.Message}",
        };

    const int NoSpace = 28;
    const int NoSpaceOnWindows = unchecked((int)0x80070070);
}

/// <summary>Thrown when a file doesn't hold a complete world.</summary>
/// <param name="what">What is wrong, worded so that it can follow "Your world's file", such as "is empty".</param>
sealed class DamagedWorldException(string what, Exception? cause = null) : Exception(what, cause);
