namespace Vantrel.Server;

/// <summary>Files that nobody but their owner can read, whatever the rights of their folder are.</summary>
static class PrivateFiles
{
    const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    public static void MakeFolder(string path)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, Owner | UnixFileMode.UserExecute);
    }

    /// <summary>Makes an empty file, or takes the rights of others from one that is there.</summary>
    /// <param name="room">How many bytes the disk has to have free for a new one.</param>
    public static void Make(string path, long room = 0)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, PreallocationSize = room };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = Owner;
        // an open file isn't touched: that would end SQLite's hold of it
        if (!File.Exists(path)) new FileStream(path, options).Dispose();
        else if (!OperatingSystem.IsWindows() && File.GetUnixFileMode(path) != Owner) File.SetUnixFileMode(path, Owner);
    }
}
