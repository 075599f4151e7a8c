namespace Vantrel.Server;

/// <summary>
/// The best four of a league play for its cup. The first two have a second chance: who loses the first tie meets the winner
/// of the eliminator for the last place in the final. Who stands higher in the table plays at home, and goes on after a tie.
/// </summary>
sealed class Playoffs(World world)
{
    public const int Clubs = 4;

    public const string WordsForFinalist = "We are in the final of the cup! It begins in";

    /// <summary>Those that are planned, in the order qualifier one, eliminator, qualifier two, final.</summary>
    public List<LeagueMatch> Of(ClubLeague league) =>
        [.. world.MatchesIn[league.Id].Where(match => match.Season == league.Season && match.Round >= league.Rounds)];

    /// <summary>Plans the ties that have become known.</summary>
    public void Plan(ClubLeague league)
    {
        var ties = Of(league);
        switch (ties.Count)
        {
            case 0:
                Add(league.Table[0].ClubId, league.Table[1].ClubId);
                Add(league.Table[2].ClubId, league.Table[3].ClubId);
                break;
            case 2: Add(ties[0].LoserOfTie, ties[1].WinnerOfTie); break;
            case 3: Add(ties[0].WinnerOfTie, ties[2].WinnerOfTie); break;
        }

        void Add(int a, int b)
        {
            bool isFirst = league.Table.FindIndex(standing => standing.ClubId == a) < league.Table.FindIndex(standing => standing.ClubId == b);
            world.Fixtures.Add(league, league.RoundsPlayed, isFirst ? a : b, isFirst ? b : a);
        }
    }

    /// <summary>The club that is in the final already while the other one isn't known yet; 0: there is none.</summary>
    public int Finalist(ClubLeague league) => Of(league) is { Count: < 4 } and [{ Status: MatchStatus.Ended } first, ..] ? first.WinnerOfTie : 0;

    public int SecondsToFinal(ClubLeague league) => world.Clock.SecondsTo(league.StartOf(league.AllRounds - 1));

    /// <summary>The four clubs, the winner of the cup first. Without a final they stay as they stand in the table.</summary>
    public IEnumerable<int> Ranking(ClubLeague league) => Of(league) is [_, var eliminator, var second, { Status: MatchStatus.Ended } final]
        ? [final.WinnerOfTie, final.LoserOfTie, second.LoserOfTie, eliminator.LoserOfTie]
        : league.Table.Take(Clubs).Select(standing => standing.ClubId);
}

sealed partial class World
{
    public Playoffs Playoffs => field ??= Part<Playoffs>();
}
