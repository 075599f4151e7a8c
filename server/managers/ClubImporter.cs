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
    const int MaxMoney = 3_000_000;
    const int MaxGlintcoins = 250;
    const int MaxSeats = 5000;
    const int MaxCards = 20;

    const int MinAge = 16;
    const int MaxAge = 40;
    const long Year = Player.DaysAYear * WorldClock.Day;

    /// <summary>
    /// The factor by which the players' total skill can exceed that of a new club, if Glintcoins aren't free on this
    /// server.
    /// </summary>
    const float MaxGrowth = 1.5f;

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
        // the club may not be able to earn these salaries in its new division, so former sponsors pay a part: see Bank
        club.ImportedSalaries = world.Bank.SalariesOf(club);
        ImportClub(club, export);
        ImportLineups(club, export.Lineups, newIds);
        ImportManagerData(world.Managers.Edit(manager), export.Manager, new(world, export, newIds));
        ImportAccount(manager, export.Manager);
        world.CoachCards.Import(manager, export.CoachCards, TrustsPurchases ? CoachCards.MaxCards : MaxCards);
        world.SpecialOffers.Import(manager, export.Offers);
    }

    /// <summary>Replaces the club's players.</summary>
    /// <returns>The players' new IDs, by their old ones.</returns>
    Dictionary<int, int> ImportPlayers(Club club, ClubExport export)
    {
        // Glintcoins can buy skills, so these are only limited on servers where Glintcoins aren't free
        float maxSkill = TrustsPurchases ? float.MaxValue : MaxGrowth * SkillOfNewSquad(club);
        foreach (int id in club.PlayerIds.ToList())
            world.Squads.DeletePlayer(club, world.Cricketers[id]);
        var players = export
            .Players.DistinctBy(player => player.Id)
            .Take(SquadSizes.MaxPlayers)
            .ToDictionary(player => player.Id, player => CreateChecked(player, export));
        LimitStudents(players.Values);
        LimitSkills(players.Values, maxSkill);
        foreach (var player in players.Values)
            AddPlayer(club, player);
        world.Squads.NumberShirts(club);
        return players.ToDictionary(player => player.Key, player => player.Value.Id);
    }

    /// <summary>Adds a player. If somebody else wears his number, he gets another one later.</summary>
    void AddPlayer(Club club, Cricketer player)
    {
        bool isNumberTaken = club.PlayerIds.Exists(id => world.Cricketers[id].ShirtNumber == player.ShirtNumber);
        if (isNumberTaken)
            player.ShirtNumber = 0;
        world.Squads.AddPlayer(club, player);
    }

    /// <summary>Makes all players weaker by the same factor if their total skill is too high.</summary>
    static void LimitSkills(IReadOnlyCollection<Cricketer> players, float maxSkill)
    {
        float totalSkill = players.Sum(SkillsOf);
        if (totalSkill <= maxSkill)
            return;
        foreach (var player in players)
            player.ScaleSkills(maxSkill / totalSkill);
    }

    /// <summary>The total skill of the players with whom a new club begins.</summary>
    int SkillOfNewSquad(Club club)
    {
        var players = StartingSquad.Create().Select(player => world.Newcomers.CreatePlayer(player, player, club));
        return players.Sum(SkillsOf);
    }

    /// <summary>
    /// A club can only have one player at the academy, so any others are taken out of it.
    /// </summary>
    static void LimitStudents(IEnumerable<Cricketer> players)
    {
        foreach (var student in players.Where(player => player.StudiesUntil > 0).Skip(1))
        {
            student.StudiedTrait = "";
            student.StudiesUntil = 0;
        }
    }

    static int SkillsOf(Cricketer player) =>
        player.Fielding
        + player.Keeping
        + player.BattingSeam
        + player.BattingSpin
        + player.BowlingMain
        + player.BowlingVariation;

    /// <summary>Creates a player with the checked data of an imported one.</summary>
    Cricketer CreateChecked(Cricketer player, ClubExport export)
    {
        var region = Places.FindRegion(player.CountryId, player.RegionId, player.Region)
            ?? Places.AllCountries[0].Regions[0];
        string name = Newcomers.IsNameOfAPlayer(player.Name)
            ? player.Name
            : PlayerNames.CreateRandom(region.CountryId, region.Name, world.Dice);
        var checkedPlayer = new Cricketer
        {
            Name = name,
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
            Traits = CheckTraits(player.Traits),
        };
        ContinueStudies(checkedPlayer, player, export);
        if (player.Coached.Season == export.Season)
            checkedPlayer.Coached = new()
            {
                Season = world.Calendar.Season,
                Cards = ImportContext.LimitCounts(player.Coached.Cards),
            };
        return checkedPlayer;

        static int Skill(int points) => Math.Clamp(points, 0, SkillPoints.Max);
    }

    /// <summary>If the player was at the academy when the club was exported, he goes on learning there.</summary>
    void ContinueStudies(Cricketer player, Cricketer imported, ClubExport export)
    {
        bool isStudying = imported.StudiesUntil > export.At && Trait.Find(imported.StudiedTrait) != null;
        if (!isStudying)
            return;
        player.StudiedTrait = imported.StudiedTrait;
        player.StudiesUntil = world.Now + Math.Min(imported.StudiesUntil - export.At, Academy.MaxCourseTime);
    }

    List<LearntTrait> CheckTraits(List<LearntTrait> traits)
    {
        int maxLevel = TrustsPurchases ? Trait.Levels : 1;
        return
        [
            .. traits
                .Where(trait => Trait.Find(trait.Type) != null)
                .DistinctBy(trait => trait.Type)
                .Select(trait => new LearntTrait { Type = trait.Type, Level = Math.Clamp(trait.Level, 1, maxLevel) }),
        ];
    }

    /// <summary>Imports the club's money, ground and rating. Unfinished construction work is completed at once.</summary>
    void ImportClub(Club club, ClubExport export)
    {
        var imported = export.Club;
        club.Money = Math.Clamp(imported.Money, 0, TrustsPurchases ? int.MaxValue : MaxMoney);
        club.StadiumName = Stadiums.IsValidName(imported.StadiumName) ? imported.StadiumName : "";
        club.Rating = Math.Clamp(imported.Rating, 0, MaxRating);
        club.HasChangedRegion = imported.HasChangedRegion;
        ImportSeats(club, export);
        ImportPitch(club, export);
        ImportGymSlots(club, export);
    }

    void ImportSeats(Club club, ClubExport export)
    {
        int seats = Math.Clamp(export.Club.Seats, 0, ClubRules.MaxSeats);
        int seatsUnderWay = export.Works.Sum(work =>
            Stadiums.RoundSeats(Math.Clamp(work.Seats, 0, ClubRules.MaxSeats))
        );
        int maxSeats = TrustsPurchases ? ClubRules.MaxSeats : MaxSeats;
        club.Seats = Math.Clamp(seats + seatsUnderWay, new Club().Seats, maxSeats);
    }

    static void ImportPitch(Club club, ClubExport export)
    {
        // a pitch that is being laid is ready at once. Construction work without new seats is for a pitch
        var pitchWork = export.Works.Find(work => work is { Seats: 0, OwnPitch: null });
        int pitchId = pitchWork?.PitchId ?? export.Club.PitchId;
        club.PitchId = Pitches.Exists(pitchId) ? pitchId : Pitches.Sporting;

        var ownPitchWork = export.Works.Find(work => work.OwnPitch != null);
        var ownPitch = ownPitchWork?.OwnPitch ?? export.Club.OwnPitch;
        club.OwnPitch = ownPitch != null && Stadiums.IsValidPitch(ownPitch) ? ownPitch : null;
    }

    /// <summary>Imports when all gym slots will be free again, or 0 if none has been used yet.</summary>
    void ImportGymSlots(Club club, ClubExport export)
    {
        const long LongestRefill = Gym.SlotsOfMembers * (long)Gym.SlotRefillTime;
        long timeToRefill = Math.Clamp(export.Club.GymFullAt - export.At, 0, LongestRefill);
        club.GymFullAt = export.Club.GymFullAt == 0 ? 0 : world.Now + timeToRefill;
    }

    void ImportLineups(Club club, List<SavedLineup> lineups, Dictionary<int, int> newIds)
    {
        foreach (var lineup in lineups.Where(lineup => Array.Exists(Lineups.Kinds, kind => kind.Type == lineup.Type)))
        {
            var (batFirst, bowlFirst) = lineup.CopyOrders();
            var first = CreateChecked(batFirst, newIds);
            var second = CreateChecked(bowlFirst, newIds);
            bool areValid =
                LineupRules.FindProblem(first, club.PlayerIds) == null
                && LineupRules.FindProblem(second, [.. first.BattingOrder]) == null;
            if (areValid)
                world.Lineups.Save(club, 0, lineup.Type, first, second);
        }
    }

    /// <summary>Creates a line-up with the players' new IDs. Players who didn't come with the club get the ID 0.</summary>
    static MatchOrder CreateChecked(MatchOrder order, Dictionary<int, int> newIds)
    {
        var checkedOrder = new MatchOrder
        {
            BattingPositions = order.BattingPositions.ConvertAll(position =>
                BattingPosition.Create(position.Position, NewIdOf(position.PlayerId))
            ),
            PlannedOvers = order.PlannedOvers.ConvertAll(over =>
                PlannedOver.Create(over.OverNumber, NewIdOf(over.PlayerId))
            ),
            CaptainId = NewIdOf(order.CaptainId),
            WicketKeeperId = NewIdOf(order.WicketKeeperId),
            Toss = order.Toss,
            PowerplayOver = order.PowerplayOver,
            BattingFirstTarget = order.BattingFirstTarget,
        };
        checkedOrder.SetAggressionValues(order.GetAggressionValues());
        return Lineups.Limit(checkedOrder);

        int NewIdOf(int id) => newIds.GetValueOrDefault(id);
    }

    /// <summary>
    /// Imports what the manager has, and which rewards were already paid, so that none is paid a second time.
    /// </summary>
    void ImportManagerData(Manager manager, Manager imported, ImportContext context)
    {
        manager.Reputation = Math.Clamp(imported.Reputation, Newcomers.Reputation, ClubRules.MaxImportedReputation);
        manager.Glintcoins = context.LimitAmount(imported.Glintcoins, MaxGlintcoins);
        manager.BoughtGlintcoins = TrustsPurchases ? Math.Clamp(imported.BoughtGlintcoins, 0, manager.Glintcoins) : 0;
        manager.MemberUntil = TrustsPurchases
            ? Math.Clamp(imported.MemberUntil, 0, world.Clock.Unix + int.MaxValue)
            : 0;
        // each feature checks its own data
        foreach (var field in typeof(Manager).GetFields())
            if (field.GetValue(imported) is IManagerData data)
                field.SetValue(manager, data.Import(context));
    }

    /// <summary>
    /// Imports the e-mail address and the password, so that the manager can log in as before, unless another manager
    /// here has the same address.
    /// </summary>
    void ImportAccount(Manager manager, Manager imported)
    {
        if (Passwords.IsHash(imported.PasswordHash) && world.Names.FindEmailProblem(imported.Email, manager) == null)
        {
            manager.Email = imported.Email;
            manager.PasswordHash = imported.PasswordHash;
        }
        manager.Profile.Preferences = imported.Profile.Preferences;
    }
}
