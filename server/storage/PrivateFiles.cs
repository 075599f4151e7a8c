namespace Vantrel.Server;

/// <summary>
/// Creates files and folders that only their owner can read, whatever the permissions of the parent folder are.
/// </summary>
static class PrivateFiles
{
    const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    public static void MakeFolder(string path)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, Owner | UnixFileMode.UserExecute);
    }

    /// <summary>Creates an empty file, or removes other users' permissions from an existing one.</summary>
    /// <param name="freeBytes">The number of bytes that must be free on the disk for a new file.</param>
    public static void Make(string path, long freeBytes = 0)
    {
        var options = new FileStreamOptions
        {
            Mode = FileMode.CreateNew,
            Access = FileAccess.Write,
            PreallocationSize = freeBytes,
        };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = Owner;
        // an existing file may be an open database: opening and closing it here would release SQLite's lock
        if (!File.Exists(path))
            new FileStream(path, options).Dispose();
        else if (!OperatingSystem.IsWindows() && File.GetUnixFileMode(path) != Owner)
            File.SetUnixFileMode(path, Owner);
    }
}
