namespace Vantrel.Server;

/// <summary>
/// The playoffs, in which the best four clubs of a league play for its cup. The first two have a second chance: the
/// loser of their match meets the winner of the eliminator for the last place in the final. The club that is higher in
/// the table plays at home, and advances after a tie.
/// </summary>
sealed class Playoffs(World world)
{
    public const int ClubCount = 4;

    const int FirstQualifier = 0;
    const int Eliminator = 1;
    const int SecondQualifier = 2;

    static readonly string[] names = ["Qualifier 1", "Eliminator", "Qualifier 2", "Final"];

    public const string FinalistMessage = "We're in the cup final! It begins in";

    /// <summary>The explanation that follows the result of a tied match.</summary>
    public const string TieRule = "A tie goes to the club higher in the table";

    /// <summary>
    /// The matches that have been scheduled so far, in this order: first qualifier, eliminator, second qualifier,
    /// final.
    /// </summary>
    public List<ClubMatch> Of(ClubLeague league) =>
        [.. world.MatchesIn[league.Id].Where(match => match.Season == league.Season && match.Round >= league.Rounds)];

    /// <summary>
    /// The index of a match in its season's playoffs, in the order of <see cref="Of"/>. -1 for any other match.
    /// </summary>
    int IndexOf(ClubMatch match) =>
        world.Leagues.Find(match.LeagueId) is not { } league || match.Round < league.Rounds
            ? -1
            : world
                .MatchesIn[league.Id]
                .Where(one => one.Season == match.Season && one.Round >= league.Rounds)
                .ToList()
                .IndexOf(match);

    /// <summary>The name of a match in the playoffs, or empty for any other match.</summary>
    public string NameOf(ClubMatch match) => names.ElementAtOrDefault(IndexOf(match)) ?? "";

    /// <summary>
    /// What the result of a match in the playoffs means for both clubs. Empty until the match is over, and for any
    /// other match.
    /// </summary>
    public string MeaningOf(ClubMatch match)
    {
        int place = IndexOf(match);
        if (place < 0 || match.Status != MatchStatus.Ended)
            return "";
        string winner = world.Clubs[match.WinnerOfTie].Name;
        string loser = world.Clubs[match.LoserOfTie].Name;
        return (match.WinnerId == Match.NoTeam ? $"{TieRule}\n" : "")
            + place switch
            {
                FirstQualifier => $"{winner} are in the final\n{loser} have a second chance",
                Eliminator => $"{winner} play on\n{loser} are out",
                SecondQualifier => $"{winner} are in the final\n{loser} are out",
                _ => $"{winner} win the cup{(GoesUpToo(match) ? $"\n{loser} go up, too" : "")}",
            };
    }

    /// <summary>
    /// Whether the loser of the final is promoted as well. This also depends on the other leagues, so it is only known
    /// when all of them have played their finals.
    /// </summary>
    bool GoesUpToo(ClubMatch final) =>
        world.Leagues.All(league => league.IsOfNewcomers || league.IsOver && league.Season == final.Season)
        && world.Pyramid.Moves().Exists(move => move.Rises.Id == final.LoserOfTie);

    /// <summary>What the result means for one of the two clubs, in a few words.</summary>
    public string MeaningFor(Club club, ClubMatch match) =>
        (IndexOf(match), match.WinnerOfTie == club.Id) switch
        {
            (FirstQualifier or SecondQualifier, true) => "we're in the final",
            (FirstQualifier, false) => "we have a second chance",
            (Eliminator, true) => "we play on",
            (Eliminator or SecondQualifier, false) => "we're out",
            (_, true) => "the cup is ours",
            _ => "the cup is theirs",
        } + (match.WinnerId == Match.NoTeam ? $". {TieRule}." : "");

    /// <summary>Schedules the matches whose clubs are known.</summary>
    public void Plan(ClubLeague league)
    {
        var ties = Of(league);
        switch (ties.Count)
        {
            case 0:
                Add(league.Table[0].ClubId, league.Table[1].ClubId);
                Add(league.Table[2].ClubId, league.Table[3].ClubId);
                break;
            case 2:
                Add(ties[0].LoserOfTie, ties[1].WinnerOfTie);
                break;
            case 3:
                Add(ties[0].WinnerOfTie, ties[2].WinnerOfTie);
                break;
        }
        world.Chats.ShareChat(Of(league));

        void Add(int a, int b)
        {
            bool isFirst =
                league.Table.FindIndex(standing => standing.ClubId == a)
                < league.Table.FindIndex(standing => standing.ClubId == b);
            world.Fixtures.Add(league, league.RoundsPlayed, isFirst ? a : b, isFirst ? b : a);
        }
    }

    /// <summary>
    /// The ID of a club that has reached the final while its opponent isn't known yet, or 0 if there is none.
    /// </summary>
    public int Finalist(ClubLeague league) =>
        Of(league) is { Count: < 4 } and [{ Status: MatchStatus.Ended } first, ..] ? first.WinnerOfTie : 0;

    /// <summary>The ID of the club that has won the cup, or 0 if the final isn't over.</summary>
    public int Winner(ClubLeague league) =>
        Of(league) is [_, _, _, { Status: MatchStatus.Ended } final] ? final.WinnerOfTie : 0;

    /// <summary>
    /// The start times of a club's remaining matches if it keeps winning. Empty if the club is out of the playoffs.
    /// Until the playoffs are scheduled, the first four clubs of the table are assumed to be in them.
    /// </summary>
    public IEnumerable<long> MatchTimesOf(Club club, ClubLeague league)
    {
        var ties = Of(league);
        if (
            ties.Count == 0
                ? league.Table.FindIndex(standing => standing.ClubId == club.Id) is < 0 or >= ClubCount
                : ties.FindLast(tie => tie.HomeId == club.Id || tie.AwayId == club.Id) is not { } last
                    || last.Status == MatchStatus.Ended && last.LoserOfTie == club.Id && IndexOf(last) != FirstQualifier
        )
            return [];
        int next = Math.Max(league.Rounds, league.RoundsPlayed);
        return Enumerable.Range(next, league.AllRounds - next).Select(league.StartOf);
    }

    public int SecondsToFinal(ClubLeague league) => world.Clock.SecondsTo(league.StartOf(league.AllRounds - 1));

    /// <summary>
    /// The IDs of the four clubs, the cup winner first. Until the final is over, they are in the order of the table.
    /// </summary>
    public IEnumerable<int> Ranking(ClubLeague league) =>
        Of(league) is [_, var eliminator, var second, { Status: MatchStatus.Ended } final]
            ? [final.WinnerOfTie, final.LoserOfTie, second.LoserOfTie, eliminator.LoserOfTie]
            : league.Table.Take(ClubCount).Select(standing => standing.ClubId);
}

sealed partial class World
{
    public Playoffs Playoffs => field ??= Component<Playoffs>();
}
