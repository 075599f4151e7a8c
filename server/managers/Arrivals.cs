namespace Vantrel.Server;

/// <summary>
/// Takes over a club that was played on its manager's own machine. Its data may be forged, so all of it is checked. What can only be earned by
/// playing is limited to what is possible in some weeks. What Glintcoins can buy is believed if they cost nothing here, as nobody gains by a lie
/// then. If nothing is sold here, it is limited to what managers earn in their first days.
/// </summary>
sealed class Arrivals(World world)
{
    const int MostRating = 2400;

    // the limits for things that can be bought elsewhere, if nothing is sold here
    const int Money = 3_000_000, Glintcoins = 250, Seats = 5000, Cards = 20;

    const int Youngest = 16, Oldest = 40;
    const long Year = Player.DaysAYear * WorldClock.Day;

    /// <summary>The factor by which the players' total skill can exceed that of a new club, if nothing is sold here.</summary>
    const float Growth = 1.5f;

    bool Sells => world.Options.SellsForPracticeMoney;

    /// <summary>Replaces all that a manager and the club have by the checked contents of the papers.</summary>
    public void TakeOver(Manager manager, ClubPapers papers)
    {
        if (papers.Players.DistinctBy(player => player.Id).Count() < SquadSizes.Fewest) throw new Refusal("Your club couldn't be read. Please try again!");
        var club = world.Clubs.Change(world.Clubs[manager.ClubId]);
        // the club may have played here already, if the response to an earlier request has got lost
        world.Bank.Forget(club);
        var newIds = TakePlayers(club, papers);
        club.SalariesBrought = world.Bank.SalariesOf(club);
        TakeGround(club, papers);
        TakeLineups(club, papers.Lineups, newIds);
        TakeBooks(world.Managers.Change(manager), papers.Manager, new(world, papers, newIds));
        TakeAccount(manager, papers.Manager);
        world.CoachCards.TakeOver(manager, papers.CoachCards, Sells ? CoachCards.Limit : Cards);
        world.SpecialOffers.TakeOver(manager, papers.Offers);
    }

    /// <returns>The players' new IDs, by their old ones.</returns>
    Dictionary<int, int> TakePlayers(Club club, ClubPapers papers)
    {
        float most = Sells ? float.MaxValue : Growth * StartingSquad.Create().Sum(player => SkillsOf(world.Newcomers.Create(player, player, club)));
        foreach (int id in club.PlayerIds.ToList()) world.Squads.Leave(club, world.Cricketers[id]);
        var players = papers.Players.DistinctBy(player => player.Id).Take(SquadSizes.Most)
            .ToDictionary(player => player.Id, player => Check(player, papers));
        // a club has one player at the academy at a time
        foreach (var student in players.Values.Where(player => player.StudiesUntil > 0).Skip(1)) (student.Studies, student.StudiesUntil) = ("", 0);
        float all = players.Values.Sum(SkillsOf);
        foreach (var player in players.Values)
        {
            if (all > most) player.ScaleSkills(most / all);
            if (club.PlayerIds.Exists(id => world.Cricketers[id].JerseyNumber == player.JerseyNumber)) player.JerseyNumber = 0;
            world.Squads.Join(club, player);
        }
        world.Squads.NumberJerseys(club);
        return players.ToDictionary(player => player.Key, player => player.Value.Id);
    }

    static int SkillsOf(Cricketer player) =>
        player.Fielding + player.Keeping + player.BattingSeam + player.BattingSpin + player.BowlingMain + player.BowlingVariation;

    Cricketer Check(Cricketer player, ClubPapers papers)
    {
        var region = Places.Region(player.CountryId, player.RegionId, player.Region) ?? Places.All[0].Regions[0];
        bool studies = player.StudiesUntil > papers.At && Trait.Find(player.Studies) != null;
        return new()
        {
            Name = Newcomers.IsNameOfAPlayer(player.Name) ? player.Name : PlayerNames.GetRandomPlayerName(region.Id, world.Dice),
            CountryId = region.CountryId, RegionId = region.Id, Region = region.Name, HasMoved = player.HasMoved,
            BornAt = world.Now - Math.Clamp(papers.At - player.BornAt, Youngest * Year, Oldest * Year),
            IsLeftHanded = player.IsLeftHanded, BowlingStyle = BowlingStyles.Kind(player.BowlingStyle) != "" ? player.BowlingStyle : "Right-arm medium",
            JerseyNumber = Math.Clamp(player.JerseyNumber, 0, ClubRules.HighestNumber),
            Fielding = Skill(player.Fielding), Keeping = Skill(player.Keeping), BattingSeam = Skill(player.BattingSeam),
            BattingSpin = Skill(player.BattingSpin),
            BowlingMain = Skill(player.BowlingMain), BowlingVariation = Skill(player.BowlingVariation), Experience = Skill(player.Experience),
            Form = Math.Clamp(player.Form, 0, Ratings.MostCondition), Fitness = Math.Clamp(player.Fitness, 0, Ratings.MostCondition),
            Traits =
            [
                .. player.Traits.Where(learnt => Trait.Find(learnt.Type) != null).DistinctBy(learnt => learnt.Type)
                    .Select(learnt => new LearntTrait { Type = learnt.Type, Level = Math.Clamp(learnt.Level, 1, Sells ? Trait.Levels : 1) }),
            ],
            Studies = studies ? player.Studies : "", StudiesUntil = studies ? world.Now + Math.Min(player.StudiesUntil - papers.At, Academy.LongestCourse) : 0,
            Coached = player.Coached.Season == papers.Season ? new() { Season = world.Calendar.Season, Cards = Arrival.Counts(player.Coached.Cards) } : new(),
        };

        static int Skill(int points) => Math.Clamp(points, 0, SkillPoints.Most);
    }

    /// <summary>Takes over the ground. Construction work that had begun is finished.</summary>
    void TakeGround(Club club, ClubPapers papers)
    {
        var brought = papers.Club;
        club.Money = Math.Clamp(brought.Money, 0, Sells ? int.MaxValue : Money);
        int seats = Math.Clamp(brought.Seats, 0, ClubRules.MostSeats)
            + papers.Works.Sum(work => Stadiums.Whole(Math.Clamp(work.Seats, 0, ClubRules.MostSeats)));
        club.Seats = Math.Clamp(seats, new Club().Seats, Sells ? ClubRules.MostSeats : Seats);
        club.StadiumName = Stadiums.IsName(brought.StadiumName) ? brought.StadiumName : "";
        int pitch = papers.Works.Find(work => work is { Seats: 0, OwnPitch: null })?.PitchId ?? brought.PitchId;
        club.PitchId = Pitches.Exists(pitch) ? pitch : Pitches.Sporting;
        var own = papers.Works.Find(work => work.OwnPitch != null)?.OwnPitch ?? brought.OwnPitch;
        club.OwnPitch = own != null && Stadiums.IsPitch(own) ? own : null;
        club.GymFullAt = brought.GymFullAt == 0 ? 0 : world.Now + Math.Clamp(brought.GymFullAt - papers.At, 0, Gym.SlotsOfMembers * (long)Gym.TimeOfASlot);
        club.Rating = Math.Clamp(brought.Rating, 0, MostRating);
        club.HasMoved = brought.HasMoved;
    }

    void TakeLineups(Club club, List<KeptOrder> brought, Dictionary<int, int> newIds)
    {
        foreach (var kept in brought.Where(kept => Array.Exists(Orders.Kinds, kind => kind.Type == kept.Type)))
        {
            var (first, second) = (Check(kept.First), Check(kept.Second));
            if (LineupRules.Problem(first, club.PlayerIds) == null && LineupRules.Problem(second, club.PlayerIds) == null)
                world.Orders.Save(club, 0, kept.Type, first, second);
        }

        MatchOrder Check(MatchOrder order)
        {
            var own = new MatchOrder
            {
                BattingPositions = order.BattingPositions.ConvertAll(place => BattingPosition.Create(place.Position, IdOf(place.PlayerId))),
                BowlingPositions = order.BowlingPositions.ConvertAll(over => BowlingPosition.Create(over.OverNumber, IdOf(over.PlayerId))),
                CaptainId = IdOf(order.CaptainId), WicketKeeperId = IdOf(order.WicketKeeperId), Toss = order.Toss, PowerplayOver = order.PowerplayOver,
                BattingFirstTarget = order.BattingFirstTarget,
            };
            own.SetAggressionValues(order.GetAggressionValues());
            return Orders.Limit(own);
        }

        int IdOf(int id) => newIds.GetValueOrDefault(id);
    }

    /// <summary>Takes over what the manager has, and which rewards were already paid, so that none is paid a second time here.</summary>
    void TakeBooks(Manager manager, Manager brought, Arrival arrival)
    {
        manager.Reputation = Math.Clamp(brought.Reputation, Newcomers.Reputation, ClubRules.MostReputationBrought);
        manager.Glintcoins = arrival.Some(brought.Glintcoins, Glintcoins);
        manager.BoughtGlintcoins = Sells ? Math.Clamp(brought.BoughtGlintcoins, 0, manager.Glintcoins) : 0;
        manager.MemberUntil = Sells ? Math.Clamp(brought.MemberUntil, 0, world.Clock.Unix + int.MaxValue) : 0;
        foreach (var field in typeof(Manager).GetFields())
            if (field.GetValue(brought) is IManagerBook book) field.SetValue(manager, book.Arrive(arrival));
    }

    /// <summary>Takes over address and password, so that the manager logs in as before, unless another manager here has the same address.</summary>
    void TakeAccount(Manager manager, Manager brought)
    {
        if (Passwords.IsHash(brought.PasswordHash) && world.Names.ProblemOfEmail(brought.Email, manager) == null)
            (manager.Email, manager.PasswordHash) = (brought.Email, brought.PasswordHash);
        manager.Profile.Preferences = brought.Profile.Preferences;
    }
}
