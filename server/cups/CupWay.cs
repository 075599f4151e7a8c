namespace Vantrel.Server;

/// <summary>How far a team has come in a long cup, and what comes next, as the pages of such cups tell it.</summary>
sealed class CupWay
{
    readonly World world;
    readonly Cup cup;
    readonly CupEntry entry;
    readonly int firstRound, rounds;

    /// <summary>Its matches, the first one first.</summary>
    readonly List<LeagueMatch> matches;

    public CupWay(CupEntry entry, World world)
    {
        (this.entry, this.world, cup) = (entry, world, world.Cups[entry.CupId]);
        var kind = world.CupRounds.KindOf(cup);
        (firstRound, rounds) = (kind.GroupRounds, kind.RoundsOf(cup));
        var club = world.Clubs[entry.ClubId];
        matches =
        [
            .. world.MatchesOf(club.Id).Where(match => match.TieId != 0 && world.CupRounds.EntryOf(match, club) == entry).OrderBy(match => match.Round),
        ];
    }

    List<LeagueMatch> Knockouts => matches.FindAll(match => match.Round >= firstRound && match.Status == MatchStatus.Ended);

    /// <summary>Of the knockouts: rounds that it has won, and those that there are.</summary>
    public int Won => Knockouts.Count(match => match.WinnerOfTie == entry.ClubId);
    public int Count => rounds - firstRound;

    /// <summary>The others may still be playing the round in which it has lost.</summary>
    public bool IsOut => !entry.IsIn || Knockouts.Exists(match => match.LoserOfTie == entry.ClubId);

    public bool HasWon => !IsOut && Won == Count;

    /// <summary>The table of its group, the first one at the top. Before the draw nobody else is known.</summary>
    public List<CupEntry> Group => cup.IsOpen ? [entry] : world.CupRounds.GroupsOf(cup)[entry.Group];

    int PlaceInGroup => Group.IndexOf(entry) + 1;

    /// <summary>Its group is still to come, or on, or it hasn't come any further.</summary>
    public bool IsInGroup => cup.IsOpen || cup.Round < firstRound || !entry.IsIn && entry.LostIn < firstRound;

    /// <summary>Its first ball has been bowled.</summary>
    public bool HasBegun => matches.Exists(match => match.Status != MatchStatus.Future);

    /// <summary>What is played now or next; null when nothing is planned.</summary>
    public LeagueMatch? Next => matches.Find(match => match.Status != MatchStatus.Ended);

    /// <summary>Why there is no match, and when something comes; 0: nothing does.</summary>
    public (string Reason, int TimeLeft) Waiting =>
        Next != null ? ("", 0)
        : cup.IsOpen ? ("Draw in", world.Clock.SecondsTo(cup.DrawnAt))
        : HasWon ? ("The cup is ours!", 0)
        : IsOut && entry.LostIn is >= 0 and var round && round < firstRound ? ($"We came {Ordinal.Of(PlaceInGroup)} in our group", 0)
        : IsOut ? ($"{(Knockouts.Find(match => match.LoserOfTie == entry.ClubId) is { } lost ? world.Clubs[lost.WinnerOfTie].Name : "Others")} went on", 0)
        : cup.NextAt == long.MaxValue ? ("Your next match is being planned", 0)
        : ("Next round in", world.Clock.SecondsTo(cup.NextAt));

    /// <summary>The knockouts: what has been played with its score, and what is still to come with its time.</summary>
    public RoundsData Rounds => new()
    {
        Rounds = [.. Enumerable.Range(0, Count).Select(round => Format.Capitalized(CupCards.RoundOf(1 << (Count - round))))],
        Timings = [.. Enumerable.Range(firstRound, Count).Select(TimeOf)],
    };

    string TimeOf(int round)
    {
        var match = matches.Find(match => match.Round == round);
        return match?.Status switch
        {
            MatchStatus.Live => "Live now",
            MatchStatus.Ended when match.IsCalledOff => Match.CalledOff,
            // the page counts down to it
            MatchStatus.Future => "Next",
            MatchStatus.Ended => $"{match.ScoreOf(entry.ClubId).Runs} v {match.ScoreOf(match.OpponentOf(entry.ClubId)).Runs}",
            _ => IsOut ? "" : $"in {Quantity.OfWait(world.Clock.SecondsTo(world.CupRounds.StartOf(cup, round)))}",
        };
    }

    public List<Match> Cards => [.. matches.AsEnumerable().Reverse().Select(match => MatchCards.CreateFor(world.Clubs[entry.ClubId], match, world))];
}
