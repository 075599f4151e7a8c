namespace Vantrel.Server;

/// <summary>
/// Imports a club that was played on its manager's own machine. The data may be forged, so all of it is checked. Things
/// that can only be earned by playing are limited to what is possible in a few weeks. Things that Glintcoins can buy
/// are accepted if Glintcoins are free on this server. Otherwise they are limited to what managers earn in their first
/// days.
/// </summary>
sealed class ClubImporter(World world)
{
    const int MaxRating = 2400;

    // limits for things that Glintcoins can buy, if Glintcoins aren't free on this server
    const int Money = 3_000_000;
    const int Glintcoins = 250;
    const int Seats = 5000;
    const int Cards = 20;

    const int MinAge = 16;
    const int MaxAge = 40;
    const long Year = Player.DaysAYear * WorldClock.Day;

    /// <summary>
    /// The factor by which the players' total skill can exceed that of a new club, if Glintcoins aren't free on this
    /// server.
    /// </summary>
    const float Growth = 1.5f;

    bool TrustsPurchases => world.Options.SellsForPracticeMoney;

    /// <summary>Replaces everything that a manager and the club have with the checked contents of the export.</summary>
    public void Import(Manager manager, ClubExport export)
    {
        if (export.Players.DistinctBy(player => player.Id).Count() < SquadSizes.MinPlayers)
            throw new Refusal("Your club couldn't be loaded. Please try again!");
        var club = world.Clubs.Edit(world.Clubs[manager.ClubId]);
        // if the response to an earlier import was lost, the club may already have played here, and have entries in its
        // ledger
        world.Bank.ClearLedger(club);
        var newIds = ImportPlayers(club, export);
        club.ImportedSalaries = world.Bank.SalariesOf(club);
        ImportGround(club, export);
        ImportLineups(club, export.Lineups, newIds);
        ImportManagerData(world.Managers.Edit(manager), export.Manager, new(world, export, newIds));
        ImportAccount(manager, export.Manager);
        world.CoachCards.Import(manager, export.CoachCards, TrustsPurchases ? CoachCards.MaxCards : Cards);
        world.SpecialOffers.Import(manager, export.Offers);
    }

    /// <returns>The players' new IDs, by their old ones.</returns>
    Dictionary<int, int> ImportPlayers(Club club, ClubExport export)
    {
        float maxSkill = TrustsPurchases
            ? float.MaxValue
            : Growth
                * StartingSquad.Create().Sum(player => SkillsOf(world.Newcomers.CreatePlayer(player, player, club)));
        foreach (int id in club.PlayerIds.ToList())
            world.Squads.DeletePlayer(club, world.Cricketers[id]);
        var players = export
            .Players.DistinctBy(player => player.Id)
            .Take(SquadSizes.MaxPlayers)
            .ToDictionary(player => player.Id, player => Check(player, export));
        // a club can only have one player at the academy, so any others are taken out of it
        foreach (var student in players.Values.Where(player => player.StudiesUntil > 0).Skip(1))
        {
            student.StudiedTrait = "";
            student.StudiesUntil = 0;
        }
        float totalSkill = players.Values.Sum(SkillsOf);
        foreach (var player in players.Values)
        {
            if (totalSkill > maxSkill)
                player.ScaleSkills(maxSkill / totalSkill);
            if (club.PlayerIds.Exists(id => world.Cricketers[id].ShirtNumber == player.ShirtNumber))
                player.ShirtNumber = 0;
            world.Squads.AddPlayer(club, player);
        }
        world.Squads.NumberShirts(club);
        return players.ToDictionary(player => player.Key, player => player.Value.Id);
    }

    static int SkillsOf(Cricketer player) =>
        player.Fielding
        + player.Keeping
        + player.BattingSeam
        + player.BattingSpin
        + player.BowlingMain
        + player.BowlingVariation;

    Cricketer Check(Cricketer player, ClubExport export)
    {
        var region = Places.Region(player.CountryId, player.RegionId, player.Region)
            ?? Places.AllCountries[0].Regions[0];
        bool studies = player.StudiesUntil > export.At && Trait.Find(player.StudiedTrait) != null;
        return new()
        {
            Name = Newcomers.IsNameOfAPlayer(player.Name)
                ? player.Name
                : PlayerNames.GetRandomPlayerName(region.Id, world.Dice),
            CountryId = region.CountryId,
            RegionId = region.Id,
            Region = region.Name,
            HasChangedRegion = player.HasChangedRegion,
            BornAt = world.Now - Math.Clamp(export.At - player.BornAt, MinAge * Year, MaxAge * Year),
            IsLeftHanded = player.IsLeftHanded,
            BowlingStyle = BowlingStyles.KindOf(player.BowlingStyle) != "" ? player.BowlingStyle : "Right-arm medium",
            ShirtNumber = Math.Clamp(player.ShirtNumber, 0, ClubRules.MaxShirtNumber),
            Fielding = Skill(player.Fielding),
            Keeping = Skill(player.Keeping),
            BattingSeam = Skill(player.BattingSeam),
            BattingSpin = Skill(player.BattingSpin),
            BowlingMain = Skill(player.BowlingMain),
            BowlingVariation = Skill(player.BowlingVariation),
            Experience = Skill(player.Experience),
            Form = Math.Clamp(player.Form, 0, Ratings.MaxCondition),
            Fitness = Math.Clamp(player.Fitness, 0, Ratings.MaxCondition),
            Traits =
            [
                .. player
                    .Traits.Where(learnt => Trait.Find(learnt.Type) != null)
                    .DistinctBy(learnt => learnt.Type)
                    .Select(learnt => new LearntTrait
                    {
                        Type = learnt.Type,
                        Level = Math.Clamp(learnt.Level, 1, TrustsPurchases ? Trait.Levels : 1),
                    }),
            ],
            StudiedTrait = studies ? player.StudiedTrait : "",
            StudiesUntil = studies ? world.Now + Math.Min(player.StudiesUntil - export.At, Academy.MaxCourseTime) : 0,
            Coached =
                player.Coached.Season == export.Season
                    ? new() { Season = world.Calendar.Season, Cards = ImportContext.LimitCounts(player.Coached.Cards) }
                    : new(),
        };

        static int Skill(int points) => Math.Clamp(points, 0, SkillPoints.Max);
    }

    /// <summary>Imports the ground. Unfinished construction work is completed at once.</summary>
    void ImportGround(Club club, ClubExport export)
    {
        var brought = export.Club;
        club.Money = Math.Clamp(brought.Money, 0, TrustsPurchases ? int.MaxValue : Money);
        int seats =
            Math.Clamp(brought.Seats, 0, ClubRules.MaxSeats)
            + export.Works.Sum(work => Stadiums.RoundSeats(Math.Clamp(work.Seats, 0, ClubRules.MaxSeats)));
        club.Seats = Math.Clamp(seats, new Club().Seats, TrustsPurchases ? ClubRules.MaxSeats : Seats);
        club.StadiumName = Stadiums.IsValidName(brought.StadiumName) ? brought.StadiumName : "";
        int pitch = export.Works.Find(work => work is { Seats: 0, OwnPitch: null })?.PitchId ?? brought.PitchId;
        club.PitchId = Pitches.Exists(pitch) ? pitch : Pitches.Sporting;
        var own = export.Works.Find(work => work.OwnPitch != null)?.OwnPitch ?? brought.OwnPitch;
        club.OwnPitch = own != null && Stadiums.IsValidPitch(own) ? own : null;
        club.GymFullAt =
            brought.GymFullAt == 0
                ? 0
                : world.Now
                    + Math.Clamp(brought.GymFullAt - export.At, 0, Gym.SlotsOfMembers * (long)Gym.SlotRefillTime);
        club.Rating = Math.Clamp(brought.Rating, 0, MaxRating);
        club.HasChangedRegion = brought.HasChangedRegion;
    }

    void ImportLineups(Club club, List<SavedLineup> brought, Dictionary<int, int> newIds)
    {
        foreach (var kept in brought.Where(kept => Array.Exists(Lineups.Kinds, kind => kind.Type == kept.Type)))
        {
            var first = Check(kept.First);
            var second = Check(kept.Second);
            if (
                LineupRules.FindProblem(first, club.PlayerIds) == null
                && LineupRules.FindProblem(second, club.PlayerIds) == null
            )
                world.Lineups.Save(club, 0, kept.Type, first, second);
        }

        MatchOrder Check(MatchOrder order)
        {
            var own = new MatchOrder
            {
                BattingPositions = order.BattingPositions.ConvertAll(place =>
                    BattingPosition.Create(place.Position, IdOf(place.PlayerId))
                ),
                PlannedOvers = order.PlannedOvers.ConvertAll(over =>
                    PlannedOver.Create(over.OverNumber, IdOf(over.PlayerId))
                ),
                CaptainId = IdOf(order.CaptainId),
                WicketKeeperId = IdOf(order.WicketKeeperId),
                Toss = order.Toss,
                PowerplayOver = order.PowerplayOver,
                BattingFirstTarget = order.BattingFirstTarget,
            };
            own.SetAggressionValues(order.GetAggressionValues());
            return Lineups.Limit(own);
        }

        int IdOf(int id) => newIds.GetValueOrDefault(id);
    }

    /// <summary>
    /// Imports what the manager has, and which rewards were already paid, so that none is paid a second time.
    /// </summary>
    void ImportManagerData(Manager manager, Manager brought, ImportContext context)
    {
        manager.Reputation = Math.Clamp(brought.Reputation, Newcomers.Reputation, ClubRules.MaxImportedReputation);
        manager.Glintcoins = context.LimitAmount(brought.Glintcoins, Glintcoins);
        manager.BoughtGlintcoins = TrustsPurchases ? Math.Clamp(brought.BoughtGlintcoins, 0, manager.Glintcoins) : 0;
        manager.MemberUntil = TrustsPurchases ? Math.Clamp(brought.MemberUntil, 0, world.Clock.Unix + int.MaxValue) : 0;
        foreach (var field in typeof(Manager).GetFields())
            if (field.GetValue(brought) is IManagerData book)
                field.SetValue(manager, book.Import(context));
    }

    /// <summary>
    /// Imports the e-mail address and the password, so that the manager can log in as before, unless another manager
    /// here has the same address.
    /// </summary>
    void ImportAccount(Manager manager, Manager brought)
    {
        if (Passwords.IsHash(brought.PasswordHash) && world.Names.ProblemOfEmail(brought.Email, manager) == null)
        {
            manager.Email = brought.Email;
            manager.PasswordHash = brought.PasswordHash;
        }
        manager.Profile.Preferences = brought.Profile.Preferences;
    }
}
