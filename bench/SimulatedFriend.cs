using Vantrel.Server;
using Alliance = Vantrel.Server.Alliance;

namespace Vantrel.Bench;

/// <summary>A manager who plays with friends on a server, for an hour or two on some evenings.</summary>
/// <param name="firstDay">The day on which the manager founds a club.</param>
sealed class SimulatedFriend(World world, int number, int firstDay, Dice dice)
{
    public const int MinutesPerEvening = 6 * 60;
    const int MinStay = 30;
    const int MaxStay = 120;
    const int MinutesBetweenMatches = 15;

    static readonly Habit everyEvening = new(ChancePerDay: .9f);
    static readonly Habit onceAWeek = new(ChancePerDay: 1 / 7f);
    static readonly Habit awayForMonths = new(ChancePerDay: .7f, DaysThere: 30, DaysAway: 90);
    static readonly Habit leavesForGood = new(ChancePerDay: .8f, DaysThere: 30, DaysAway: 10_000);
    static readonly Habit[] habits = [everyEvening, onceAWeek, awayForMonths, everyEvening, leavesForGood];

    static readonly string[] firstNames = ["Tom", "Priya", "Will", "Sam", "Nadia", "Chris", "Zoe", "Ravi", "Ellie"];
    static readonly string[] lastNames = ["Baker", "Shah", "Marsh", "Hart", "Iqbal", "Doyle", "Frost"];
    static readonly string[] messages = ["Evening, all!", "That was close today.", "Anybody selling a decent spinner?"];

    readonly Habit habit = habits[number % habits.Length];
    SimulatedManager? manager;

    /// <summary>When the manager comes and goes tonight, in minutes since the evening began.</summary>
    int comesAt,
        goesAt;

    /// <summary>The day of the world for which the manager has prepared.</summary>
    int preparedDay = -1;

    public int FirstDay => firstDay;

    public bool HasClub => manager != null;

    public bool AlwaysComes => habit == everyEvening;

    public Club Club => manager!.Club;

    public int Level => manager!.Level;

    ClubLeague? League => world.Leagues.Find(Club.LeagueId);

    public int Division => League?.Division ?? 0;

    /// <summary>The share of this season's league matches that the club has won, from 0 to 1.</summary>
    public float WonShare =>
        League?.Table.Find(standing => standing.ClubId == Club.Id) is { Played: > 0 } own
            ? own.Won / (float)own.Played
            : 0;

    public void PlanEvening(int day)
    {
        bool isThere = day >= firstDay && (day - firstDay) % (habit.DaysThere + habit.DaysAway) < habit.DaysThere;
        bool wantsToPlay = isThere && dice.Chance(habit.ChancePerDay);
        comesAt = dice.Next(0, MinutesPerEvening - MaxStay);
        goesAt = wantsToPlay ? comesAt + dice.Next(MinStay, MaxStay) : comesAt;
    }

    public bool IsPresentAt(int minute) => minute >= comesAt && minute < goesAt;

    /// <summary>Plays for a minute.</summary>
    public void Play(int minute, List<SimulatedFriend> friends)
    {
        manager ??= FoundClub();
        if (minute == comesAt)
        {
            manager.LogIn();
            MeetFriends(friends);
        }
        manager.StayOnline();
        foreach (var popup in world.Popups.DuePopupsOf(manager.Manager))
            world.Popups.MarkSeen(popup);
        if ((minute - comesAt) % MinutesBetweenMatches == 0)
            manager.PlayFiveOverMatch();
        if (world.Calendar.Days != preparedDay)
        {
            preparedDay = world.Calendar.Days;
            manager.Prepare();
            manager.JoinCompetitions();
        }
        manager.CollectGoals();
    }

    SimulatedManager FoundClub()
    {
        string lastName = lastNames[number % lastNames.Length];
        string name = $"{firstNames[number % firstNames.Length]} {lastName}";
        var founder = new Newcomers(world).CreateManager(
            SimulatedManager.FoundClub(name, $"{lastName} Town {number}", dice)
        );
        world.Qualifiers.Apply(world.Clubs[founder.ClubId]);
        return new(world, founder);
    }

    /// <summary>Follows all friends, says something, and joins an alliance in which one of them is.</summary>
    void MeetFriends(List<SimulatedFriend> friends)
    {
        var own = manager!.Manager;
        var others = friends
            .Where(friend => friend.HasClub && friend != this)
            .Select(friend => friend.manager!.Manager);
        foreach (var other in others.Where(other => !world.Friendships.Follows(own, other)))
            world.Friendships.Follow(own, other);
        world.Chats.Write(ChatPage.GlobalChatBoxId, own, dice.Pick(messages));
        if (world.Alliances.AllianceOf(own) != null)
            return;
        var alliance = others.Select(world.Alliances.AllianceOf).FirstOrDefault(IsOpenToFriends);
        if (alliance != null)
            SimulatedManager.TryRun(() => world.AllianceAdmissions.JoinOrRequest(own, alliance));
    }

    bool IsOpenToFriends(Alliance? alliance) => alliance is { IsOpen: true } && world.Alliances.HasRoom(alliance);

    /// <summary>How often a manager plays, and how long they stay away in between.</summary>
    /// <param name="ChancePerDay">The chance of playing on a day on which the manager is there, from 0 to 1.</param>
    sealed record Habit(float ChancePerDay, int DaysThere = 1, int DaysAway = 0);
}
