/*
 * Finds the trials by reflection, and runs the one named on the command line for each wanted club,
 * several clubs at a time. Each club gets its own session, but the trial object and the findings
 * are shared by the parallel runs. The saved worlds are created before that, while only one thread
 * is running.
 */
using System.IO.Enumeration;
using Vantrel.Trials;

// dotnet run -c Release --project trials [-- NAME [SEED [MINUTES]] [CLUB … PAGE …]], such as: -- refusals 7 5
// 'newcomer*' ToGym
var trials = typeof(Trial)
    .Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Trial)))
    .ToDictionary(type => type.Name.ToLowerInvariant(), type => (Trial)Activator.CreateInstance(type)!);
// The keys are in lower case and the lookup is exact, so "Refusals" only prints the list.
if (args is not [var name, .. var rest] || !trials.TryGetValue(name, out var trial))
{
    foreach (var (trialName, listedTrial) in trials)
        Console.WriteLine($"{trialName, -12} {listedTrial.Question}");
    return;
}
// The order matters: "7 5 ToGym" gives seed 7, then 5 minutes, and leaves ToGym as a pattern. A
// single number is the seed.
int seed = TakeNumber(ref rest) ?? Random.Shared.Next(1000);
int minutes = TakeNumber(ref rest) ?? 5;
var pages = rest.Where(word => word.StartsWith("To")).ToList();
var clubs = rest.Where(word => !word.StartsWith("To")).ToList();
var findings = new Findings();
Console.WriteLine($"{name} {seed}: {trial.Question}");
SavedWorlds.CreateIfMissing();
Parallel.ForEach(
    ClubScenario.All.Where(club => IsWanted(clubs, club.Name)),
    new() { MaxDegreeOfParallelism = Environment.ProcessorCount },
    club =>
    {
        // A fault ends the run of this club only. If it escaped, the loop would start no more
        // clubs, and the summary would not be printed.
        try
        {
            using var session = new TrialSession(club, seed, TimeSpan.FromMinutes(minutes), findings);
            session.Pages.RemoveAll(page => !IsWanted(pages, page.GetType().Name));
            trial.Run(session);
        }
        catch (Exception fault) when (fault is not OutOfMemoryException)
        {
            findings.Report("FAILED", $"{club.Name}: {fault}");
        }
    }
);
findings.PrintSummary();

// Without patterns, everything is wanted. Upper and lower case are treated alike.
static bool IsWanted(List<string> patterns, string name) =>
    patterns.Count == 0 || patterns.Exists(pattern => FileSystemName.MatchesSimpleExpression(pattern, name));

// removes the first word if it is a number, and returns it
static int? TakeNumber(ref string[] words)
{
    if (words is not [var first, .. var rest] || !int.TryParse(first, out int number))
        return null;
    words = rest;
    return number;
}
