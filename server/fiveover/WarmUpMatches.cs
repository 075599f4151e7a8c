namespace Vantrel.Server;

/// <summary>
/// The warm-up cup: three matches with which a new club gets ready for its league. Each is a little harder than the one
/// before, and is repeated until the manager wins it.
/// </summary>
sealed class WarmUpMatches(World world) : FiveOverKind(world)
{
    /// <param name="Type">The key that the game uses for the round.</param>
    /// <param name="Lead">By how many stars the opponent is stronger than the manager's six.</param>
    readonly record struct Round(string Type, string Name, int Lead, int Pitch, int Money, int Reputation);

    static readonly Round[] rounds =
    [
        new("QUATERFINAL", "Quarter-final", Lead: -5, Pitches.Sporting, Money: 20_000, Reputation: 5),
        new("SEMIFINAL", "Semi-final", Lead: 0, Pitches.Green, Money: 30_000, Reputation: 5),
        new("FINAL", WarmUpRound.Final, Lead: 5, Pitches.Flat, Money: 50_000, Reputation: 10),
    ];

    public static int RoundCount => rounds.Length;

    public override string Name => "WARM_UP";

    /// <summary>
    /// Whether the manager can play the cup: from their first five-over match until they have won the cup, or the club
    /// has left the leagues of newcomers.
    /// </summary>
    public bool IsOpen(Manager manager) =>
        manager.FiveOvers.Matches > 0
        && manager.WarmUp.Won < rounds.Length
        && World.Qualifiers.IsNewcomer(World.Clubs[manager.ClubId]);

    static Round NextRoundOf(Manager manager) => rounds[manager.WarmUp.Won];

    public DashboardTask? TaskOf(Manager manager)
    {
        if (!IsOpen(manager))
            return null;
        return new()
        {
            Type = "WARM_UP",
            Title = $"Warm-up cup: play the {NextRoundOf(manager).Name.ToLowerInvariant()}",
            IconPath = "LevelUp/matches",
            PageName = PageNames.WarmUp,
        };
    }

    /// <summary>
    /// Returns the manager's next opponent, or chooses one. The opponent stays the same until the round is won.
    /// </summary>
    Club FindOrChooseOpponent(Manager manager)
    {
        if (World.Clubs.Find(manager.WarmUp.OpponentId) is { } currentOpponent)
            return currentOpponent;
        var opponent = World.Ladder.FindOpponent(World.Clubs[manager.ClubId], NextRoundOf(manager).Lead);
        World.Managers.Edit(manager).WarmUp.OpponentId = opponent.Id;
        return opponent;
    }

    public WarmUpPage CreatePage(Manager manager)
    {
        var page = new WarmUpPage
        {
            RoundsWon = manager.WarmUp.Won,
            Rounds = [.. rounds.Select(round => new WarmUpRound { Name = round.Name, Money = round.Money })],
        };
        if (!IsOpen(manager))
            return page;
        var opponent = FindOrChooseOpponent(manager);
        var strength = World.FiveOverSides.StarsOf(opponent);
        int pitch = NextRoundOf(manager).Pitch;
        page.Opponent = new()
        {
            Id = opponent.Id,
            Name = opponent.Name,
            ClubLogoUrl = opponent.Logo,
            BattingStars = strength.Batting,
            BowlingStars = strength.Bowling,
            Stadium = new() { PitchType = Pitches.NameOf(pitch), PitchDescription = Pitches.DescriptionOf(pitch) },
        };
        return page;
    }

    /// <summary>
    /// Starts the next match, or returns the one that has already begun: the game repeats a request if the response was
    /// lost.
    /// </summary>
    public FiveOverMatch Start(Manager manager)
    {
        if (!IsOpen(manager))
            throw new Refusal("The warm-up cup is over.");
        var liveMatch = World
            .FiveOverMatches.MatchesOf(manager)
            .Find(match => match.Kind == Name && match.Status == MatchStatus.Live);
        if (liveMatch != null)
            return liveMatch;
        var match = World.FiveOverMatches.Start(Name, manager, FindOrChooseOpponent(manager).Id);
        match.Round = manager.WarmUp.Won;
        match.PitchId = NextRoundOf(manager).Pitch;
        return match;
    }

    /// <summary>Turns off the help for new managers, so that the rounds are as hard as announced.</summary>
    public override void Prepare(MatchViewPage page, Manager manager) =>
        page.FiveOverMatchCount = Math.Max(CaptainedMatch.HelpedMatches, manager.FiveOvers.Matches);

    public override void SetReward(FiveOverMatch match, Manager manager)
    {
        // the result of an abandoned match may come in after the round has been won
        if (match.Round != manager.WarmUp.Won)
            return;
        match.Money = rounds[match.Round].Money;
        match.Reputation = rounds[match.Round].Reputation;
        World.Managers.Edit(manager).WarmUp = new() { Won = match.Round + 1 };
    }

    public override void Describe(Match card, FiveOverMatch match) => card.Occasion = rounds[match.Round].Name;

    public override void Describe(MatchSummaryData summary, FiveOverMatch match)
    {
        var round = rounds[match.Round];
        summary.Consequences = new()
        {
            Round = round.Type,
            Title = $"Warm-up cup · {round.Name}",
            PageName = PageNames.WarmUp,
            NextText = DescribeNext(match),
        };
    }

    /// <summary>Says what comes after a match.</summary>
    string DescribeNext(FiveOverMatch match)
    {
        var manager = World.ManagerOf(match.HomeId);
        bool isFinal = match.Round == rounds.Length - 1;
        if (match.IsWon && isFinal)
            return "The cup is yours!";
        if (!IsOpen(manager))
            return "The cup is over.";
        if (match.Round == manager.WarmUp.Won)
            return "Nothing is lost: play it again, as often as you like.";
        return $"Next up: the {NextRoundOf(manager).Name.ToLowerInvariant()}.";
    }
}

/// <summary>A manager's progress in the warm-up cup.</summary>
sealed class WarmUpBook : IManagerData
{
    /// <summary>
    /// <see cref="Won"/> is the number of rounds won, <see cref="OpponentId"/> the opponent in the next one, or 0 until
    /// it is chosen.
    /// </summary>
    public int Won,
        OpponentId;

    public IManagerData Import(ImportContext context) =>
        new WarmUpBook { Won = Math.Clamp(Won, 0, WarmUpMatches.RoundCount) };
}

sealed partial class Manager
{
    public WarmUpBook WarmUp = new();
}
