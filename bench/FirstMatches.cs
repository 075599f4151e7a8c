using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Measures how often new managers win their first ten matches on the ladder, and their matches in the warm-up cup.
/// They play the cup after their first ladder match, as the game suggests.
/// </summary>
static class FirstMatches
{
    const int Worlds = 4;
    const int Careers = 60;
    const int Matches = 10;

    /// <summary>
    /// The number of chases that a new manager plays first on the ladder. Each has a column of its own in the table.
    /// </summary>
    const int Chases = 2;

    static readonly string[] offers = ["easier", "even", "harder"];

    /// <summary>A way of playing: see <see cref="SimulatedCaptain"/>.</summary>
    sealed record Newcomer(string Name, float Error, float FollowsAdvice);

    static readonly Newcomer[] newcomers = [new("blind", 5, 0), new("fair", .12f, .7f), new("good", .05f, 1)];

    /// <param name="Number">The number of the ladder match, starting with 0. The cup's rounds follow with higher
    /// numbers.</param>
    readonly record struct PlayedMatch(int Number, bool IsWon);

    public static void Run()
    {
        ConsoleTable.Header(
            "won by newcomers, match by match",
            "chase 1",
            "chase 2",
            $"{Chases + 1} to {Matches}",
            "quarter",
            "semi",
            "final"
        );
        foreach (var newcomer in newcomers)
            for (int offer = 0; offer < offers.Length; offer++)
                PrintWins(newcomer, offer);
    }

    static void PrintWins(Newcomer newcomer, int offer)
    {
        var matchesByColumn = Enumerable
            .Range(1, Worlds)
            .AsParallel()
            .SelectMany(seed => PlayCareers(newcomer, offer, (ulong)seed))
            .GroupBy(match => ColumnOf(match.Number))
            .OrderBy(matches => matches.Key);
        var winRates = matchesByColumn.Select(matches => $"{matches.Average(match => match.IsWon ? 1 : 0):P0}");
        ConsoleTable.Row($"{newcomer.Name} hand, {offers[offer]}", [.. winRates]);
    }

    /// <summary>All ladder matches after the chases share a column.</summary>
    static int ColumnOf(int matchNumber) => matchNumber is >= Chases and < Matches ? Chases : matchNumber;

    /// <param name="offer">The index in <see cref="offers"/> of the opponents that the newcomer chooses.</param>
    static List<PlayedMatch> PlayCareers(Newcomer newcomer, int offer, ulong seed)
    {
        using var simulation = new SimulatedWorld(seed);
        var world = simulation.World;
        var captain = new SimulatedCaptain(newcomer.Error, newcomer.FollowsAdvice, new(seed));
        var matches = new List<PlayedMatch>();
        var ladder = world.MatchKinds.Find<LadderMatches>();
        var cup = world.MatchKinds.Find<WarmUpMatches>();
        var manager = new SimulatedManager(world).Manager;
        for (int career = 0; career < Careers; career++)
        {
            ResetClub(world, manager);
            for (int i = 0; i < Matches; i++)
            {
                if (i == 1)
                    PlayWarmUpCup();
                int teamSize = ladder.IsChase(manager) ? LineupRules.Eleven : FiveOverSides.Size;
                var opponents = world.Ladder.OpponentsOf(manager, wantsOthers: true, teamSize);
                Play(i, world.Ladder.Challenge(manager, opponents[offer].Id));
            }
        }
        return matches;

        void PlayWarmUpCup()
        {
            while (cup.IsOpen(manager))
            {
                int round = manager.WarmUp.Won;
                Play(Matches + round, cup.Start(manager));
            }
        }

        void Play(int number, FiveOverMatch match)
        {
            captain.Play(match, world);
            matches.Add(new(number, match.IsWon));
        }
    }

    /// <summary>Resets the club, as if its manager had never played.</summary>
    static void ResetClub(World world, Manager manager)
    {
        foreach (var match in world.FiveOverMatches.MatchesOf(manager))
        {
            world.PlayedMatches.Remove(world.PlayedMatches[match.Id]);
            world.FiveOvers.Remove(match);
        }
        manager.FiveOvers = new() { Season = world.Calendar.Season };
        manager.WarmUp = new();
        manager.Reputation = Newcomers.Reputation;
        foreach (var player in world.PlayersOf(world.Clubs[manager.ClubId]))
            player.Experience = 0;
    }
}
