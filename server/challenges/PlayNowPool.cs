using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// The T20 pool: the managers who show that they would like to play now, and a ranking of their wins.
/// </summary>
sealed class PlayNowPool(World world) : IScheduled, IDaily, IRooms
{
    public const int DaysPerWeek = 7;

    /// <summary>Of this many computer managers, one is in the pool on any in-game day.</summary>
    const int ComputersPerMember = 5;

    const int MatchesAmongComputers = 3;

    /// <summary>
    /// How long it takes until a computer manager challenges a human manager in the pool, in world time.
    /// </summary>
    const int MinChallengeDelay = WorldClock.Hour;
    const int MaxChallengeDelay = 12 * WorldClock.Hour;

    /// <summary>The challenger is picked from this many clubs, those closest in strength.</summary>
    const int MaxRivals = 10;

    /// <summary>The messages of computer managers. Some have none.</summary>
    static readonly string[] computerMessages =
    [
        "Anybody for a quick one?",
        "Ready when you are!",
        "",
        "Come and get beaten.",
        "Be gentle with our tail.",
        "We like a close one.",
        "Looking for a good game",
        "Bring your best eleven!",
        "Spin it to win it",
        "My openers are in form.",
        "Tea is on us.",
        "",
        "Serious offers only, please",
        "Will play for sandwiches",
        "We bat deep. Very deep.",
        "Green pitch? Yes, please!",
        "Winner stays on",
        "My keeper never stops talking.",
        "Out of form, in good spirits",
        "",
        "Beat us and tell your friends.",
        "One more before bedtime",
        "We've got a plan B.",
        "No rain here today",
        "Your fast bowlers don't scare us.",
        "Lunch first, then cricket",
        "Twenty overs of fun",
        "",
        "Last call for cricket!",
        "We chase anything.",
        "My captain calls heads.",
        "Friendly crowd, hard pitch",
        "Try our leg-spinner!",
        "I've oiled the bats.",
        "Quick match, long handshake",
        "",
        "Say the word and we'll play",
    ];

    /// <summary>
    /// Whether a manager is in the pool. Human managers join it themselves, and must be online. Computer managers take
    /// turns, changing daily.
    /// </summary>
    public bool Has(Manager manager)
    {
        if (manager.IsComputer)
            return (manager.Id + world.Calendar.Days) % ComputersPerMember == 0;
        return manager.PlayNow.IsIn && world.IsActive(manager);
    }

    public IEnumerable<Manager> Members => world.Managers.Where(manager => manager.ClubId != 0 && Has(manager));

    IEnumerable<Club> ComputerClubs =>
        Members.Where(manager => manager.IsComputer).Select(manager => world.Clubs[manager.ClubId]);

    public static string MessageOf(Manager manager)
    {
        if (!manager.IsComputer)
            return manager.PlayNow.Message;
        return computerMessages[manager.Id / ComputersPerMember % computerMessages.Length];
    }

    /// <summary>Makes a manager join the pool, or leave it.</summary>
    public void Toggle(Manager manager)
    {
        var membership = world.Managers.Edit(manager).PlayNow;
        membership.IsIn = !membership.IsIn;
        membership.AskedAt = world.Now + MinChallengeDelay;
        NotifyPoolChanged();
    }

    string IRooms.Kind => Rooms.PlayNow;

    void IRooms.Enter(Manager manager, int id) { }

    /// <summary>
    /// Updates the pool for managers who are looking at it, so that two who are waiting for an opponent find each
    /// other.
    /// </summary>
    public void NotifyPoolChanged() => world.Connections.Publish(Rooms.OfPlayNow(), () => new());

    /// <summary>Updates the pool, because its computer managers change every day.</summary>
    public void PassDay() => NotifyPoolChanged();

    List<Manager> PeopleInPool => world.PeopleInPool[true];

    public long Due => PeopleInPool.Select(manager => manager.PlayNow.AskedAt).DefaultIfEmpty(long.MaxValue).Min();

    /// <summary>
    /// Makes computer managers challenge the people in the pool whose next challenge is due: see
    /// <see cref="PlayNowBook.AskedAt"/>.
    /// </summary>
    public void Run() =>
        PeopleInPool
            .Where(manager => manager.PlayNow.AskedAt <= world.Now)
            .ForEachGuarded(Update, manager => world.Managers.Edit(manager).PlayNow.IsIn = false);

    void Update(Manager manager)
    {
        var membership = world.Managers.Edit(manager).PlayNow;
        // managers who have gone offline leave the pool
        membership.IsIn = world.IsActive(manager);
        membership.AskedAt = world.Now + world.Dice.Next(MinChallengeDelay, MaxChallengeDelay);
        if (!membership.IsIn)
            NotifyPoolChanged();
        if (world.ComputerRivals.CanBeChallenged(manager))
            LetComputerChallenge(world.Clubs[manager.ClubId]);
    }

    /// <summary>Makes a computer manager in the pool challenge a club of similar strength.</summary>
    void LetComputerChallenge(Club club)
    {
        float strength = Strength.Of(club, world).Total;
        var rivals = ComputerClubs
            .OrderBy(rival => Math.Abs(Strength.Of(rival, world).Total - strength))
            .Take(MaxRivals);
        world.ComputerRivals.Challenge(club, rivals);
    }

    public void SetMessage(Manager manager, string message)
    {
        message = message.Trim();
        if (message.Length > TextLimits.PlayNowMessage || message.Any(char.IsControl))
            throw new Refusal($"Please use at most {TextLimits.PlayNowMessage} characters.");
        if (message != "")
            world.PublicTexts.Check(manager, message);
        world.Managers.Edit(manager).PlayNow.Message = message;
        NotifyPoolChanged();
    }

    public void RecordWin(Manager manager)
    {
        int today = world.Clock.Today;
        var wins = world.Managers.Edit(manager).PlayNow.Wins;
        wins.RemoveAll(day => day.Day <= today - DaysPerWeek);
        if (wins.Count == 0 || wins[^1].Day != today)
            wins.Add(new() { Day = today });
        wins[^1].Count++;
    }

    /// <summary>
    /// The managers who have won challenges in the last <paramref name="days"/> real days, the one with the most wins
    /// first.
    /// </summary>
    public List<(Manager Manager, int Wins)> RankManagers(int days)
    {
        return
        [
            .. world
                .Managers.Select(manager => (Manager: manager, Wins: CountWins(manager, days)))
                .Where(entry => entry.Wins > 0)
                .OrderByDescending(entry => entry.Wins)
                .ThenBy(entry => entry.Manager.Id),
        ];
    }

    int CountWins(Manager manager, int days) =>
        manager.PlayNow.Wins.Where(day => day.Day > world.Clock.Today - days).Sum(day => day.Count);

    /// <summary>Arranges a few matches between computer managers in the pool.</summary>
    public void PlayAmongComputers()
    {
        var clubs = ComputerClubs.ToList();
        for (int i = 0; i < MatchesAmongComputers && clubs.Count > 1; i++)
        {
            var home = TakeRandomClub();
            var away = TakeRandomClub();
            long startsAt = world.FreeTimeSlots.Find(home, away, 1)[0];
            world.ClubMatches.Arrange(Exhibitions.Kind, home, away, startsAt);
        }

        Club TakeRandomClub()
        {
            var club = world.Dice.Pick(clubs);
            clubs.Remove(club);
            return club;
        }
    }
}

/// <summary>A manager's state in the <see cref="PlayNowPool"/>.</summary>
[StoredAs("PoolRecord")]
sealed class PlayNowBook : IManagerData
{
    public bool IsIn;

    /// <summary>When a computer manager next challenges this manager, in world time.</summary>
    public long AskedAt;
    public string Message = "Ready when you are!";

    /// <summary>The manager's wins on each real day of the last week. Days without a win are left out.</summary>
    public List<WinsOfADay> Wins = [];

    /// <summary>Starts afresh, because the new server has its own pool.</summary>
    public IManagerData Import(ImportContext context) => new PlayNowBook();
}

sealed class WinsOfADay
{
    public int Day,
        Count;
}

sealed partial class Manager
{
    [JsonPropertyName("Pool")]
    public PlayNowBook PlayNow = new();
}

sealed partial class World
{
    public Index<bool, Manager> PeopleInPool => field ??= Managers.IndexBy(manager => manager.PlayNow.IsIn);
    public PlayNowPool PlayNowPool => field ??= Component<PlayNowPool>();
}
