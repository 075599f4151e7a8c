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

    /// <summary>Players up to this age aren't sold, because they may still become good enough to play.</summary>
    const float MaxAgeToKeep = 21;

    /// <summary>The age from which players hardly get better.</summary>
    const float FullyGrownAge = 27;

    /// <summary>
    /// The reputation for winning one five-over match a day. The simulation doesn't play such matches, but without
    /// their reputation, the manager's level would be too low to buy good players.
    /// </summary>
    const int ReputationPerDay = 15;

    readonly World world;
    readonly Manager manager;
    int trainings;

    /// <param name="known">A manager who already has a club, or null to create a manager and found a club.</param>
    public SimulatedManager(World world, Manager? known = null)
    {
        this.world = world;
        if (known != null)
        {
            manager = known;
            Club = world.Clubs[known.ClubId];
            return;
        }
        var founded = new OfflineClub(new MemoryPreferences(), new(1)).Create(
            "Ann Bell",
            "Leeds Larks",
            204,
            4,
            "40",
            "3",
            "Yorkshire"
        );
        manager = new Newcomers(world).CreateManager(founded);
        Club = world.Clubs[manager.ClubId];
        world.Qualifiers.Apply(Club);
    }

    public Club Club { get; }

    public Manager Manager => manager;

    public int Level => Reputations.LevelOf(manager);

    IEnumerable<Cricketer> Squad => world.PlayersOf(Club);

    /// <summary>
    /// Logs in and collects the daily reward. Call this once a day, even if the manager does nothing else.
    /// </summary>
    public void LogIn()
    {
        world.Managers.Edit(manager).SeenAt = world.Clock.Unix;
        world.LoginRewards.GiveToday(manager);
    }

    /// <summary>
    /// Trains players, collects rewards, and does everything else that a manager can do before a match.
    /// </summary>
    public void Prepare()
    {
        world.Reputations.Earn(manager, ReputationPerDay, "Five-over matches");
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
    }

    /// <summary>Joins an alliance, and enters every cup that accepts the manager.</summary>
    public void JoinCompetitions()
    {
        if (
            world.Alliances.Of(manager) == null
            && world.AllianceTable.FirstOrDefault(one => one.IsOpen && world.Alliances.HasRoom(one)) is { } alliance
        )
            TryRun(() => world.AllianceAdmissions.Join(manager, alliance));
        foreach (var cup in world.CupsThatAreOpen[true])
            if (
                world.CupRounds.KindOf(cup) is var kind and not (AllianceCupBase or WorldCup)
                && world.CupRounds.EntryOf(cup, Club) == null
                && (kind is not Tournaments || world.TournamentInvitations.UpcomingTournamentOf(manager) == null)
            )
                TryRun(() => world.CupRounds.Enter(cup, manager));
    }

    float AgeOf(Cricketer player) => PlayerCards.AgeInYears(player, world.Now);

    IEnumerable<Cricketer> BestAt(Func<Cricketer, float> stars, int count) =>
        Squad.OrderByDescending(stars).Take(count);

    /// <summary>
    /// Trains batsmen and bowlers in turn, before each league match. The players who benefit most come first.
    /// </summary>
    void TrainPlayers()
    {
        var match = world
            .MatchesOf(Club.Id)
            .Where(match => match.Status == MatchStatus.Future && match.LeagueId != 0)
            .MinBy(match => match.StartsAt);
        if (match == null || world.Trainings.Of(Club.Id, match.Id) is { Trained.Count: > 0 })
            return;
        trainings++;
        var focus = FocusArea.Find(
            trainings % 2 == 0 ? 7
            : trainings % 4 == 1 ? 3
            : 2
        )!;
        var players = (focus.Id == 7 ? BestAt(Ratings.Batting, Batsmen + 2) : BestAt(Ratings.Bowling, Bowlers + 2))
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
        if (Level < Gym.MinLevel || world.Gym.FreeSlotsOf(Club) is var slots && slots == 0)
            return;
        var tired = BestAt(player => Ratings.SkillIndex(player), LineupRules.Eleven)
            .Where(player => player.Fitness < world.Gym.MaxFitnessOf(Club))
            .OrderBy(player => player.Fitness)
            .ToList();
        if (tired.Count > 0)
            TryRun(() => world.Gym.Train(Club, tired.Select(player => (player, Math.Max(1, slots / tired.Count)))));
    }

    void CollectRewards()
    {
        if (world.VictoryKits.FindNext(manager) is { } match)
            TryRun(() => world.VictoryKits.Open(manager, match));
        foreach (var achievement in world.Achievements.Of(manager).Where(achievement => achievement.IsReached).ToList())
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
        foreach (var card in world.CoachCards.Of(manager))
        {
            (Func<Cricketer, float> stars, int playing) =
                card.SkillType.StartsWith("batting") ? (Ratings.Batting, Batsmen)
                : card.SkillType.StartsWith("bowling") ? (Ratings.Bowling, Bowlers)
                : ((Func<Cricketer, float>)Ratings.Keeping, 1);
            var best = BestAt(stars, playing).ToList();
            var players = Squad.Where(player => world.Coach.WhyNotApply(card, player) == "").ToList();
            var learns =
                FreeMoney <= 0
                    ? players.MinBy(player => world.Coach.PointsFor(card, player))
                    : players.Intersect(best).MinBy(AgeOf) ?? players.MaxBy(stars);
            if (learns is { } player)
                TryRun(() => world.Coach.Apply(manager, player, [card.Id]));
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
        if (Squad.Where(Academy.IsReady).MaxBy(Ratings.SkillIndex) is not { } player)
            return;
        bool bats = Ratings.Batting(player) > Ratings.Bowling(player);
        var tree = world.Academy.TreeOf(player, bats, manager);
        if (tree.Tier2.Concat(tree.Tier1).FirstOrDefault(trait => trait.CanBeLearnt) is { } trait)
            TryRun(() => world.Academy.Send(Club, player, Trait.Find(trait.Type)!));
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
            if (manager.Scouting.Of(rarity).Jerseys > 0)
                DecideOnRecruit(() => world.ScoutJerseys.Call(manager, rarity));
        world.ScoutTrips.Collect(manager);
        if (FreeMoney > 0)
            DecideOnRecruit(() => world.ScoutTrips.SearchAtHome(manager));
    }

    void DecideOnRecruit(Func<Recruit> find)
    {
        const float Promising = .6f;
        Recruit? recruit = null;
        TryRun(() => recruit = find());
        if (recruit == null)
            return;
        var player = world.Cricketers[recruit.PlayerId];
        bool helps =
            Ratings.Batting(player) > Promising * Ratings.Batting(BestAt(Ratings.Batting, Batsmen).Last())
            || Ratings.Bowling(player) > Promising * Ratings.Bowling(BestAt(Ratings.Bowling, Bowlers).Last());
        if (helps && world.Scouts.SigningBonusOf(recruit) < FreeMoney / 2)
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
        var last = world
            .MatchesOf(Club.Id)
            .Where(match => match.HomeId == Club.Id && match.Status == MatchStatus.Ended)
            .MaxBy(match => match.StartsAt);
        int seats = Stadiums.RoundSeats(
            (int)Math.Min((long)(1.1f * Club.Fans) - Club.Seats, FreeMoney / 2 / Stadiums.SeatCharge)
        );
        if (last?.Tickets == Club.Seats && seats > 0 && !world.Qualifiers.IsNewcomer(Club))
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
        const float Better = 1.05f;
        const float OfAYear = .04f;
        const float Promising = .75f;
        float bats = Ratings.Batting(BestAt(Ratings.Batting, Batsmen).Last());
        float bowls = Ratings.Bowling(BestAt(Ratings.Bowling, Bowlers).Last());
        foreach (
            var auction in world
                .Auctions.Where(auction => auction.SellerId != Club.Id && auction.LeaderId != Club.Id)
                .OrderBy(auction => auction.EndsAt)
                .ToList()
        )
        {
            var player = world.Cricketers[auction.PlayerId];
            long worth = Ratings.Worth(player, world.Now);
            bool isRich = worth < FreeMoney / 3;
            long most = Math.Min(isRich ? worth * 3 / 2 : worth, FreeMoney / 2);
            float wanted = isRich
                ? Math.Clamp(Better - OfAYear * (FullyGrownAge - AgeOf(player)), Promising, Better)
                : Better;
            bool helps =
                Math.Max(Ratings.Batting(player) / bats, Ratings.Bowling(player) / bowls) >= wanted
                || world.MarketTips.WouldRecommend(Club, auction);
            if (AgeOf(player) > MaxAgeToBuy || auction.NextBid > most || !helps)
                continue;
            TryRun(() => world.AutoBids.Begin(Club, auction, new() { MaxAmount = most }));
        }
    }

    /// <summary>
    /// Offers players for sale at the suggested price: those who aren't needed and, if money is running out, the one
    /// whom the game suggests selling.
    /// </summary>
    void SellPlayers()
    {
        if (world.Budgets.SuggestSale(Club) is { } dear)
            TryRun(() => world.Market.Sell(Club, dear, world.MarketPrices.Of(dear), hours: 24));
        var playing = AutoLineup.Choose(world.AvailableOf(Club)).BattingOrder;
        var spare = Squad
            .Except(BestAt(Ratings.Batting, Batsmen + 2))
            .Except(BestAt(Ratings.Bowling, Bowlers + 2))
            .Where(player =>
                !playing.Contains(player.Id) && world.Market.Of(player) == null && AgeOf(player) > MaxAgeToKeep
            )
            .OrderBy(Ratings.SkillIndex)
            .ToList();
        foreach (var player in spare.Take(Club.PlayerIds.Count - world.AuctionsOf[Club.Id].Count - TargetSquadSize))
            TryRun(() => world.Market.Sell(Club, player, world.MarketPrices.Of(player), hours: 24));
        foreach (
            var player in spare
                .Take(Club.PlayerIds.Count - MaxSquadSize)
                .Where(player => world.Market.Of(player) == null)
        )
            TryRun(() => world.Squads.Release(Club, player));
    }

    /// <summary>
    /// Enters one cup of each kind. Among the tournaments, the manager chooses the one with the highest fee, or a
    /// special one if the club can't win any more prize money this season.
    /// </summary>
    void EnterCups()
    {
        foreach (
            var kind in world
                .MatchKinds.Of<CupKind>()
                .Where(kind => kind is Tournaments or ChallengerCup or IndependenceCup or YouthCup)
        )
        {
            var draws = kind.Levels.Select(level => world.CupRounds.NextCupOf(kind, level)).ToList();
            // the Independence Cup is held at several levels, but the club only needs to enter one of them
            if (kind is IndependenceCup && draws.Exists(cup => world.CupRounds.EntryOf(cup, Club) != null))
                continue;
            draws.RemoveAll(cup => world.CupRounds.EntryOf(cup, Club) != null || kind.WhyNotEnter(Club, cup) != "");
            var best = draws
                .OrderBy(cup => kind is Tournaments && Tournaments.IsSpecial(cup))
                .ThenByDescending(kind.FeeOf)
                .FirstOrDefault();
            if (best == null)
                continue;
            if (kind is not YouthCup)
                TryRun(() => world.CupRounds.Enter(best, manager));
            else if (world.YouthSquads.YoungstersOf(Club, best) is { Count: > 0 } young)
                world.CupRounds.Enter(best, manager).PlayerIds =
                [
                    .. young.Take(LineupRules.Eleven).Select(player => player.Id),
                ];
        }
    }

    /// <summary>Runs an action, and ignores the exception if the game refuses it.</summary>
    static void TryRun(Action action)
    {
        try
        {
            action();
        }
        catch (Refusal) { }
    }
}
