namespace Vantrel.Server;

/// <summary>Endpoints for the page of the <see cref="ChallengerCup"/>, and for its offer on the home page.</summary>
sealed class ChallengerCupEndpoints : Endpoints
{
    readonly ChallengerCup kind;

    public ChallengerCupEndpoints(World world)
        : base(world)
    {
        kind = KindIn(world);
        Map(ApiHelper.GetChallengerCup).To(OpenPage);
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

    ChallengerCupPage OpenPage(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.ChallengerCup);
        World.Notices.MarkRead(manager, kind.Page);
        return CreatePage(manager);
    }

    /// <summary>
    /// Shows how far the manager's club has got or, if it isn't in the cup, whether it can enter the next one.
    /// </summary>
    ChallengerCupPage CreatePage(Manager manager)
    {
        var club = ClubOf(manager);
        var nextCup = World.CupRounds.NextCupOf(kind);
        var offer = CreateOfferFor(manager, World);
        // while the manager can enter, leave out the link to the cup's page, which is already open
        if (offer.CanRegister)
            offer.CanViewCup = false;
        var page = new ChallengerCupPage
        {
            // games divide these numbers by two
            DoubledEntries = 2 * World.EntriesIn[nextCup.Id].Count,
            DoubledMaxEntries = 2 * kind.MaxEntries,
            RoundCount = kind.RoundsOf(nextCup),
            BoostNames = Boosts.Names,
            BoostEffects = Boosts.DescribeEffects(club, World),
            WinnerPrize = kind.PrizeOfTheCup(club),
            RoundPrize = kind.PrizeOfARound(club),
            LastResult = World.CupRounds.DescribeLastResult(club, kind.Name) ?? "",
            NextCup = offer,
            HasQuarterFinals = LastEightFor(club, World).QuarterFinals.Count > 0,
        };
        if (CurrentEntryOf(club, World) is { } entry)
            AddProgress(page, entry, club);
        else
        {
            page.CanRegister = offer.CanRegister;
            page.WhyNoMatch = kind.WhyNotEnter(club, nextCup);
            page.TimeLeft = World.Clock.SecondsTo(nextCup.DrawnAt);
        }
        return page;
    }

    /// <summary>Adds the matches that the club has played in the cup, and its next one.</summary>
    void AddProgress(ChallengerCupPage page, CupEntry entry, Club club)
    {
        var progress = new CupProgress(entry, World);
        page.HasEntered = true;
        page.IsBoostSettled = entry.Boost != 0 || progress.HasBegun;
        page.RoundCount = progress.KnockoutRoundCount;
        page.MatchesWon = progress.RoundsWon;
        page.RoundsPlayed = progress.IsOut ? progress.RoundsWon + 1 : progress.RoundsWon;
        page.RoundNames = progress.Rounds.Names;
        page.TimesOrResults = progress.Rounds.TimesOrResults;
        page.Matches = progress.Cards;
        (page.WhyNoMatch, page.TimeLeft) = progress.WaitingFor;
        if (progress.NextMatch is { } next)
            AddNextMatch(page, MatchCards.CreateFor(club, next, World));
    }

    static void AddNextMatch(ChallengerCupPage page, Match match)
    {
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
        if (world.CupsOf[(kind.Name, Level: 0)].FindLast(cup => !cup.IsOpen) is not { } cup)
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
    /// The part of the home page about the cup: the offer to enter the next one, and the link to the one that the
    /// manager's club has entered.
    /// </summary>
    public static CupOffer CreateOfferFor(Manager manager, World world)
    {
        var kind = KindIn(world);
        var club = world.Clubs[manager.ClubId];
        var nextCup = world.CupRounds.NextCupOf(kind);
        bool isInNextCup = world.CupRounds.EntryOf(nextCup, club) != null;
        bool canEnterNextCup = !isInNextCup && kind.WhyNotEnter(club, nextCup) == "";
        var shownEntry = CurrentEntryOf(club, world);
        bool hasCupToShow = shownEntry != null;
        bool isShownCupDrawn = shownEntry != null && !world.Cups[shownEntry.CupId].IsOpen;
        // games open the offer by themselves when it has a new ID, and never when the ID is empty: clubs that already
        // play in this season's cup aren't interrupted
        string offerId = isShownCupDrawn ? "" : $"challenger_{nextCup.Number}";
        // the texts are all about the next cup, even while the manager's club plays in another one
        string draw = $"The draw is in {Quantity.OfWait(world.Clock.SecondsTo(nextCup.DrawnAt))}.";
        string prize = $"{Format.Money(kind.PrizeOfTheCup(club))} for the winner";
        return new()
        {
            ShowIcon = canEnterNextCup || hasCupToShow,
            IconId = offerId,
            GlintcoinsNeeded = ChallengerCup.Fee,
            CanRegister = canEnterNextCup,
            CanViewCup = hasCupToShow,
            GoButtonText = "To the cup",
            RegisteredText = isInNextCup ? $"We're in! {draw}" : "",
            StatusText = isShownCupDrawn ? $"The next cup: {prize}" : prize,
            ClosingText = $"{1 << kind.RoundsOf(nextCup)} clubs from all divisions. {draw}",
        };
    }
}
