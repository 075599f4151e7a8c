/*
 * Simulates one manager's evenings until the last season begins, and prints a row of counts and
 * the texts behind them for each evening. Run owns the world and a manual clock, which PlayEvening
 * moves through three hours in steps of 30 seconds and Run moves through the other 21. In each
 * step the world's due tasks run first, then SessionNews collects what they brought, and once per
 * calendar day the manager prepares his club. Nothing waits for real time.
 */
using System.Globalization;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Lists all the news that reaches a manager who plays for three hours every evening: popups, notices in the inbox,
/// banners and messages. If there is too much of it, managers stop reading it.
/// </summary>
static class NewsPerEvening
{
    const int Hours = 3;
    const int Seasons = 20;

    static readonly TimeSpan step = TimeSpan.FromSeconds(30);

    /// <param name="wanted">Optional: the folder of an existing world in which somebody has a club, then the last
    /// season to simulate. Without a folder, a new world is created.</param>
    public static void Run(string[] wanted)
    {
        bool isNewWorld = wanted.Length == 0;
        var folder = isNewWorld ? Directory.CreateTempSubdirectory("world") : new DirectoryInfo(wanted[0]);
        // The season is read only if there are exactly two arguments.
        int lastSeason = wanted.Length == 2 ? int.Parse(wanted[1], CultureInfo.InvariantCulture) : Seasons;
        // Starts in the past, two days for each season: 40 days ago for 20 seasons.
        var clock = new ManualClock { Now = DateTimeOffset.UtcNow.AddDays(-2 * lastSeason) };
        var world = World.Open(
            new()
            {
                Folder = folder.FullName,
                Seed = 3,
                Clock = clock,
                Log = Console.WriteLine,
            }
        );
        // Passes null if the world has computer managers only.
        var manager = new SimulatedManager(world, world.Managers.FirstOrDefault(manager => !manager.IsComputer));
        ConsoleTable.Header("season", "level", "popups", "banners", "inbox", "unread", "private", "to do", "rooms");
        // Stops as soon as the last season is reached, so that season isn't played itself. A world
        // that is already there prints just the header.
        while (world.Calendar.Season < lastSeason)
        {
            PlayEvening(world, clock, manager);
            clock.Now += TimeSpan.FromHours(24 - Hours);
        }
        world.Commit();
        world.Dispose();
        // Only the temporary folder is deleted; a world that was named by the caller stays. It is
        // disposed of first, so that it no longer uses the folder.
        if (isNewWorld)
            folder.Delete(recursive: true);
    }

    static void PlayEvening(World world, ManualClock clock, SimulatedManager manager)
    {
        // Must be created before the first step, because it remembers the latest ids at this
        // moment and counts only what comes after them.
        var session = new SessionNews(world, manager.Manager);
        var end = clock.Now.AddHours(Hours);
        bool hasLoggedIn = false;
        int preparedDay = 0;
        for (; clock.Now < end; clock.Now += step)
        {
            manager.StayOnline();
            world.RunDueTasks(isRequested: true);
            session.Collect();
            // The manager prepares on the first step of the evening and again whenever the
            // calendar has moved to another day. Skipping the rest still advances the clock, as
            // that happens in the loop's header.
            if (hasLoggedIn && world.Calendar.Days == preparedDay)
                continue;
            if (!hasLoggedIn)
            {
                world.Notices.OnInboxOpened(manager.Manager);
                manager.LogIn();
                hasLoggedIn = true;
            }
            preparedDay = world.Calendar.Days;
            manager.PlayFiveOverMatch();
            manager.Prepare();
            manager.JoinCompetitions();
            world.Commit();
        }
        session.Print();
    }

    /// <summary>Collects everything that is new since the evening began.</summary>
    sealed class SessionNews(World world, Manager manager)
    {
        /// <summary>
        /// Kept from the start, since the season may change during the evening.
        /// </summary>
        readonly int season = world.Calendar.Season;
        readonly List<string> popups = [];
        readonly List<string> notices = [];
        readonly List<string> banners = [];
        readonly List<string> messages = [];
        int lastNoticeId = GetLastId(world.Inbox);
        int lastMessageId = GetLastId(world.ChatMessages);
        int groupMessageCount;

        /// <summary>
        /// An empty table gives 0, where Max alone would throw.
        /// </summary>
        static int GetLastId<T>(Table<T> table)
            where T : Entity, new() => table.Select(entity => entity.Id).DefaultIfEmpty(0).Max();

        public void Collect()
        {
            foreach (var popup in world.Popups.DuePopupsOf(manager))
            {
                popups.Add($"{popup.Type} {popup.Title}");
                // Marked at once, so that the popup isn't due again in the next step.
                world.Popups.MarkSeen(popup);
            }
            foreach (var notice in world.InboxOf[manager.Id].Where(notice => notice.Id > lastNoticeId).ToList())
            {
                bool isBanner = notice.UrgentUntil > 0;
                (isBanner ? banners : notices).Add(notice.Message);
                // Relies on the notices coming in the order of their ids, so that the last one is
                // the highest.
                lastNoticeId = notice.Id;
            }
            var newMessages = world
                .ChatMessages.Where(message => message.Id > lastMessageId && message.ManagerId != manager.Id)
                .ToList();
            foreach (var message in newMessages)
            {
                // Moves on for messages that are then ignored too, so each message is examined
                // once.
                lastMessageId = message.Id;
                var conversation = world.Chats.ConversationOf(message.Box);
                // A message without a conversation is only counted, under "rooms". One from a
                // conversation that the manager isn't part of is dropped.
                if (conversation == null)
                    groupMessageCount++;
                else if (conversation.Has(manager))
                    messages.Add($"{world.Managers[message.ManagerId].Name}: {message.Text}");
            }
        }

        public void Print()
        {
            var club = world.Clubs[manager.ClubId];
            var match = MatchCards.NextMatchOf(club, world, world.Leagues.Find(club.LeagueId));
            // The tasks and the unread count show the state at the end of the evening, while the
            // other counts add up over all its steps.
            var tasks = new HomeTasks(world)
                .CreateTasks(manager, match, world.Preparations.CreateBar(manager))
                .ConvertAll(task => task.Title);
            ConsoleTable.Row(
                $"{season}",
                $"{Reputations.LevelOf(manager)}",
                $"{popups.Count}",
                $"{banners.Count}",
                $"{notices.Count}",
                $"{world.Notices.CountNew(manager)}",
                $"{messages.Count}",
                $"{tasks.Count}",
                $"{groupMessageCount}"
            );
            PrintTexts("popup", popups);
            PrintTexts("banner", banners);
            PrintTexts("inbox", notices);
            PrintTexts("message", messages);
            PrintTexts("to do", tasks);
        }

        static void PrintTexts(string kind, List<string> texts)
        {
            foreach (string text in texts)
                Console.WriteLine($"    {kind}: {text}");
        }
    }
}
