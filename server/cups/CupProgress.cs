namespace Vantrel.Server;

/// <summary>A team's progress in a cup with many rounds, and its next match, for the cup's page.</summary>
sealed class CupProgress
{
    readonly World world;
    readonly Cup cup;
    readonly CupEntry entry;
    readonly int firstRound,
        rounds;

    /// <summary>The team's matches, in the order in which they are played.</summary>
    readonly List<ClubMatch> matches;

    public CupProgress(CupEntry entry, World world)
    {
        this.entry = entry;
        this.world = world;
        cup = world.Cups[entry.CupId];
        var kind = world.CupRounds.KindOf(cup);
        firstRound = kind.GroupRounds;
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

    List<ClubMatch> Knockouts =>
        matches.FindAll(match => match.Round >= firstRound && match.Status == MatchStatus.Ended);

    /// <summary>The number of knockout rounds that the team has won.</summary>
    public int RoundsWon => Knockouts.Count(match => match.WinnerOfTie == entry.ClubId);

    /// <summary>The number of knockout rounds in the cup.</summary>
    public int Count => rounds - firstRound;

    /// <summary>
    /// Whether the team has been knocked out. True as soon as it has lost, even if other teams are still playing the
    /// same round.
    /// </summary>
    public bool IsOut => !entry.IsStillIn || Knockouts.Exists(match => match.LoserOfTie == entry.ClubId);

    public bool HasWon => !IsOut && RoundsWon == Count;

    /// <summary>
    /// The team's group, in the order of its table. Before the draw, it only contains the team itself.
    /// </summary>
    public List<CupEntry> Group => cup.IsOpen ? [entry] : world.CupRounds.GroupsOf(cup)[entry.Group];

    int RankInGroup => Group.IndexOf(entry) + 1;

    /// <summary>
    /// Whether the team hasn't reached the knockouts: either the groups aren't over yet, or it went out in its group.
    /// </summary>
    public bool IsInGroup => cup.IsOpen || cup.Round < firstRound || !entry.IsStillIn && entry.LostIn < firstRound;

    /// <summary>Whether the team's first match has begun.</summary>
    public bool HasBegun => matches.Exists(match => match.Status != MatchStatus.Future);

    /// <summary>The match that is being played or comes next, or null if none is planned.</summary>
    public ClubMatch? NextMatch => matches.Find(match => match.Status != MatchStatus.Ended);

    /// <summary>
    /// The reason why no match is planned, or empty if one is. If the team is waiting for the draw or the next round,
    /// also the real seconds until then.
    /// </summary>
    public (string Reason, int TimeLeft) WaitingFor =>
        NextMatch != null ? ("", 0)
        : cup.IsOpen ? ("Draw in", world.Clock.SecondsTo(cup.DrawnAt))
        : HasWon ? ("The cup is ours!", 0)
        : IsOut && entry.LostIn is >= 0 and var round && round < firstRound
            ? ($"We came {Ordinal.Of(RankInGroup)} in our group", 0)
        : IsOut
            ? (
                $"{(Knockouts.Find(match => match.LoserOfTie == entry.ClubId) is { } lost ? world.Clubs[lost.WinnerOfTie].Name : "Others")} went through",
                0
            )
        : cup.NextAt == long.MaxValue ? ("Your next match is being planned", 0)
        : ("Next round in", world.Clock.SecondsTo(cup.NextAt));

    /// <summary>
    /// The knockout rounds, with the scores of those that have been played and the times of the others.
    /// </summary>
    public KnockoutRounds Rounds =>
        new()
        {
            Names =
            [
                .. Enumerable
                    .Range(0, Count)
                    .Select(round => Format.Capitalized(CupCards.NameOfRound(1 << (Count - round)))),
            ],
            TimesOrResults = [.. Enumerable.Range(firstRound, Count).Select(DescribeRound)],
        };

    string DescribeRound(int round)
    {
        var match = matches.Find(match => match.Round == round);
        return match?.Status switch
        {
            MatchStatus.Live => "Live now",
            MatchStatus.Ended when match.IsCalledOff => Match.CalledOff,
            // no start time, because the page already shows a countdown to this match
            MatchStatus.Future => "Next",
            MatchStatus.Ended =>
                $"{match.ScoreOf(entry.ClubId).Runs} v {match.ScoreOf(match.OpponentOf(entry.ClubId)).Runs}",
            _ => IsOut ? "" : $"in {Quantity.OfWait(world.Clock.SecondsTo(world.CupRounds.StartOf(cup, round)))}",
        };
    }

    public List<Match> Cards =>
        [
            .. matches
                .AsEnumerable()
                .Reverse()
                .Select(match => MatchCards.CreateFor(world.Clubs[entry.ClubId], match, world)),
        ];
}
