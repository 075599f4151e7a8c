namespace Vantrel.Server;

/// <summary>Endpoints for the page of the <see cref="ChallengerCup"/>, and for its offer on the home page.</summary>
sealed class ChallengerCupEndpoints : Endpoints
{
    readonly ChallengerCup kind;

    public ChallengerCupEndpoints(World world)
        : base(world)
    {
        kind = KindIn(world);
        Map(ApiHelper.GetChallengerCup).To(Show);
        Map(ApiHelper.SetChallengerCupBoost).To(ChooseBoost);
        Map(ApiHelper.EnterChallengerCup).To(Enter);
    }

    static ChallengerCup KindIn(World world) => world.MatchKinds.Find<ChallengerCup>();

    ChallengerCupRegisterResponse Enter(Manager manager)
    {
        World.CupRounds.Enter(World.CupRounds.NextCupOf(kind), manager);
        return new() { NextCup = CreateOfferFor(manager, World) };
    }

    /// <summary>
    /// The club's entry in the cup that it is playing in, or else in the next cup, or else in the last one of this
    /// season.
    /// </summary>
    static CupEntry? CurrentEntryOf(Club club, World world) =>
        (
            from entry in world.EntriesOf[club.Id]
            let cup = world.Cups[entry.CupId]
            where cup.Kind == ChallengerCup.Kind && (cup.IsOpen || cup.Season == world.Calendar.Season)
            orderby IsInProgress(entry, world) descending, cup.Number descending
            select entry
        ).FirstOrDefault();

    static bool IsInProgress(CupEntry entry, World world) =>
        entry.IsStillIn && world.Cups[entry.CupId] is { IsOpen: false, IsOver: false };

    ChallengerCupPage Show(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.ChallengerCup);
        World.Notices.MarkRead(manager, kind.Page);
        var club = ClubOf(manager);
        var open = World.CupRounds.NextCupOf(kind);
        var page = new ChallengerCupPage
        {
            DoubledEntries = 2 * World.EntriesIn[open.Id].Count,
            DoubledMaxEntries = 2 * kind.MaxEntries,
            RoundCount = kind.RoundsOf(open),
            BoostNames = Boosts.Names,
            BoostEffects = Boosts.DescribeEffects(club, World),
            WinnerPrize = kind.PrizeOfTheCup(club),
            RoundPrize = kind.PrizeOfARound(club),
            LastResult = World.CupRounds.DescribeLastResult(club, kind.Name) ?? "",
            NextCup = CreateOfferFor(manager, World),
            HasQuarterFinals = LastEightFor(club, World).QuarterFinals.Count > 0,
        };
        // while the manager can enter, leave out the link to the cup's page, which is already open
        if (page.NextCup.CanRegister)
            page.NextCup.CanViewCup = false;
        if (CurrentEntryOf(club, World) is { } entry)
        {
            page.HasEntered = true;
            AddProgress(page, entry, club);
        }
        else
        {
            page.CanRegister = page.NextCup.CanRegister;
            page.WhyNoMatch = kind.WhyNotEnter(club, open);
            page.TimeLeft = World.Clock.SecondsTo(open.DrawnAt);
        }
        return page;
    }

    void AddProgress(ChallengerCupPage page, CupEntry entry, Club club)
    {
        var progress = new CupProgress(entry, World);
        page.IsBoostSettled = entry.Boost != 0 || progress.HasBegun;
        page.RoundCount = progress.KnockoutRoundCount;
        page.MatchesWon = progress.RoundsWon;
        page.RoundsPlayed = progress.IsOut ? progress.RoundsWon + 1 : progress.RoundsWon;
        page.RoundNames = progress.Rounds.Names;
        page.TimesOrResults = progress.Rounds.TimesOrResults;
        page.Matches = progress.Cards;
        (page.WhyNoMatch, page.TimeLeft) = progress.WaitingFor;
        if (progress.NextMatch is not { } next)
            return;
        var match = MatchCards.CreateFor(club, next, World);
        page.NextMatch = match;
        page.HomeTeamBattingStars = match.HomeTeamBattingStrength;
        page.HomeTeamBowlingStars = match.HomeTeamBowlingStrength;
        page.AwayTeamBattingStars = match.AwayTeamBattingStrength;
        page.AwayTeamBowlingStars = match.AwayTeamBowlingStrength;
    }

    ApiResponse ChooseBoost(Manager manager, int boost)
    {
        if (CurrentEntryOf(ClubOf(manager), World) is not { } entry)
            throw new Refusal("Enter the cup first.");
        if (!Boosts.Exists(boost))
            throw new Refusal("Choose one of the boosts.");
        if (entry.Boost != 0)
            throw new Refusal("We've already chosen a boost.");
        if (new CupProgress(entry, World).HasBegun)
            throw new Refusal("Too late: our first match has begun.");
        World.CupEntries.Edit(entry).Boost = boost;
        return new();
    }

    /// <summary>
    /// The latest cup's knockout bracket, starting with the quarter-finals, and the prizes that the given club could
    /// win. Empty before the quarter-finals.
    /// </summary>
    public static CupTree LastEightFor(Club club, World world)
    {
        var kind = KindIn(world);
        if (world.CupsOf[(kind.Name, 0)].FindLast(cup => !cup.IsOpen) is not { } cup)
            return new();
        var tree = CupCards.LastEight(cup, world);
        tree.HasUserWon = cup.WinnerId == club.Id;
        tree.TournamentCard = new()
        {
            TournamentType = "challenger_cup",
            WinnerReward = CreatePrize(1),
            RunnerUpReward = CreatePrize(2),
        };
        return tree;

        CurrencyReward CreatePrize(int place) => new() { Money = kind.PrizeOfTheCup(club) / place };
    }

    /// <summary>
    /// What the home page shows about the cup. The offer pops up by itself, unless the manager's club has already
    /// played in this season's cup.
    /// </summary>
    public static CupOffer CreateOfferFor(Manager manager, World world)
    {
        var kind = KindIn(world);
        var club = world.Clubs[manager.ClubId];
        var open = world.CupRounds.NextCupOf(kind);
        var entry = CurrentEntryOf(club, world);
        bool hasEntered = world.CupRounds.EntryOf(open, club) != null;
        bool canEnter = !hasEntered && kind.WhyNotEnter(club, open) == "";
        bool hasPlayed = entry != null && !world.Cups[entry.CupId].IsOpen;
        string draw = $"The draw is in {Quantity.OfWait(world.Clock.SecondsTo(open.DrawnAt))}.";
        string prize = $"{Format.Money(kind.PrizeOfTheCup(club))} for the winner";
        return new()
        {
            ShowIcon = canEnter || entry != null,
            IconId = hasPlayed ? "" : $"challenger_{open.Number}",
            GlintcoinsNeeded = ChallengerCup.Fee,
            CanRegister = canEnter,
            CanViewCup = entry != null,
            GoButtonText = "To the cup",
            RegisteredText = hasEntered ? $"We're in! {draw}" : "",
            StatusText = hasPlayed ? $"The next cup: {prize}" : prize,
            ClosingText = $"{1 << kind.RoundsOf(open)} clubs from all divisions. {draw}",
        };
    }
}
