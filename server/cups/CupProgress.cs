namespace Vantrel.Server;

/// <summary>A team's progress in a cup with many rounds, and its next match, for the cup's page.</summary>
sealed class CupProgress
{
    readonly World world;
    readonly Cup cup;
    readonly CupEntry entry;
    readonly int firstKnockoutRound,
        rounds;

    /// <summary>The team's matches, in the order in which they are played.</summary>
    readonly List<ClubMatch> matches;

    public CupProgress(CupEntry entry, World world)
    {
        this.entry = entry;
        this.world = world;
        cup = world.Cups[entry.CupId];
        var kind = world.CupRounds.KindOf(cup);
        firstKnockoutRound = kind.GroupRounds;
        rounds = kind.RoundsOf(cup);
        var club = world.Clubs[entry.ClubId];
        matches =
        [
            .. world
                .MatchesOf(club.Id)
                .Where(match => match.TieId != 0 && world.CupRounds.EntryOf(match, club) == entry)
                .OrderBy(match => match.Round),
        ];
    }

    List<ClubMatch> FinishedKnockouts =>
        matches.FindAll(match => match.Round >= firstKnockoutRound && match.Status == MatchStatus.Ended);

    /// <summary>The number of knockout rounds that the team has won.</summary>
    public int RoundsWon => FinishedKnockouts.Count(match => match.KnockoutWinnerId == entry.ClubId);

    /// <summary>The number of knockout rounds in the cup.</summary>
    public int KnockoutRoundCount => rounds - firstKnockoutRound;

    /// <summary>The match in which the team was knocked out, or null if there is none.</summary>
    ClubMatch? LostKnockout => FinishedKnockouts.Find(match => match.KnockoutLoserId == entry.ClubId);

    /// <summary>
    /// Whether the team has been knocked out. True as soon as it has lost, even if other teams are still playing the
    /// same round.
    /// </summary>
    public bool IsOut => !entry.IsStillIn || LostKnockout != null;

    bool WentOutInGroup => !entry.IsStillIn && entry.LostIn < firstKnockoutRound;

    public bool HasWon => !IsOut && RoundsWon == KnockoutRoundCount;

    /// <summary>
    /// The team's group, in the order of its table. Before the draw, it only contains the team itself.
    /// </summary>
    public List<CupEntry> Group => cup.IsOpen ? [entry] : world.CupRounds.GroupsOf(cup)[entry.Group];

    int RankInGroup => Group.IndexOf(entry) + 1;

    /// <summary>
    /// Whether the team hasn't reached the knockouts: either the groups aren't over yet, or it went out in its group.
    /// </summary>
    public bool IsInGroup => cup.IsOpen || cup.Round < firstKnockoutRound || WentOutInGroup;

    /// <summary>Whether the team's first match has begun.</summary>
    public bool HasBegun => matches.Exists(match => match.Status != MatchStatus.Future);

    /// <summary>The match that is being played or comes next, or null if none is planned.</summary>
    public ClubMatch? NextMatch => matches.Find(match => match.Status != MatchStatus.Ended);

    /// <summary>
    /// The reason why no match is planned, or empty if one is. If the team is waiting for the draw or the next round,
    /// also the real seconds until then.
    /// </summary>
    public (string Reason, int TimeLeft) WaitingFor
    {
        get
        {
            if (NextMatch != null)
                return ("", 0);
            if (cup.IsOpen)
                return ("Draw in", world.Clock.SecondsTo(cup.DrawnAt));
            if (HasWon)
                return ("The cup is ours!", 0);
            if (WentOutInGroup)
                return ($"We came {Ordinal.Of(RankInGroup)} in our group", 0);
            if (IsOut)
            {
                string opponent = LostKnockout is { } lost ? world.Clubs[lost.KnockoutWinnerId].Name : "Others";
                return ($"{opponent} went through", 0);
            }
            if (cup.NextAt == long.MaxValue)
                return ("Your next match is being planned", 0);
            return ("Next round in", world.Clock.SecondsTo(cup.NextAt));
        }
    }

    /// <summary>
    /// The knockout rounds, with the scores of those that have been played and the times of the others.
    /// </summary>
    public KnockoutRounds Rounds
    {
        get
        {
            var knockouts = Enumerable.Range(firstKnockoutRound, KnockoutRoundCount).ToList();
            return new()
            {
                Names = knockouts.ConvertAll(round => Format.Capitalized(CupCards.NameOfRound(1 << (rounds - round)))),
                TimesOrResults = knockouts.ConvertAll(DescribeRound),
            };
        }
    }

    string DescribeRound(int round)
    {
        if (matches.Find(match => match.Round == round) is { } match)
            return DescribeMatch(match);
        if (IsOut)
            return "";
        int wait = world.Clock.SecondsTo(world.CupRounds.StartOf(cup, round));
        return $"in {Quantity.OfWait(wait)}";
    }

    string DescribeMatch(ClubMatch match)
    {
        if (match.Status == MatchStatus.Future)
            return "Next"; // no start time, because the page already shows a countdown to this match
        if (match.Status == MatchStatus.Live)
            return "Live now";
        if (match.IsCalledOff)
            return Match.CalledOff;
        int ownRuns = match.ScoreOf(entry.ClubId).Runs;
        int opponentRuns = match.ScoreOf(match.OpponentOf(entry.ClubId)).Runs;
        return $"{ownRuns} v {opponentRuns}";
    }

    public List<Match> Cards =>
        [
            .. matches
                .AsEnumerable()
                .Reverse()
                .Select(match => MatchCards.CreateFor(world.Clubs[entry.ClubId], match, world)),
        ];
}
