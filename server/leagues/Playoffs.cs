namespace Vantrel.Server;

/// <summary>
/// The playoffs, in which the best four clubs of a league play for its cup. The first two have a second chance: the
/// loser of their match meets the winner of the eliminator for the last place in the final. The club that is higher in
/// the table plays at home, and advances after a tie.
/// </summary>
sealed class Playoffs(World world)
{
    public const int ClubCount = 4;

    // the order in which the matches are scheduled
    public const int FirstQualifier = 0;
    public const int Eliminator = 1;
    public const int SecondQualifier = 2;
    public const int Final = 3;

    static readonly string[] names = ["Qualifier 1", "Eliminator", "Qualifier 2", "Final"];

    public const string FinalistMessage = "We're in the cup final! It begins in";

    /// <summary>The explanation that follows the result of a tied match.</summary>
    public const string TieRule = "A tie goes to the club higher in the table";

    /// <summary>Explains the playoffs, and who goes up from this league.</summary>
    public string DescribeRules(ClubLeague league)
    {
        string promotion = world.Pyramid.CountSharingPlaces(league) switch
        {
            0 => "Nobody goes up, because there is no higher division.",
            1 => "Whoever wins the cup, all four clubs go up.",
            2 => "The cup winners go up, and so does the top club in the table.",
            _ => "The top club in the table goes up, and so do the cup winners if there is room.",
        };
        return $"""
            After the last round, the top {ClubCount} clubs in the table play for the league's cup.

            The first two meet for a place in the final. The loser gets a second chance, against the winner of the match between third and fourth.

            The club higher in the table plays at home, and goes through after a tie.

            {promotion}
            """;
    }

    /// <summary>
    /// The matches that have been scheduled so far, in this order: first qualifier, eliminator, second qualifier,
    /// final.
    /// </summary>
    public List<ClubMatch> MatchesOf(ClubLeague league) => MatchesOf(league, league.Season);

    List<ClubMatch> MatchesOf(ClubLeague league, int season) =>
        world.MatchesIn[league.Id].FindAll(match => match.Season == season && match.Round >= league.Rounds);

    /// <summary>
    /// The index of a match in its season's playoffs, in the order of <see cref="MatchesOf"/>. -1 for any other match.
    /// </summary>
    int IndexOf(ClubMatch match)
    {
        if (world.Leagues.Find(match.LeagueId) is not { } league || match.Round < league.Rounds)
            return -1;
        return MatchesOf(league, match.Season).IndexOf(match);
    }

    /// <summary>The name of a match in the playoffs, or empty for any other match.</summary>
    public string NameOf(ClubMatch match) => names.ElementAtOrDefault(IndexOf(match)) ?? "";

    /// <summary>
    /// The meaning of a playoff result for both clubs. Empty until the match is over, and for any other match.
    /// </summary>
    public string MeaningOf(ClubMatch match)
    {
        int index = IndexOf(match);
        if (index < 0 || match.Status != MatchStatus.Ended)
            return "";
        string winner = world.Clubs[match.KnockoutWinnerId].Name;
        string loser = world.Clubs[match.KnockoutLoserId].Name;
        string meaning = index switch
        {
            FirstQualifier => $"{winner} are in the final\n{loser} have a second chance",
            Eliminator => $"{winner} play on\n{loser} are out",
            SecondQualifier => $"{winner} are in the final\n{loser} are out",
            _ when IsLoserPromoted(match) => $"{winner} win the cup\n{loser} go up, too",
            _ => $"{winner} win the cup",
        };
        return match.WinnerId == Match.NoTeam ? $"{TieRule}\n{meaning}" : meaning;
    }

    /// <summary>
    /// Whether the loser of the final is promoted as well. This also depends on the other leagues, so it is only known
    /// when all of them have played their finals.
    /// </summary>
    bool IsLoserPromoted(ClubMatch final) =>
        world.Leagues.All(league => league.IsOfNewcomers || league.IsOver && league.Season == final.Season)
        && world.Pyramid.PromotedWith(world.Leagues[final.LeagueId]).Contains(final.KnockoutLoserId);

    /// <summary>The meaning of the result for one of the two clubs, in a few words.</summary>
    public string MeaningFor(Club club, ClubMatch match)
    {
        bool hasWon = match.KnockoutWinnerId == club.Id;
        string meaning = IndexOf(match) switch
        {
            FirstQualifier => hasWon ? "we're in the final" : "we have a second chance",
            Eliminator => hasWon ? "we play on" : "we're out",
            SecondQualifier => hasWon ? "we're in the final" : "we're out",
            _ => hasWon ? "the cup is ours" : "the cup is theirs",
        };
        return match.WinnerId == Match.NoTeam ? $"{meaning}. {TieRule}." : meaning;
    }

    /// <summary>Schedules the matches whose clubs are known.</summary>
    public void Plan(ClubLeague league)
    {
        var matches = MatchesOf(league);
        // matches are scheduled in a fixed order, so their number is the index of the next one. The eliminator is
        // scheduled together with the first qualifier
        int nextMatch = matches.Count;
        switch (nextMatch)
        {
            case FirstQualifier:
                Add(league.Table[0].ClubId, league.Table[1].ClubId);
                Add(league.Table[2].ClubId, league.Table[3].ClubId);
                break;
            case SecondQualifier:
                Add(matches[FirstQualifier].KnockoutLoserId, matches[Eliminator].KnockoutWinnerId);
                break;
            case Final:
                Add(matches[FirstQualifier].KnockoutWinnerId, matches[SecondQualifier].KnockoutWinnerId);
                break;
        }
        world.Chats.ShareChat(MatchesOf(league));

        void Add(int clubId, int otherId)
        {
            bool isHigher = league.PlaceOf(clubId) < league.PlaceOf(otherId);
            int homeId = isHigher ? clubId : otherId;
            int awayId = isHigher ? otherId : clubId;
            world.Fixtures.Add(league, league.RoundsPlayed, homeId, awayId);
        }
    }

    /// <summary>
    /// The ID of a club that has reached the final while its opponent isn't known yet, or 0 if there is none.
    /// </summary>
    public int FinalistIdOf(ClubLeague league)
    {
        var matches = MatchesOf(league);
        bool isFinalPlanned = matches.Count > Final;
        if (isFinalPlanned || matches.Count == 0)
            return 0;
        var qualifier = matches[FirstQualifier];
        return qualifier.Status == MatchStatus.Ended ? qualifier.KnockoutWinnerId : 0;
    }

    /// <summary>The ID of the club that has won the cup, or 0 if the final isn't over.</summary>
    public int WinnerIdOf(ClubLeague league) =>
        MatchesOf(league).ElementAtOrDefault(Final) is { Status: MatchStatus.Ended } final ? final.KnockoutWinnerId : 0;

    /// <summary>
    /// The start times of a club's remaining matches if it keeps winning. Empty if the club is out of the playoffs.
    /// Until the playoffs are scheduled, the first four clubs of the table are assumed to be in them.
    /// </summary>
    public IEnumerable<long> MatchTimesOf(Club club, ClubLeague league)
    {
        if (!CanWinCup(club, league))
            return [];
        int nextRound = Math.Max(league.Rounds, league.RoundsPlayed);
        return Enumerable.Range(nextRound, league.AllRounds - nextRound).Select(league.StartOf);
    }

    bool CanWinCup(Club club, ClubLeague league)
    {
        var matches = MatchesOf(league);
        if (matches.Count == 0)
            return league.PlaceOf(club.Id) is >= 1 and <= ClubCount;
        var lastMatch = matches.FindLast(match => match.ClubIds.Contains(club.Id));
        if (lastMatch == null)
            return false;
        bool hasLost = lastMatch.Status == MatchStatus.Ended && lastMatch.KnockoutLoserId == club.Id;
        bool hasSecondChance = lastMatch == matches[FirstQualifier];
        return !hasLost || hasSecondChance;
    }

    public int SecondsToFinal(ClubLeague league) => world.Clock.SecondsTo(league.StartOf(league.AllRounds - 1));

    /// <summary>
    /// The IDs of the four clubs, the cup winner first. Until the final is over, they are in the order of the table.
    /// </summary>
    public IEnumerable<int> RankClubs(ClubLeague league) =>
        MatchesOf(league) is [_, var eliminator, var secondQualifier, { Status: MatchStatus.Ended } final]
            ?
            [
                final.KnockoutWinnerId,
                final.KnockoutLoserId,
                secondQualifier.KnockoutLoserId,
                eliminator.KnockoutLoserId,
            ]
            : league.Table.Take(ClubCount).Select(standing => standing.ClubId);
}

sealed partial class World
{
    public Playoffs Playoffs => field ??= Component<Playoffs>();
}
