using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantrel.Bench;

/// <summary>The measured prototype that the game's window must not fall behind: a program of its own in a folder beside the repo.</summary>
sealed partial class Prototype : IDisposable
{
    const string Folder = "shared/prototype/window";

    readonly string copy;

    Prototype(string copy) => this.copy = copy;

    /// <summary>Builds it; null when it isn't there.</summary>
    public static Prototype? Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            var source = Path.Combine(folder.FullName, Folder);
            if (!Directory.Exists(source)) continue;
            var copy = Directory.CreateTempSubdirectory("prototype").FullName;
            foreach (var file in Directory.GetFiles(source)) File.WriteAllBytes(Path.Combine(copy, Path.GetFileName(file)), File.ReadAllBytes(file));
            Tool.Run("dotnet", "build", copy, "-c", "Release", "-o", Path.Combine(copy, "out"));
            return new(copy);
        }
        return null;
    }

    /// <summary>Its median and 95th percentile on the page of that number, in milliseconds a frame.</summary>
    public (double Median, double Slow) Measure(int page, int width, int height)
    {
        var found = Figures.Match(Tool.Run("dotnet", Path.Combine(copy, "out", "Proto.dll"), "--bench", "all", "--page", $"{page}", "--size", $"{width}x{height}"));
        return (Number(found.Groups[1]), Number(found.Groups[2]));
    }

    public void Dispose() => Directory.Delete(copy, recursive: true);

    [GeneratedRegex(@"median ([\d.]+) p95 ([\d.]+) ms")]
    private static partial Regex Figures { get; }

    static double Number(Group group) => double.Parse(group.Value, CultureInfo.InvariantCulture);
}
