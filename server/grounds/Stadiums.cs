namespace Vantrel.Server;

/// <summary>
/// Builds seats and lays pitches at the clubs' grounds. They can be used once the construction time is over.
/// </summary>
sealed class Stadiums(World world) : IScheduled, IWeekly
{
    public const int SeatCharge = 1000;
    public const int RenameCharge = 250_000;
    public const int OwnPitchCost = 1;

    /// <summary>The weekly upkeep of a seat in the lowest division.</summary>
    const int UpkeepPerSeat = 42;

    /// <summary>
    /// The price of a pitch in the lowest division. With the right pitch, a club wins 1% more of its home matches than
    /// with a neutral one. These wins earn more in higher divisions, so the price rises too.
    /// </summary>
    public const int BasePitchPrice = 10_000;

    public const int TimeOfSeats = 3 * WorldClock.Day;
    public const int TimeOfPitch = WorldClock.Day / 2;

    public int TicketPriceOf(Club club) =>
        world.Qualifiers.IsNewcomer(club) ? ClubRules.NewcomerTicketPrice : ClubRules.TicketPrice;

    public int PriceOfPitch(Club club) => BasePitchPrice * world.Pyramid.PrizeFactorOf(club);

    /// <summary>
    /// What the home side has earned from tickets. The ticket price depends on the league in which the match was
    /// played, not on the club's present one.
    /// </summary>
    public int IncomeOf(ClubMatch match)
    {
        bool isOfNewcomers = world.Leagues.Find(match.LeagueId) is { IsOfNewcomers: true };
        int ticketPrice = isOfNewcomers ? ClubRules.NewcomerTicketPrice : ClubRules.TicketPrice;
        return match.Tickets * ticketPrice;
    }

    public Construction? FindSeatsUnderWay(Club club) => world.ConstructionsOf[club.Id].Find(work => work.Seats > 0);

    public Construction? FindPitchUnderWay(Club club) => world.ConstructionsOf[club.Id].Find(work => work.Seats == 0);

    /// <summary>
    /// Rounds a number of seats down to a multiple of <see cref="ClubRules.SeatStep"/>, because seats are only built in
    /// such steps.
    /// </summary>
    public static int RoundSeats(int seats) => seats / ClubRules.SeatStep * ClubRules.SeatStep;

    public void AddSeats(Club club, int seats)
    {
        if (seats <= 0 || seats != RoundSeats(seats))
            throw new Refusal("You can only add seats in hundreds.");
        if (FindSeatsUnderWay(club) != null)
            throw new Refusal("The builders are still busy with the last seats.");
        if (club.Seats + seats > ClubRules.MaxSeats)
            throw new Refusal($"A ground can have up to {Format.Number(ClubRules.MaxSeats)} seats.");
        world.Bank.Charge(club, (long)seats * SeatCharge, MoneyKind.Stadium, $"{Format.Number(seats)} new seats");
        world.Constructions.Add(
            new()
            {
                ClubId = club.Id,
                Seats = seats,
                EndsAt = world.Now + TimeOfSeats,
            }
        );
    }

    public void Rename(Club club, string name)
    {
        world.PublicTexts.EnsureNotSilenced(world.Managers[club.ManagerId]);
        name = name.Trim();
        if (!IsValidName(name))
            throw new Refusal(
                $"Please choose a name of up to {TextLimits.StadiumName} characters that won't offend anybody."
            );
        if (name == NameOf(club))
            throw new Refusal("Your stadium is already called that.");
        world.Bank.Charge(club, RenameCharge, MoneyKind.Stadium, $"Ground renamed {name}");
        world.Clubs.Edit(club).StadiumName = name;
    }

    public static bool IsValidName(string name) =>
        name.Length <= TextLimits.StadiumName
        && name.Any(PublicTexts.IsVisible)
        && !name.Any(char.IsControl)
        && !AbusiveWords.ContainedIn(name);

    public void RelayPitch(Club club, int pitchId)
    {
        if (!Pitches.Exists(pitchId))
            throw new Refusal("There is no such pitch.");
        Refusal.ThrowIf(WhyNoPitch(club));
        if (club.OwnPitch == null && club.PitchId == pitchId)
            throw new Refusal(Refusals.SamePitch);
        world.Bank.Charge(club, PriceOfPitch(club), MoneyKind.Stadium, $"{Pitches.NameOf(pitchId)} laid");
        world.Constructions.Add(
            new()
            {
                ClubId = club.Id,
                PitchId = pitchId,
                EndsAt = world.Now + TimeOfPitch,
            }
        );
    }

    public void OrderPitch(Manager manager, CustomPitch pitch)
    {
        var club = world.Clubs[manager.ClubId];
        if (!IsValidPitch(pitch))
            throw new Refusal($"Choose who the pitch should help, by up to {ClubRules.MaxPitchBoost}%.");
        Refusal.ThrowIf(WhyNoOwnPitch(club));
        if (club.OwnPitch?.IsLike(pitch) == true)
            throw new Refusal(Refusals.SamePitch);
        world.Bank.ChargeGlintcoins(manager, OwnPitchCost, "Our own pitch");
        world.Constructions.Add(
            new()
            {
                ClubId = club.Id,
                OwnPitch = pitch,
                EndsAt = world.Now + TimeOfPitch,
            }
        );
    }

    /// <summary>
    /// Whether managers can order this pitch. One that helps nobody is refused, because it would be a waste of
    /// Glintcoins.
    /// </summary>
    public static bool IsValidPitch(CustomPitch pitch) =>
        CanBeMade(pitch) && (pitch.Batting, pitch.Seam, pitch.Spin) != (0, 0, 0);

    public static bool CanBeMade(CustomPitch pitch) =>
        new[] { pitch.Batting, pitch.Seam, pitch.Spin }.All(boost => boost is >= 0 and <= ClubRules.MaxPitchBoost);

    /// <summary>The reason why no pitch can be laid now, or empty if one can.</summary>
    public string WhyNoPitch(Club club) =>
        FindPitchUnderWay(club) == null ? "" : "The groundsmen are still busy with the last pitch.";

    public static string PitchNameOf(Club club) =>
        club.OwnPitch != null ? CustomPitch.Type : Pitches.NameOf(club.PitchId);

    /// <summary>
    /// The reason why no custom pitch can be ordered now, or empty if one can. A custom pitch only lasts until the
    /// season ends, so it must be ready before the last round.
    /// </summary>
    public string WhyNoOwnPitch(Club club)
    {
        if (world.Qualifiers.IsNewcomer(club))
            return "You can order your own pitch once you reach Division VII.";
        var league = world.Leagues.Find(club.LeagueId);
        bool isTooLate = league != null && league.StartOf(league.Rounds - 1) < world.Now + TimeOfPitch;
        return isTooLate
            ? "It wouldn't be ready in time this season. Order your pitch when the next season begins."
            : WhyNoPitch(club);
    }

    public static string NameOf(Club club) => club.StadiumName != "" ? club.StadiumName : $"{club.Name} Cricket Ground";

    /// <summary>How much the pitch of a match helps batting, seam and spin.</summary>
    /// <param name="fixture">A match of the club, or null for its home matches in general.</param>
    public PitchDetails PitchOf(Club club, ClubMatch? fixture)
    {
        var match = new Match();
        SetGround(match, club, fixture);
        return match.PitchDetails;
    }

    /// <summary>A club's ground as pages show it.</summary>
    public Stadium CardOf(Club club) =>
        new()
        {
            TeamId = club.Id,
            Name = NameOf(club),
            Capacity = club.Seats,
            PitchType = PitchNameOf(club),
            PitchTypeId = club.PitchId,
            PitchDescription = DescribePitch(club),
        };

    /// <summary>
    /// Describes the club's home pitch, with the percentages by which it changes batting, seam and spin.
    /// </summary>
    string DescribePitch(Club club)
    {
        var match = new Match();
        SetGround(match, club, fixture: null);
        var lines = new List<string> { match.PitchDescription };
        AddChange("Batting", match.PitchDetails.Batting);
        AddChange("Seam", match.PitchDetails.Seam);
        AddChange("Spin", match.PitchDetails.Spin);
        return string.Join('\n', lines);

        void AddChange(string discipline, int percentage)
        {
            if (percentage != 100)
                lines.Add($"{discipline} {Format.SignedPercent(percentage - 100)}");
        }
    }

    /// <summary>
    /// Sets the ground and the pitch of a match. They are the home side's, unless both managers have agreed on another
    /// pitch. A pitch that is being laid is used if it is ready when the match starts.
    /// </summary>
    /// <param name="fixture"><inheritdoc cref="PitchOf" path="/param[@name='fixture']"/></param>
    public void SetGround(Match match, Club club, ClubMatch? fixture)
    {
        var home = fixture == null ? club : world.Clubs[fixture.HomeId];
        match.StadiumName = NameOf(home);
        bool isAgreed = fixture is { PitchId: > 0 } or { OwnPitch: not null };
        var (pitchId, ownPitch) = isAgreed ? (fixture!.PitchId, fixture.OwnPitch) : HomePitchFor(fixture, home);
        // a custom pitch that was agreed on or is being laid has no ID. Its details replace those of the home side's
        // pitch
        Pitches.ApplyTo(match, pitchId > 0 ? pitchId : home.PitchId);
        if (ownPitch != null)
            SetOwnPitch(match, ownPitch, isAgreed ? "Made for this match." : "Made to the home side's taste.");
        match.PitchDescription += DescribeWear(match.PitchDetails);
    }

    static void SetOwnPitch(Match match, CustomPitch pitch, string description)
    {
        match.PitchType = CustomPitch.Type;
        match.PitchDescription = description;
        match.PitchDetails = new()
        {
            Batting = 100 + pitch.Batting,
            Seam = 100 + pitch.Seam,
            Spin = 100 + pitch.Spin,
        };
    }

    /// <summary>
    /// Says how a pitch changes during a match, or nothing if it stays the same: seam only helps in the first innings,
    /// spin only in the second.
    /// </summary>
    static string DescribeWear(PitchDetails pitch) =>
        (HelpsSeam: pitch.Seam > 100, HelpsSpin: pitch.Spin > 100) switch
        {
            (true, true) => " It helps seam in the first innings, and spin in the second.",
            (true, false) => " It only helps seam in the first innings.",
            (false, true) => " It only helps spin in the second innings.",
            _ => "",
        };

    /// <summary>The home side's pitch, or the one that is being laid if it will be ready for a future match.</summary>
    (int PitchId, CustomPitch? OwnPitch) HomePitchFor(ClubMatch? fixture, Club home)
    {
        if (fixture is not { Status: MatchStatus.Future })
            return (home.PitchId, home.OwnPitch);
        var work = FindPitchUnderWay(home);
        if (work == null || work.EndsAt > fixture.StartsAt)
            return (home.PitchId, home.OwnPitch);
        return (work.PitchId, work.OwnPitch);
    }

    public long Due => world.Constructions.Count == 0 ? long.MaxValue : world.Constructions.Min(work => work.EndsAt);

    public void Run() =>
        world.Constructions.Where(work => work.EndsAt <= world.Now).ForEachGuarded(Finish, world.Constructions.Remove);

    void Finish(Construction work)
    {
        world.Constructions.Remove(work);
        var club = world.Clubs.Edit(world.Clubs[work.ClubId]);
        string news;
        if (work.Seats > 0)
        {
            club.Seats += work.Seats;
            news = $"{Format.Number(work.Seats)} new seats are ready!";
        }
        else
        {
            if (work.OwnPitch == null)
                club.PitchId = work.PitchId;
            club.OwnPitch = work.OwnPitch;
            news = "Our new pitch is ready.";
        }
        world.Notices.Add(world.ManagerOf(club.Id), news, PageNames.Stadium);
    }

    /// <summary>Removes all custom pitches, which last for one season.</summary>
    public void PassSeason()
    {
        foreach (var club in world.Clubs.Where(club => club.OwnPitch != null))
            world.Clubs.Edit(club).OwnPitch = null;
    }

    /// <summary>
    /// The weekly upkeep of a club's ground, which is higher in better divisions. Clubs don't pay for more seats than
    /// they have fans, and newcomers pay nothing.
    /// </summary>
    public int UpkeepOf(Club club)
    {
        if (world.Leagues.Find(club.LeagueId) is not { IsOfNewcomers: false } league)
            return 0;
        int usedSeats = Math.Min(club.Seats, club.Fans);
        return UpkeepPerSeat * Pyramid.PrizeFactorOf(league.Division) * usedSeats;
    }

    /// <summary>The pitch that suits most of a club's best bowlers.</summary>
    int BestPitchFor(Club club)
    {
        const int Bowlers = 5;
        const int Most = 4;
        int spinners = world
            .PlayersOf(club)
            .OrderByDescending(Ratings.Bowling)
            .Take(Bowlers)
            .Count(player => player.Spins);
        int seamers = Bowlers - spinners;
        if (spinners >= Most)
            return Pitches.Crumbling;
        return seamers >= Most ? Pitches.Green : Pitches.Sporting;
    }

    /// <summary>
    /// Charges human managers for the upkeep of their grounds. Computer managers pay no upkeep. If they can afford it,
    /// they build seats for all of their fans, and lay the pitch that suits their bowlers.
    /// </summary>
    public void PassWeek()
    {
        foreach (var club in world.Clubs.Where(club => world.IsHumanClub(club.Id)))
            world.Bank.ChargeWeekly(club, UpkeepOf(club), MoneyKind.Stadium, "Ground upkeep");
        foreach (var club in world.Clubs.Where(club => !world.IsHumanClub(club.Id)))
            ImproveGround(club);
    }

    /// <summary>Lets a computer manager spend up to a quarter of the club's money on seats, and as much on a pitch.</summary>
    void ImproveGround(Club club)
    {
        long budget = world.Bank.FreeMoneyOf(club) / 4;
        int missingSeats = RoundSeats(Math.Min(ClubRules.MaxSeats, club.Fans)) - club.Seats;
        int seats = RoundSeats((int)Math.Min(missingSeats, budget / SeatCharge));
        if (seats > 0 && FindSeatsUnderWay(club) == null)
            AddSeats(club, seats);
        int pitch = BestPitchFor(club);
        bool canLayPitch = WhyNoPitch(club) == "" && budget >= PriceOfPitch(club);
        if (pitch != club.PitchId && canLayPitch)
            RelayPitch(club, pitch);
    }
}

/// <summary>Construction work at a club's ground: new seats, or a new pitch if <see cref="Seats"/> is 0.</summary>
sealed class Construction : Entity
{
    public int ClubId,
        Seats,
        PitchId;
    public CustomPitch? OwnPitch;

    /// <summary>When the work will be finished, in world time.</summary>
    public long EndsAt;
}

sealed partial class World
{
    public Table<Construction> Constructions => field ??= Table<Construction>();
    public Index<int, Construction> ConstructionsOf => field ??= Constructions.IndexBy(work => work.ClubId);
    public Stadiums Stadiums => field ??= Component<Stadiums>();
}
