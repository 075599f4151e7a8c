using System.Text;

namespace Vantrel.Desktop;

/// <summary>The link with which the program was called. It waits in the game's folder, where a game that runs already finds it too.</summary>
public static class CalledLink
{
    public static void Leave(string folder, string link) => WholeFile.Write(In(folder), Encoding.UTF8.GetBytes(link));

    /// <summary>It is followed once; empty: there is none.</summary>
    public static string Take(string folder)
    {
        string path = In(folder);
        if (!File.Exists(path)) return "";
        string link = File.ReadAllText(path);
        File.Delete(path);
        return link;
    }

    static string In(string folder) => Path.Combine(folder, "link");
}
