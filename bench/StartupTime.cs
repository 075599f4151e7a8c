using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantrel.Bench;

/// <summary>
/// Measures how soon ./play shows the game's first frame and its first usable page, and how much processor time the
/// game takes at rest.
/// </summary>
static partial class StartupTime
{
    const int Rounds = 5;

    [GeneratedRegex(@"first frame (\d+) ms.*?first page (\d+) ms.*?([\d.]+) ms of processor", RegexOptions.Singleline)]
    private static partial Regex Figures { get; }

    public static void Run()
    {
        Play("--help"); // builds the game
        var folder = Directory.CreateTempSubdirectory("start");
        var rounds = Enumerable
            .Range(0, Rounds)
            .Select(_ => Figures.Match(Play("--measure", "--data", folder.FullName)))
            .ToList();
        folder.Delete(recursive: true);
        ConsoleTable.Header("starting the game", "median", "slowest");
        PrintRow("first frame, ms", 1, "0");
        PrintRow("first page, ms", 2, "0");
        PrintRow("idle processor, ms per second", 3, "0.0");

        // the group is the number of the figure in the regular expression
        void PrintRow(string name, int group, string format)
        {
            var figures = rounds
                .Select(round => double.Parse(round.Groups[group].Value, CultureInfo.InvariantCulture))
                .Order()
                .ToList();
            ConsoleTable.Row(
                name,
                figures[Rounds / 2].ToString(format, CultureInfo.InvariantCulture),
                figures[^1].ToString(format, CultureInfo.InvariantCulture)
            );
        }
    }

    static string Play(params string[] options)
    {
        var repo = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(repo!.FullName, "play")))
            repo = repo.Parent;
        return CommandLine.Run(Path.Combine(repo.FullName, "play"), options);
    }
}
