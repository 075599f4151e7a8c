using Vantrel.Server;
using Focus = Vantrel.Server.FocusArea;
using YouthCup = Vantrel.Server.YouthCup;

namespace Vantrel.Bench;

/// <summary>A simulated manager who founds a club and runs it by calling the server's own operations.</summary>
sealed class SimulatedManager
{
    const int Batsmen = 6;
    const int Bowlers = 5;
    const int TargetSquadSize = 18;
    const int MaxSquadSize = 20;
    const int ReservedSalaries = 2;

    /// <summary>Players who are older than this aren't bought, and are trained last.</summary>
    const float MaxAgeToBuy = 31;

    /// <summary>Players up to this age are sold last, because they may still become good enough to play.</summary>
    const float MaxAgeToKeep = 21;

    /// <summary>The age from which players hardly get better.</summary>
    const float FullyGrownAge = 27;

    /// <summary>How precisely the manager plays five-over matches: see <see cref="SimulatedCaptain"/>.</summary>
    const float TimingError = .12f;

    // the IDs of training focuses
    const int BattingFocus = 7;
    const int SeamBowlingFocus = 3;
    const int SpinBowlingFocus = 2;

    /// <summary>The focuses of successive trainings.</summary>
    static readonly int[] trainingFocuses = [BattingFocus, SeamBowlingFocus, BattingFocus, SpinBowlingFocus];

    readonly World world;
    readonly Manager manager;
    readonly Dice dice;
    readonly SimulatedCaptain captain;
    int trainings;

    /// <param name="known">A manager who already has a club, or null to create a manager and found a club.</param>
    public SimulatedManager(World world, Manager? known = null)
    {
        this.world = world;
        dice = new(world.Options.Seed);
        captain = new(TimingError, followsAdvice: 1, dice);
        if (known != null)
        {
            manager = known;
            Club = world.Clubs[known.ClubId];
            return;
        }
        manager = new Newcomers(world).CreateManager(FoundClub("Ann Bell", "Leeds Larks", new(1)));
        Club = world.Clubs[manager.ClubId];
        world.Qualifiers.Apply(Club);
    }

    /// <summary>Founds a club in Yorkshire that isn't registered on a server yet.</summary>
    public static OfflineClubData FoundClub(string managerName, string clubName, Dice dice) =>
        new OfflineClub(new MemoryPreferences(), dice).Create(
            managerName,
            clubName,
            selectedRegionId: 204,
            selectedCountryId: 4,
            selectedLogoNumber: "40",
            selectedShirtNumber: "3",
            selectedRegionName: "Yorkshire"
        );

    public Club Club { get; }

    public Manager Manager => manager;

    public int Level => Reputations.LevelOf(manager);

    IEnumerable<Cricketer> Squad => world.PlayersOf(Club);

    /// <summary>
    /// Logs in and collects the daily reward. Call this once a day, even if the manager does nothing else.
    /// </summary>
    public void LogIn()
    {
        StayOnline();
        world.LoginRewards.GiveToday(manager);
    }

    /// <summary>Keeps the manager online. Call this every few minutes while they play, as their game would.</summary>
    public void StayOnline() => world.Managers.Edit(manager).SeenAt = world.Clock.Unix;

    /// <summary>
    /// Trains players, collects rewards, and does everything else that a manager can do before a match.
    /// </summary>
    public void Prepare()
    {
        TrainPlayers();
        UseGym();
        CollectRewards();
        UseCoachCards();
        AddSeats();
        SendToAcademy();
        UseScout();
        BidForPlayers();
        SellPlayers();
        EnterCups();
        SpendGlintcoins();
        SaveLineup();
    }

    void SaveLineup()
    {
        var order = AutoLineup.Choose(world.AvailableOf(Club));
        world.Lineups.Save(Club, 0, Lineups.Usual, order, order.Copy());
        world.Preparations.OnDefaultLineupSaved(manager);
        world.Actions.Record(manager, Actions.SetLineup);
    }

    /// <summary>
    /// Plays a five-over match: the next one of the warm-up cup while it is open, or else one on the ladder, against an
    /// easy or an equal opponent.
    /// </summary>
    public void PlayFiveOverMatch()
    {
        var cup = world.MatchKinds.Find<WarmUpMatches>();
        captain.Play(cup.IsOpen(manager) ? cup.Start(manager) : ChallengeOnLadder(), world);
    }

    FiveOverMatch ChallengeOnLadder()
    {
        bool isChase = world.MatchKinds.Find<LadderMatches>().IsChase(manager);
        int teamSize = isChase ? LineupRules.Eleven : FiveOverSides.Size;
        var opponents = world.Ladder.OpponentsOf(manager, wantsOthers: true, teamSize);
        var opponent = opponents[dice.Next(0, 2)];
        return world.Ladder.Challenge(manager, opponent.Id);
    }

    /// <summary>Collects daily goals, opens the kit if it is full, and gets the rewards for first steps.</summary>
    public void CollectGoals()
    {
        foreach (string type in (string[])[Goals.FiveOvers, Goals.Gym.Type, Goals.Training.Type, Goals.Lineup.Type])
            TryRun(() => world.Goals.Collect(manager, type));
        TryRun(() => world.Goals.OpenKit(manager));
        world.Checklist.RewardDoneSteps(manager);
    }

    /// <summary>Joins an alliance, and enters every cup that accepts the manager.</summary>
    public void JoinCompetitions()
    {
        if (world.Alliances.AllianceOf(manager) == null)
            JoinAlliance();
        foreach (var cup in world.CupsThatAreOpen[true])
            if (WantsToEnter(cup))
                TryRun(() => world.CupRounds.Enter(cup, manager));
    }

    void JoinAlliance()
    {
        var alliance = world.AllianceTable.FirstOrDefault(alliance =>
            alliance.IsOpen && world.Alliances.HasRoom(alliance)
        );
        if (alliance != null)
            TryRun(() => world.AllianceAdmissions.JoinOrRequest(manager, alliance));
    }

    bool WantsToEnter(Cup cup)
    {
        var kind = world.CupRounds.KindOf(cup);
        if (kind is AllianceCupBase or WorldCup || world.CupRounds.EntryOf(cup, Club) != null)
            return false;
        // whoever enters a second tournament leaves the first one
        return kind is not Tournaments || world.TournamentInvitations.UpcomingTournamentOf(manager) == null;
    }

    float AgeOf(Cricketer player) => PlayerCards.AgeInYears(player, world.Now);

    IEnumerable<Cricketer> BestAt(Func<Cricketer, float> rating, int count) =>
        Squad.OrderByDescending(rating).Take(count);

    /// <summary>The batting stars of the weakest of the team's batsmen.</summary>
    float WeakestBatting => Ratings.Batting(BestAt(Ratings.Batting, Batsmen).Last());

    float WeakestBowling => Ratings.Bowling(BestAt(Ratings.Bowling, Bowlers).Last());

    /// <summary>
    /// Trains batsmen and bowlers in turn, before each league match. The players who benefit most come first.
    /// </summary>
    void TrainPlayers()
    {
        var match = world
            .MatchesOf(Club.Id)
            .Where(match => match.Status == MatchStatus.Future && match.LeagueId != 0)
            .MinBy(match => match.StartsAt);
        if (match == null || world.Trainings.TrainingFor(Club.Id, match.Id) is { Trained.Count: > 0 })
            return;
        trainings++;
        int focusId = trainingFocuses[trainings % trainingFocuses.Length];
        var focus = FocusArea.Find(focusId)!;
        var candidates =
            focusId == BattingFocus ? BestAt(Ratings.Batting, Batsmen + 2) : BestAt(Ratings.Bowling, Bowlers + 2);
        var players = candidates
            .Where(focus.Suits)
            .OrderBy(player => AgeOf(player) > MaxAgeToBuy)
            .ThenByDescending(player => world.Trainings.ExpectedGains(player, focus).Sum(part => part.Gain))
            .Take(focus.MaxPlayers)
            .ToList();
        foreach (var player in players)
            world.Trainings.Train(Club, match.Id, focus, player, focus.Id);
    }

    /// <summary>
    /// Sends tired players to the gym, even when money is short: the matches that they would lose cost the club more
    /// than the gym does.
    /// </summary>
    void UseGym()
    {
        if (Level < Gym.MinLevel)
            return;
        int freeSlots = world.Gym.FreeSlotsOf(Club);
        if (freeSlots == 0)
            return;
        var tiredPlayers = BestAt(player => Ratings.SkillIndex(player), LineupRules.Eleven)
            .Where(player => player.Fitness < world.Gym.MaxFitnessOf(Club))
            .OrderBy(player => player.Fitness)
            .ToList();
        if (tiredPlayers.Count == 0)
            return;
        int sessionsPerPlayer = Math.Max(1, freeSlots / tiredPlayers.Count);
        TryRun(() => world.Gym.Train(Club, tiredPlayers.Select(player => (player, sessionsPerPlayer))));
    }

    void CollectRewards()
    {
        if (world.VictoryKits.FindNext(manager) is { } match)
            TryRun(() => world.VictoryKits.Open(manager, match));
        foreach (
            var achievement in world.Achievements.StatesOf(manager).Where(achievement => achievement.IsReached).ToList()
        )
            world.Achievements.Collect(manager, achievement.Id);
    }

    /// <summary>
    /// Gives each coach card to the youngest of the team's best batsmen, bowlers or wicket-keepers, depending on the
    /// card. If none of them can use it, it goes to the best of the other players. When money is short, the player who
    /// is worst at the skill gets the card, because that hardly raises his salary. No cards are saved for later: kits,
    /// which contain money, can only be opened if there is room for new cards.
    /// </summary>
    void UseCoachCards()
    {
        foreach (var card in world.CoachCards.CardsOf(manager))
        {
            var player = ChoosePlayerFor(card);
            if (player != null)
                TryRun(() => world.Coach.UseCards(manager, player, [card.Id]));
        }
    }

    Cricketer? ChoosePlayerFor(Server.CoachCard card)
    {
        var eligiblePlayers = Squad.Where(player => world.Coach.WhyNotApply(card, player) == "").ToList();
        if (FreeMoney <= 0)
            return eligiblePlayers.MinBy(player => world.Coach.PointsFor(card, player));
        Func<Cricketer, float> rating = Ratings.Keeping;
        int placesInTeam = 1;
        if (card.SkillType.StartsWith("batting"))
        {
            rating = Ratings.Batting;
            placesInTeam = Batsmen;
        }
        else if (card.SkillType.StartsWith("bowling"))
        {
            rating = Ratings.Bowling;
            placesInTeam = Bowlers;
        }
        var bestPlayers = BestAt(rating, placesInTeam);
        return eligiblePlayers.Intersect(bestPlayers).MinBy(AgeOf) ?? eligiblePlayers.MaxBy(rating);
    }

    /// <summary>
    /// Buys the season's pack of Glintcoins, and spends all Glintcoins on the time machine. The youngest players in the
    /// team come first, because they can spare the years that it costs.
    /// </summary>
    void SpendGlintcoins()
    {
        TryRun(() => world.Shop.BuyForPracticeMoney(manager, PracticePackages.Glintcoins[^1].ProductId));
        var players = BestAt(player => Ratings.SkillIndex(player), LineupRules.Eleven)
            .Where(world.TimeMachine.IsOpenTo);
        foreach (var player in players.OrderBy(AgeOf).ToList())
        {
            string skill = TimeMachine.SkillsOf(player).First().CardKey;
            if (world.TimeMachine.ListLevels(player, skill).Levels.FirstOrDefault() is { } next)
                TryRun(() => world.TimeMachine.RaiseSkill(manager, player, skill, next.Level));
        }
    }

    /// <summary>
    /// Sends the best eligible player to the academy. He learns a trait for batting or bowling, whichever he is better
    /// at.
    /// </summary>
    void SendToAcademy()
    {
        if (Level < Reputations.LevelOf(Feature.EliteAcademy) || world.Academy.StudentOf(Club) != null)
            return;
        var player = Squad.Where(Academy.IsReady).MaxBy(Ratings.SkillIndex);
        if (player == null)
            return;
        bool isBatsman = Ratings.Batting(player) > Ratings.Bowling(player);
        var tree = world.Academy.TreeOf(player, isBatsman, manager);
        var trait = tree.Tier2.Concat(tree.Tier1).FirstOrDefault(trait => trait.CanBeLearnt);
        if (trait != null)
            TryRun(() => world.Academy.SendPlayer(Club, player, Trait.Find(trait.Type)!));
    }

    /// <summary>
    /// Uses all jerseys to find recruits, lets the scout search whenever he can, and signs recruits who can become good
    /// enough to play.
    /// </summary>
    void UseScout()
    {
        if (Level < Reputations.LevelOf(Feature.YouthScout))
            return;
        for (int rarity = ScoutBook.Rarities; rarity > 0; rarity--)
            if (manager.Scouting.GainsOf(rarity).Jerseys > 0)
                DecideOnRecruit(() => world.ScoutJerseys.Call(manager, rarity));
        world.ScoutTrips.Collect(manager);
        if (FreeMoney > 0)
            DecideOnRecruit(() => world.ScoutTrips.SearchAtHome(manager));
    }

    /// <param name="findRecruit">Finds a recruit, or throws a <see cref="Refusal"/>.</param>
    void DecideOnRecruit(Func<Recruit> findRecruit)
    {
        // how good a recruit must be, compared with the weakest player in the team
        const float MinShareOfWeakest = .6f;
        Recruit? recruit = null;
        TryRun(() => recruit = findRecruit());
        if (recruit == null)
            return;
        var player = world.Cricketers[recruit.PlayerId];
        bool isPromising =
            Ratings.Batting(player) > MinShareOfWeakest * WeakestBatting
            || Ratings.Bowling(player) > MinShareOfWeakest * WeakestBowling;
        if (isPromising && world.Scouts.SigningBonusOf(recruit) < FreeMoney / 2)
            TryRun(() => world.Scouts.Sign(manager, recruit.Id));
        if (world.Scouts.WaitingRecruitOf(manager) == null)
            return;
        if (recruit.IsFromTrip)
            world.Scouts.SendHome(manager, recruit.Id);
        else
            world.Scouts.Sell(manager, recruit.Id);
    }

    /// <summary>Adds seats if the last home match was sold out.</summary>
    void AddSeats()
    {
        var lastHomeMatch = world
            .MatchesOf(Club.Id)
            .Where(match => match.HomeId == Club.Id && match.Status == MatchStatus.Ended)
            .MaxBy(match => match.StartsAt);
        bool wasSoldOut = lastHomeMatch?.Tickets == Club.Seats;
        long missingSeats = (long)(1.1f * Club.Fans) - Club.Seats;
        long affordableSeats = FreeMoney / 2 / Stadiums.SeatCharge;
        int seats = Stadiums.RoundSeats((int)Math.Min(missingSeats, affordableSeats));
        if (wasSoldOut && seats > 0 && !world.Qualifiers.IsNewcomer(Club))
            TryRun(() => world.Stadiums.AddSeats(Club, seats));
    }

    /// <summary>The money that can be spent. Salaries for two weeks are set aside.</summary>
    long FreeMoney =>
        world.Bank.FreeMoneyOf(Club) - ReservedSalaries * Squad.Sum(player => (long)Ratings.Salary(player));

    /// <summary>
    /// Bids for players who are better than the weakest one in the team, but no more than they are worth. With money to
    /// spare, the manager bids more, and also buys players who are young enough to improve.
    /// </summary>
    void BidForPlayers()
    {
        // how good a player must be, compared with the weakest one in the team. Young players can be a little worse
        const float MinShareOfWeakest = 1.05f;
        const float DiscountPerYear = .04f;
        const float MinShareOfYouth = .75f;
        float weakestBatting = WeakestBatting;
        float weakestBowling = WeakestBowling;
        var auctions = world
            .Auctions.Where(auction => auction.SellerId != Club.Id && auction.LeaderId != Club.Id)
            .OrderByDescending(auction => Ratings.Best(world.Cricketers[auction.PlayerId]))
            .ToList();
        foreach (var auction in auctions)
        {
            var player = world.Cricketers[auction.PlayerId];
            long worth = Ratings.Worth(player, world.Now);
            bool hasMoneyToSpare = worth < FreeMoney / 3;
            long maxBid = Math.Min(hasMoneyToSpare ? worth * 3 / 2 : worth, FreeMoney / 2);
            if (AgeOf(player) > MaxAgeToBuy || auction.NextBid > maxBid)
                continue;

            float minShare = MinShareOfWeakest;
            if (hasMoneyToSpare)
            {
                float yearsToGrow = FullyGrownAge - AgeOf(player);
                minShare = Math.Clamp(
                    MinShareOfWeakest - DiscountPerYear * yearsToGrow,
                    MinShareOfYouth,
                    MinShareOfWeakest
                );
            }
            float share = Math.Max(Ratings.Batting(player) / weakestBatting, Ratings.Bowling(player) / weakestBowling);
            if (share >= minShare || world.MarketTips.WouldRecommend(Club, auction))
                TryRun(() => world.AutoBids.Begin(Club, auction, new() { MaxAmount = maxBid }));
        }
    }

    /// <summary>
    /// Offers players for sale at the suggested price: those who aren't needed and, if money is running out, the one
    /// whom the game suggests selling.
    /// </summary>
    void SellPlayers()
    {
        if (world.Budgets.SuggestSale(Club) is { } expensivePlayer)
            Sell(expensivePlayer);

        var teamIds = AutoLineup.Choose(world.AvailableOf(Club)).BattingOrder;
        var sparePlayers = Squad
            .Except(BestAt(Ratings.Batting, Batsmen + 2))
            .Except(BestAt(Ratings.Bowling, Bowlers + 2))
            .Where(player => !teamIds.Contains(player.Id) && !IsOnSale(player))
            .OrderBy(player => AgeOf(player) <= MaxAgeToKeep)
            .ThenBy(Ratings.SkillIndex)
            .ToList();
        int sizeAfterSales = Club.PlayerIds.Count - world.AuctionsOf[Club.Id].Count;
        foreach (var player in sparePlayers.Take(sizeAfterSales - TargetSquadSize))
            Sell(player);

        // releases players who couldn't be put up for sale
        foreach (var player in sparePlayers.Take(Club.PlayerIds.Count - MaxSquadSize))
            if (!IsOnSale(player))
                TryRun(() => world.Squads.Release(Club, player));

        void Sell(Cricketer player) =>
            TryRun(() => world.Market.Sell(Club, player, world.MarketPrices.PriceOf(player), hours: 24));
        bool IsOnSale(Cricketer player) => world.Market.AuctionOf(player) != null;
    }

    /// <summary>
    /// Enters one cup of each kind. Among the tournaments, the manager chooses the one with the highest fee, or a
    /// special one if the club can't win any more prize money this season.
    /// </summary>
    void EnterCups()
    {
        foreach (var kind in world.MatchKinds.FindAll<CupKind>())
        {
            if (kind is not (Tournaments or ChallengerCup or IndependenceCup or YouthCup))
                continue;
            var nextCups = kind.Levels.Select(level => world.CupRounds.NextCupOf(kind, level)).ToList();
            // the Independence Cup is held at several levels, but the club only needs to enter one of them
            if (kind is IndependenceCup && nextCups.Exists(HasEntered))
                continue;
            var bestCup = nextCups
                .Where(cup => !HasEntered(cup) && kind.WhyNotEnter(Club, cup) == "")
                .OrderBy(cup => kind is Tournaments && Tournaments.IsSpecial(cup))
                .ThenByDescending(kind.FeeOf)
                .FirstOrDefault();
            if (bestCup == null)
                continue;
            if (kind is YouthCup)
                EnterYouthCup(bestCup);
            else
                TryRun(() => world.CupRounds.Enter(bestCup, manager));
        }

        bool HasEntered(Cup cup) => world.CupRounds.EntryOf(cup, Club) != null;
    }

    void EnterYouthCup(Cup cup)
    {
        var youngsters = world.YouthSquads.YoungstersOf(Club, cup);
        if (youngsters.Count == 0)
            return;
        var entry = world.CupRounds.Enter(cup, manager);
        entry.PlayerIds = [.. youngsters.Take(LineupRules.Eleven).Select(player => player.Id)];
    }

    /// <summary>Runs an action, and ignores the exception if the game refuses it.</summary>
    public static void TryRun(Action action)
    {
        try
        {
            action();
        }
        catch (Refusal) { }
    }
}
