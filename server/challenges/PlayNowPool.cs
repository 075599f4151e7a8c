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
    const int Rivals = 10;

    static readonly string[] sayings =
    [
        "Anybody for a quick one?",
        "Ready when you are!",
        "",
        "Come and get beaten.",
        "Be gentle with our tail.",
        "We play anybody.",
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
    public bool Has(Manager manager) =>
        manager.IsComputer
            ? (manager.Id + world.Calendar.Days) % ComputersPerMember == 0
            : manager.PlayNow.IsIn && world.IsActive(manager);

    public IEnumerable<Manager> Members => world.Managers.Where(manager => manager.ClubId != 0 && Has(manager));

    public static string MessageOf(Manager manager) =>
        manager.IsComputer ? sayings[manager.Id / ComputersPerMember % sayings.Length] : manager.PlayNow.Message;

    public void Toggle(Manager manager)
    {
        var own = world.Managers.Edit(manager).PlayNow;
        own.IsIn = !own.IsIn;
        own.AskedAt = world.Now + MinChallengeDelay;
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

    public long Due =>
        world.PeopleInPool[true].Select(manager => manager.PlayNow.AskedAt).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        foreach (var manager in world.PeopleInPool[true].Where(manager => manager.PlayNow.AskedAt <= world.Now))
        {
            var own = world.Managers.Edit(manager).PlayNow;
            // managers who have gone offline leave the pool
            own.IsIn = world.IsActive(manager);
            own.AskedAt = world.Now + world.Dice.Next(MinChallengeDelay, MaxChallengeDelay);
            if (!own.IsIn)
                NotifyPoolChanged();
            if (!world.ComputerRivals.CanBeChallenged(manager))
                continue;
            var club = world.Clubs[manager.ClubId];
            float strength = Strength.Of(club, world).Total;
            world.ComputerRivals.Challenge(
                club,
                Members
                    .Where(other => other.IsComputer)
                    .Select(other => world.Clubs[other.ClubId])
                    .OrderBy(other => Math.Abs(Strength.Of(other, world).Total - strength))
                    .Take(Rivals)
            );
        }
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

    public void NoteWin(Manager manager)
    {
        int today = world.Clock.Today;
        var wins = world.Managers.Edit(manager).PlayNow.Wins;
        wins.RemoveAll(day => day.Day <= today - DaysPerWeek);
        if (wins.LastOrDefault() is not { } last || last.Day != today)
            wins.Add(last = new() { Day = today });
        last.Count++;
    }

    /// <summary>
    /// The managers who have won challenges in the last <paramref name="days"/> real days, the one with the most wins
    /// first.
    /// </summary>
    public List<(Manager Manager, int Wins)> Ranking(int days)
    {
        int since = world.Clock.Today - days;
        return
        [
            .. world
                .Managers.Where(manager => manager.PlayNow.Wins.Count > 0)
                .Select(manager =>
                    (Manager: manager, Wins: manager.PlayNow.Wins.Where(day => day.Day > since).Sum(day => day.Count))
                )
                .Where(entry => entry.Wins > 0)
                .OrderByDescending(entry => entry.Wins)
                .ThenBy(entry => entry.Manager.Id),
        ];
    }

    public void PlayAmongComputers()
    {
        var clubs = Members
            .Where(manager => manager.IsComputer)
            .Select(manager => world.Clubs[manager.ClubId])
            .ToList();
        for (int i = 0; i < MatchesAmongComputers && clubs.Count > 1; i++)
        {
            var home = TakeNext();
            var away = TakeNext();
            world.ClubMatches.Arrange(Exhibitions.Kind, home, away, world.FreeTimeSlots.Of(home, away, 1)[0]);
        }

        Club TakeNext()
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
