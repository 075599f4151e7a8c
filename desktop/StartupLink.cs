using System.Text;

namespace Vantrel.Desktop;

/// <summary>
/// Stores the link given on the command line as a file in the game's folder, where a game that is already running finds
/// it too.
/// </summary>
public static class StartupLink
{
    public static void Save(string folder, string link) =>
        AtomicFile.Write(GetPath(folder), Encoding.UTF8.GetBytes(link));

    /// <summary>
    /// Returns the link, or an empty string if there is none, and deletes it so that it is followed only once.
    /// </summary>
    public static string ReadAndDelete(string folder)
    {
        string path = GetPath(folder);
        if (!File.Exists(path))
            return "";
        string link = File.ReadAllText(path);
        File.Delete(path);
        return link;
    }

    static string GetPath(string folder) => Path.Combine(folder, "link");
}
