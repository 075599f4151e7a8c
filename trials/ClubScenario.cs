/*
 * Describes club states as data: each entry names a saved world and lists the changes that turn it
 * into the wanted state. A change is a delegate that takes the world and the manager;
 * parameterless ones are plain methods, while those with a figure, such as a level or a sum, are
 * factories that return the delegate. Building the table therefore changes no world. Several
 * changes write the same fields, so their order within an entry matters wherever one is meant to
 * build on or override another.
 */
namespace Vantrel.Trials;

/// <summary>
/// A state that a club can be in, made from a saved world. Trials play with all of them, because a page can be right
/// for one club and wrong for another.
/// </summary>
/// <param name="World">The name of one of the <see cref="SavedWorlds"/>.</param>
sealed record ClubScenario(string Name, string World, params Action<World, Manager>[] Changes)
{
    /// <summary>
    /// Both flags are false unless an entry sets them. The entries "wide" and "classic" share world
    /// 4 and level 12, so they differ from each other in nothing but these flags.
    /// </summary>
    public bool IsClassic { get; init; }
    public bool IsWide { get; init; }

    public static readonly ClubScenario[] All =
    [
        new("newcomer", "1", Level(5), WithoutAlliance, Money(12_000)),
        new("newcomer-wide", "1", Level(3)) { IsWide = true },
        new("newcomer-rewards", "1", Rewards),
        new("newcomer-break", "1-break"),
        new("newcomer-match-on", "1", AwaitMatch),
        new("seventh", "2"),
        new("debts-break-wide", "2-break", Money(-300_000), Glintcoins(0)) { IsWide = true },
        new("sixth-in-debt", "2", Level(9), Division(6), Money(-300_000)),
        new("classic-rewards", "2", Rewards) { IsClassic = true },
        new("founder", "4", Level(12), Member, Founder, Money(400_000_000), Glintcoins(3000)),
        new("poor-full-squad", "4", Level(12), NotMember, InAlliance, FullSquad, Money(0), Glintcoins(0)),
        new("rich-full-squad", "4", Level(15), FullSquad, Money(400_000_000), Glintcoins(3000)),
        new("rested", "4", Level(12), WithFreeCapacity, Money(80_000_000), Glintcoins(500)),
        new("rewards", "4", Level(14), Rewards),
        new("brimful", "4", Level(14), Member, Rewards, NearLimits),
        new("deals", "4", Level(16), Money(40_000_000), Glintcoins(300), Deals),
        new("soon", "4", Level(18), NotMember, Money(40_000_000), Glintcoins(300), WithUpcomingEvents),
        new("classic-soon", "4", Level(18), NotMember, Money(40_000_000), Glintcoins(300), WithUpcomingEvents)
        {
            IsClassic = true,
        },
        new("member-for-minutes", "4", Level(14), (world, manager) => manager.MemberUntil = world.Clock.Unix + 400),
        new("break", "4-break", Level(12)),
        new("wide", "4", Level(12)) { IsWide = true },
        new("classic", "4", Level(12)) { IsClassic = true },
        new("top-small-squad", "7", Level(30), Member, Division(1), SmallSquad, Money(90_000_000), Glintcoins(500)),
        new("second-match-on", "7", Level(18), Member, Division(2), AwaitMatch),
        new("third-debts", "7", Level(30), NotMember, WithoutAlliance, Division(3), Money(-2_000_000), Glintcoins(1)),
        new("classic-top", "7", Level(30), Member, Division(1)) { IsClassic = true },
    ];

    /// <summary>
    /// Static fields are initialised in the order of the text, so this is still null while All is
    /// built. That works because All only stores delegates, which read the array when they are run.
    /// </summary>
    static readonly int[] rarities = [1, 2, 3];

    static Club ChangeOwnClub(World world, Manager manager) => world.Clubs.Edit(world.Clubs[manager.ClubId]);

    /// <summary>
    /// The cap lets Level(30) stand for the highest level if MaxLevel is lower. The 5 extra points
    /// put the manager slightly above the threshold instead of exactly on it.
    /// </summary>
    static Action<World, Manager> Level(int level) =>
        (_, manager) => manager.Reputation = Reputations.PointsOf(Math.Min(level, Reputations.MaxLevel)) + 5;

    static Action<World, Manager> Money(long money) => (world, manager) => ChangeOwnClub(world, manager).Money = money;

    /// <summary>
    /// Clears the bought coins as well, so that none recorded in the saved world remain beside the
    /// new figure.
    /// </summary>
    static Action<World, Manager> Glintcoins(int coins) =>
        (_, manager) =>
        {
            manager.Glintcoins = coins;
            manager.BoughtGlintcoins = 0;
        };

    static Action<World, Manager> Division(int division) =>
        (world, manager) =>
        {
            var club = ChangeOwnClub(world, manager);
            // A club already in the wanted division keeps its place.
            if (world.Leagues[club.LeagueId].Division == division)
                return;
            // Takes the club in the fifth row of the division's first league, so that league must
            // have at least five rows. Swapping gives that club the place the manager's club
            // leaves.
            int otherClubId = world.Pyramid.LeaguesOf(division)[0].Table[4].ClubId;
            world.LeaguePlaces.Swap(club, world.Clubs.Edit(world.Clubs[otherClubId]));
        };

    /// <summary>
    /// Membership is an end time in Unix seconds: 30 * 86400 is 2,592,000 seconds, or 30 days from
    /// the world's present time. NotMember writes 0, which is long past.
    /// </summary>
    static void Member(World world, Manager manager) => manager.MemberUntil = world.Clock.Unix + 30 * 86400;

    static void NotMember(World world, Manager manager) => manager.MemberUntil = 0;

    static void WithoutAlliance(World world, Manager manager)
    {
        if (world.Alliances.AllianceOf(manager) != null)
            world.Alliances.Leave(manager);
        // Clears the bans of all managers, and does so after leaving, so that none remains to
        // hinder joining an alliance next. The copy made by ToList allows removal during the loop.
        foreach (var ban in world.JoinBans.ToList())
            world.JoinBans.Remove(ban);
    }

    static void InAlliance(World world, Manager manager)
    {
        WithoutAlliance(world, manager);
        // Needs an alliance with room in the saved world, because First throws if there is none.
        world.Alliances.AddMember(world.AllianceTable.First(world.Alliances.HasRoom), manager);
    }

    static void Founder(World world, Manager manager)
    {
        WithoutAlliance(world, manager);
        world.Alliances.AddAlliance(manager, "Own Alliance", "Together", isOpen: false);
        // The list is completed before anybody joins, since joining changes what AllianceOf
        // returns in the filter. Fewer than five join if fewer computer managers are free.
        var newMembers = world
            .Managers.Where(other => other.IsComputer && world.Alliances.AllianceOf(other) == null)
            .Take(5)
            .ToList();
        foreach (var member in newMembers)
            world.Alliances.AddMember(world.Alliances.AllianceOf(manager)!, member);
    }

    static void FullSquad(World world, Manager manager)
    {
        while (!world.SquadSizes.IsFull(ChangeOwnClub(world, manager)))
            world.Squads.AddYouth(ChangeOwnClub(world, manager), 3, 20 * Player.DaysAYear);
    }

    static void SmallSquad(World world, Manager manager) => ReduceSquad(world, manager, SquadSizes.MinPlayers);

    static void ReduceSquad(World world, Manager manager, int players)
    {
        // The weakest player is chosen anew in each round. The figure is only an upper limit: a
        // club that has fewer players gets no new ones.
        var club = ChangeOwnClub(world, manager);
        while (club.PlayerIds.Count > players)
            world.Squads.DeletePlayer(club, world.PlayersOf(club).MinBy(Ratings.SkillIndex)!);
    }

    /// <summary>Resets everything that has a limit: nothing has been done today, and no player is away.</summary>
    static void WithFreeCapacity(World world, Manager manager)
    {
        var club = ChangeOwnClub(world, manager);
        ReduceSquad(world, manager, 17);
        foreach (var training in world.MatchTrainingsOf[club.Id])
            world.MatchTrainings.Remove(training);
        foreach (var player in world.PlayersOf(club))
        {
            // Edit must come before the writes. They go to player itself, not to what Edit
            // returns, so this relies on both being the same object.
            world.Cricketers.Edit(player);
            player.Fitness = 1500;
            player.Experience = 9900;
            player.StudiedTrait = "";
            player.StudiesUntil = 0;
            player.RestedAt = 0;
        }
        manager.Academy.FreeWeeks = 0;
        club.GymFullAt = 0;
        manager.Shopping.HasHadFreeKit = true;
        manager.Scouting.RestsUntil = 0;
        manager.Scouting.LastSearchDay = 0;
        foreach (int rarity in rarities)
            manager.Scouting.GainsOf(rarity).Jerseys = 3;
        // Withdraws the club only from cups that are still open, and leaves its other entries
        // alone. ToList is needed because entries are removed in the loop.
        foreach (var entry in world.EntriesOf[club.Id].Where(entry => world.Cups[entry.CupId].IsOpen).ToList())
            world.CupEntries.Remove(entry);
    }

    /// <summary>Makes all rewards ready to be collected.</summary>
    static void Rewards(World world, Manager manager)
    {
        // The goal counts as reached because Done equals its target, whatever that target is in
        // the saved world.
        manager.Goals.Done = world.Goals.NextMatchGoalOf(manager).Target;
        manager.Goals.NextAt = 0;
        manager.Goals.Points = Goals.FullKit;
        manager.Glintcoins = 300;
        foreach (
            var state in world.Achievements.StatesOf(manager).Where(state => state is { IsActive: true, IsDone: false })
        )
            state.Value = state.Achievement.TargetOf(state.Level);
        for (int i = 0; i < 3; i++)
            world.PowerUps.Give(manager);
        // These actions are only recorded; no training takes place and no line-up is changed here.
        world.Actions.Record(manager, Server.Actions.GymSession, 10);
        world.Actions.Record(manager, Server.Actions.Training);
        world.Actions.Record(manager, Server.Actions.SetLineup);
        foreach (int rarity in rarities)
            manager.Scouting.GainsOf(rarity).AddAll(500, 2000);
        var club = ChangeOwnClub(world, manager);
        // Overrides an earlier Money, just as the coins above override an earlier Glintcoins. An
        // entry that wants other sums must list them after Rewards.
        club.Money = 60_000_000;
        foreach (var player in world.PlayersOf(club))
            world.Cricketers.Edit(player).Fitness = 1500;
        // Writes without calling Edit, which the loop above has already done for the whole squad.
        foreach (var player in world.PlayersOf(club).Take(6))
            player.Experience = 9000;
    }

    /// <summary>Gives the manager nearly as much of everything as the limits allow.</summary>
    static void NearLimits(World world, Manager manager)
    {
        while (world.CoachCards.CardsOf(manager).Count < CoachCards.MaxCards - 2)
            world.CoachCards.Draw(manager, 2);
        // Adds to what is there, so in "brimful" this comes on top of the gains from Rewards.
        foreach (int rarity in rarities)
            manager.Scouting.GainsOf(rarity).AddAll(5000, 999);
        foreach (var skill in Skill.All)
            manager.Scouting.FoundPoints.Add(skill, 30);
        manager.FiveOvers.Wins = 50;
        manager.Shopping.HasHadFreeKit = true;
    }

    /// <summary>
    /// Puts two players up for sale, bids for one, lends one and borrows one. All of this ends within minutes.
    /// </summary>
    static void Deals(World world, Manager manager)
    {
        var club = ChangeOwnClub(world, manager);
        while (club.PlayerIds.Count < 20)
            world.Squads.AddYouth(club, 3, 20 * Player.DaysAYear);
        // Three free players are needed: the first two are sold and the third is lent, so nobody
        // is in two deals at once.
        var availablePlayers = world
            .PlayersOf(club)
            .Where(player => player.Loan == null && player.StudiesUntil == 0 && world.Market.AuctionOf(player) == null)
            .TakeLast(3)
            .ToList();
        foreach (var player in availablePlayers.Take(2))
        {
            // Integer division rounds down to a multiple of 100: 12,345 becomes 12,300.
            long roundedWorth = Ratings.Worth(player, world.Now) / 100 * 100;
            world.Market.Sell(club, player, roundedWorth, hours: 72);
        }
        // Replaces the 72 hours given to Sell, and also shortens auctions that the saved world
        // already had under this club.
        foreach (var auction in world.AuctionsOf[club.Id])
            world.Auctions.Edit(auction).EndsAt = world.Clock.TimeAfter(240);

        // Looks for an auction without a selling club or bids. Of those that run beyond 300 from
        // now, it takes the one ending first, so the bid is settled as early as possible but after
        // the club's own sales.
        var auctionToBidIn = world
            .Auctions.Where(auction => auction.SellerId == 0 && auction.Bids.Count == 0)
            .Where(auction => auction.EndsAt > world.Clock.TimeAfter(300))
            .Where(auction => world.Market.WhyNotBid(club, auction) == "")
            .MinBy(auction => auction.EndsAt)!;
        world.Market.Bid(club, world.Auctions.Edit(auctionToBidIn), auctionToBidIn.NextBid);

        var rival = world.Clubs.First(other => other.LeagueId == club.LeagueId && other.Id != club.Id);
        world.Loans.Lend(availablePlayers[2], rival, world.Clock.TimeAfter(420));
        // The condition on Loan keeps the player who has just been lent to the rival from being
        // lent straight back.
        var borrowedPlayer = world.PlayersOf(rival).Last(player => player.Loan == null);
        world.Loans.Lend(borrowedPlayer, club, world.Clock.TimeAfter(540));
    }

    /// <summary>
    /// Changes the world so that everything the manager is waiting for happens, and everything temporary ends, within
    /// minutes.
    /// </summary>
    static void WithUpcomingEvents(World world, Manager manager)
    {
        // The delays below all differ, from 120 for the gym to 330 for the construction work, so
        // the events come one after another. Keep a new delay apart from the others.
        var club = ChangeOwnClub(world, manager);
        var clock = world.Clock;
        foreach (var player in world.PlayersOf(club))
        {
            world.Cricketers.Edit(player).Fitness = 300;
            player.RestedAt = clock.TimeAfter(200);
        }
        // The field holds the time when the whole gym is full, not when the next slot is. With 49
        // refill times still to go after the first 120, the next slot is due at 120.
        club.GymFullAt = clock.TimeAfter(120) + 49L * Gym.SlotRefillTime;
        manager.Goals.Done = 0;
        manager.Goals.NextAt = clock.Unix + 150;
        manager.Scouting.RestsUntil = clock.TimeAfter(260);
        world.SpecialOffers.OfferTo(manager);
        foreach (var offer in world.SpecialOffersOf[manager.Id])
            world.SpecialOfferTable.Edit(offer).EndsAt = clock.Unix + 180;
        // Starts work only if none is under way, so that the loop below has something to bring
        // forward.
        if (world.ConstructionsOf[club.Id].Count == 0)
            world.Stadiums.AddSeats(club, ClubRules.SeatStep);
        foreach (var work in world.ConstructionsOf[club.Id])
            world.Constructions.Edit(work).EndsAt = clock.TimeAfter(330);
        // At least two clubs must qualify, one for each direction of request. The list is fixed
        // before the first request is sent, which could change the answers of WhyNoRequest.
        var others = world
            .Clubs.Where(other => other.LeagueId == club.LeagueId && other != club)
            .Where(other => world.Challenges.WhyNoRequest(club, other, isSeries: false) == "")
            .ToList();
        // One request is received and lapses unanswered at 230; the other is sent and gets its
        // answer at 290.
        Ask(others[0], club).LastsUntil = clock.TimeAfter(230);
        Ask(club, others[1]).AnswerAt = clock.TimeAfter(290);

        ClubChallenge Ask(Club asker, Club asked) =>
            world.Challenges.SendRequest(
                new()
                {
                    Kind = Friendlies.Kind,
                    ChallengerId = asker.Id,
                    ChallengedId = asked.Id,
                    Matches = [new() { HostId = asker.Id }],
                }
            );
    }

    /// <summary>Lets time pass until a match of the manager's club is in progress.</summary>
    static void AwaitMatch(World world, Manager manager)
    {
        // Commits the earlier changes before any due tasks are run.
        world.Commit();
        // Doesn't move the clock if a match is already live. Otherwise it advances in steps of ten
        // seconds, so the match is caught within ten seconds of its start. The cast requires a
        // world that runs on a ManualClock.
        while (!world.MatchesOf(manager.ClubId).Any(match => match.Status == MatchStatus.Live))
        {
            ((Bench.ManualClock)world.Options.Clock).Now += TimeSpan.FromSeconds(10);
            // Moves along with the clock, so that the manager doesn't seem to have been away
            // during the skipped time.
            manager.SeenAt = world.Clock.Unix;
            world.RunDueTasks(isRequested: true);
        }
        // Calls Edit again after the commit, because changes such as Level and Member write to the
        // manager without doing so themselves.
        world.Managers.Edit(manager);
    }
}
