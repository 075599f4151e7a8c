/*
 * Keeps the game's state in the tables of one database and lets the world's time pass over it.
 * Open builds the world: the constructor gets the tables, hands itself to the components that work
 * on them, sets the clock, and fills the world if it has no calendar yet. Afterwards MoveOn is
 * called again and again; it runs what is due in order of time, commits after each step and
 * returns how long to wait. Commit writes the time into the calendar along with the other changes,
 * and the next opening continues from there.
 */
using Microsoft.Data.Sqlite;

namespace Vantrel.Server;

/// <summary>All that there is. Whoever reads or changes it holds <see cref="Gate"/>.</summary>
sealed class World : IDisposable
{
    /// <summary>Real seconds after which the time is stored, even when nothing has happened.</summary>
    const int LongestWait = 60;

    /// <summary>After a long absence the world catches up in steps, so that nobody waits for it.</summary>
    const int MostAtOnce = 10;

    readonly Database database;
    readonly Action<string> log;
    readonly IHappening[] happenings;

    /// <summary>
    /// No method here takes this lock, so the caller must hold it around the whole call, MoveOn and
    /// KeepTime included.
    /// </summary>
    public readonly Lock Gate = new();
    public readonly WorldClock Clock;
    public readonly Dice Dice;

    public readonly Table<Manager> Managers;
    public readonly Table<Club> Clubs;
    public readonly Table<Cricketer> Cricketers;
    public readonly Table<ClubLeague> Leagues;
    public readonly Table<LeagueMatch> Matches;
    public readonly Table<Scorecard> Scorecards;
    public readonly Table<Payment> Payments;
    public readonly Table<Notice> Inbox;
    public readonly Table<Popup> PopupQueue;
    public readonly Table<KeptBookmark> KeptBookmarks;
    public readonly Table<ChatMessage> ChatMessages;
    public readonly Table<SupportQuestion> SupportQuestions;
    public readonly Table<Calendar> Calendars;
    public readonly Table<FiveOverMatch> FiveOvers;

    public readonly Bank Bank;
    public readonly Notices Notices;
    public readonly Popups Popups;
    public readonly Reputations Reputations;
    public readonly Bookmarks Bookmarks;
    public readonly Chats Chats;
    public readonly SupportDesk SupportDesk;
    public readonly Names Names;
    public readonly DailyTasks DailyTasks;
    public readonly LoginRewards LoginRewards;
    public readonly PowerUps PowerUps;
    public readonly Checklist Checklist;
    public readonly VictoryKits VictoryKits;
    public readonly Gym Gym;
    public readonly Seasons Seasons;
    public readonly Sixes Sixes;
    public readonly Ladder Ladder;
    public readonly FiveOverMatches FiveOverMatches;

    /// <summary>
    /// The order counts. The components receive this world while Clock and Dice are still unset, so
    /// their constructors must not use either. Whatever needs the time comes after the clock has
    /// been set.
    /// </summary>
    World(Database database, ServerOptions options)
    {
        this.database = database;
        log = options.Log;
        Managers = database.Table<Manager>();
        Clubs = database.Table<Club>();
        Cricketers = database.Table<Cricketer>();
        Leagues = database.Table<ClubLeague>();
        Matches = database.Table<LeagueMatch>();
        Scorecards = database.Table<Scorecard>();
        Payments = database.Table<Payment>();
        Inbox = database.Table<Notice>();
        PopupQueue = database.Table<Popup>();
        KeptBookmarks = database.Table<KeptBookmark>();
        ChatMessages = database.Table<ChatMessage>();
        SupportQuestions = database.Table<SupportQuestion>();
        Calendars = database.Table<Calendar>();
        FiveOvers = database.Table<FiveOverMatch>();

        Bank = new(this);
        Notices = new(this);
        Popups = new(this);
        Reputations = new(this);
        Bookmarks = new(this);
        Chats = new(this);
        SupportDesk = new(this);
        Names = new(this);
        DailyTasks = new(this);
        LoginRewards = new(this);
        PowerUps = new(this);
        Checklist = new(this);
        VictoryKits = new(this);
        Gym = new(this);
        Seasons = new(this);
        Sixes = new(this);
        Ladder = new(this);
        FiveOverMatches = new(this);
        // Next takes the first of several equals, so of two that are due at the same moment, the
        // one further left happens first.
        happenings = [Seasons, new Days(this), FiveOverMatches];

        Clock = new(options.Clock, options.Pace, options.WaitsForManagers);
        // Must be asked before the calendar is added, which would make the count 1.
        bool is_new = Calendars.Count == 0;
        if (is_new) Calendars.Add(new());
        else Clock.Continue(Calendar.Clock, Calendar.StoredAt);

        // Now is part of the seed, so this has to wait until Continue has restored it. The same
        // seed at the same world time gives the same sum again.
        Dice = new(options.Seed + (ulong)Now);
        if (!is_new) return;
        new Leagues(this).CreateAll();
        Ladder.RateAll();
        Seasons.Start();
        Commit();
    }

    public static World Open(ServerOptions options) =>
        Database.Open(options.Folder, database => new World(database, options), options.Log);

    /// <summary>
    /// Relies on the calendar that the constructor adds having the id 1.
    /// </summary>
    public Calendar Calendar => Calendars[1];

    /// <summary>The time of the world; times in entities are meant on its clock.</summary>
    public long Now => Clock.Now;

    public bool IsManaged(int club_id) => !Managers[Clubs[club_id].ManagerId].IsComputer;

    /// <summary>
    /// The cards show the players as of Now, in the order of PlayerIds. The list is a new one, so
    /// changing it leaves the club's own list alone.
    /// </summary>
    public List<Player> SquadOf(Club club) => club.PlayerIds.ConvertAll(id => PlayerCards.Create(Cricketers[id], club, Now));

    /// <summary>Lets happen what has become due, and tells in how long to look again.</summary>
    public TimeSpan MoveOn(bool somebody_asks)
    {
        // Read must come before Wake: it counts time only up to the end of the last waking period,
        // and Wake measures the next one from the moment just read. The other way round, a world
        // that waits for managers would also count part of its pause.
        long until = Clock.Read();
        if (somebody_asks) Clock.Wake();
        try
        {
            for (int i = 0; Next.Due <= until; i++)
            {
                // Zero asks for another call at once. Now stays at the last happening, and the
                // rest follow in that call.
                if (i == MostAtOnce) return TimeSpan.Zero;
                // A happening sees the moment it was due, not the present. Happen must move its
                // own Due on, because Next is searched anew and would otherwise find it again.
                Clock.Now = Next.Due;
                Next.Happen();
                // Stored one by one, so that a failure doesn't undo the happenings before it.
                Commit();
            }
        }
        catch (Exception fault)
        {
            Undo();
            log($"The world is stuck: {fault}");
        }
        Clock.Now = until;
        // Something overdue, for instance after a failure, gives 0 and becomes 1, which keeps the
        // retries apart. At a pace of 60, something due in 7200 world seconds is 120 real seconds
        // away, and 60 is returned.
        return TimeSpan.FromSeconds(Math.Clamp(Clock.SecondsTo(Next.Due), 1, LongestWait));
    }

    IHappening Next => happenings.MinBy(happening => happening.Due)!;

    /// <summary>Stores what has changed, and what time it is.</summary>
    public void Commit()
    {
        if (!database.HasChanged) return;
        // Continue needs both values. If 1000 was stored, and a world that doesn't wait is opened
        // 60 real seconds later at a pace of 10, its clock next reads at least 1600.
        var calendar = Calendars.Change(Calendar);
        (calendar.Clock, calendar.StoredAt) = (Now, Clock.Unix);
        database.Commit();
    }

    /// <summary>Stores what time it is, so that the world continues from here.</summary>
    public void KeepTime()
    {
        try
        {
            // Marks the calendar as changed, because Commit does nothing when there are no
            // changes.
            Calendars.Change(Calendar);
            Commit();
        }
        catch (SqliteException fault)
        {
            Undo();
            log($"The world's time can't be stored: {fault.Message}");
        }
    }

    public void Undo() => database.Undo();

    internal List<string> Unsaved() => database.Unsaved();

    public void Dispose() => database.Dispose();
}
