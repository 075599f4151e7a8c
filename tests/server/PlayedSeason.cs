namespace Vantrel.Server.Tests;

/// <summary>
/// A world in which all matches of the first season have been played, including the playoffs. The next season begins
/// within an hour of the world.
/// </summary>
public class PlayedSeason : ManagerTests
{
    /// <summary>The clubs that were in the final of their league before their opponent was known.</summary>
    internal readonly HashSet<(ClubLeague League, int ClubId)> EarlyFinalists = [];

    public PlayedSeason()
    {
        while (Leagues.Exists(league => !league.IsOver))
        {
            TestServer.Advance(TimeSpan.FromMinutes(.5));
            foreach (var league in Leagues)
                if (World.Playoffs.FinalistIdOf(league) is > 0 and var clubId)
                    EarlyFinalists.Add((league, clubId));
        }
    }

    /// <summary>All leagues except those of new clubs, whose seasons end at other times.</summary>
    internal List<ClubLeague> Leagues => [.. World.Leagues.Where(league => !league.IsOfNewcomers)];

    internal new World World => base.World;
    internal new Club OwnClub => base.OwnClub;
    internal List<string> LogLines => TestServer.LogLines;

    internal ClubMatch FinalOf(ClubLeague league) => World.Playoffs.MatchesOf(league)[Playoffs.Final];
}
