/*
 * Runs the benchmarks named in the arguments, or all of them without arguments, in the order of
 * the list rather than of the arguments.
 */
using Vantrel.Bench;

// dotnet run -c Release --project bench [-- NAME …]
(string Name, Action Run)[] benchmarks =
[
    ("match-speed", MatchSpeed.Run),
    ("match-balance", MatchBalance.Run),
    ("start", Start.Run),
    ("server", ServerAnswers.Run),
    ("frames", FrameTimes.Run),
    ("match-frames", MatchFrames.Run),
    ("lists", ListOpening.Run),
];

foreach (var (name, run) in benchmarks)
{
    if (args.Length > 0 && !args.Contains(name)) continue;
    Console.WriteLine($"\n{name}");
    run();
}
