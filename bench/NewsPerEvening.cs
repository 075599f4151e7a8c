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

    /// <summary>The reputation that the manager earns by winning five-over matches in an evening.</summary>
    const int Reputation = 120;

    static readonly TimeSpan step = TimeSpan.FromSeconds(30);

    /// <param name="wanted">Optional: the folder of an existing world in which somebody has a club, then the last
    /// season to simulate. Without a folder, a new world is created.</param>
    public static void Run(string[] wanted)
    {
        var folder = wanted is [var path, ..] ? new DirectoryInfo(path) : Directory.CreateTempSubdirectory("world");
        int until = wanted is [_, var season] ? int.Parse(season, CultureInfo.InvariantCulture) : Seasons;
        var clock = new ManualClock { Now = DateTimeOffset.UtcNow.AddDays(-2 * until) };
        var world = World.Open(
            new()
            {
                Folder = folder.FullName,
                Seed = 3,
                Clock = clock,
                Log = Console.WriteLine,
            }
        );
        var manager = new SimulatedManager(world, world.Managers.FirstOrDefault(manager => !manager.IsComputer));
        ConsoleTable.Header("season", "level", "popups", "banners", "inbox", "unread", "private", "to do", "rooms");
        while (world.Calendar.Season < until)
        {
            var session = new SessionNews(world, manager.Manager);
            int day = -1;
            for (var end = clock.Now.AddHours(Hours); clock.Now < end; clock.Now += step)
            {
                world.Managers.Edit(manager.Manager).SeenAt = world.Clock.Unix;
                world.RunDueTasks(isRequested: true);
                session.Collect();
                if (world.Calendar.Days == day)
                    continue;
                if (day == -1)
                {
                    world.Notices.OnInboxOpened(manager.Manager);
                    manager.LogIn();
                    world.Reputations.Earn(manager.Manager, Reputation, "An evening");
                }
                day = world.Calendar.Days;
                manager.Prepare();
                manager.JoinCompetitions();
                world.Commit();
            }
            session.Print();
            clock.Now += TimeSpan.FromHours(24 - Hours);
        }
        world.Commit();
        world.Dispose();
        if (wanted.Length == 0)
            folder.Delete(recursive: true);
    }

    /// <summary>Collects everything that is new since the evening began.</summary>
    sealed class SessionNews(World world, Manager manager)
    {
        readonly int season = world.Calendar.Season;
        readonly List<string> popups = [];
        readonly List<string> notices = [];
        readonly List<string> banners = [];
        readonly List<string> messages = [];
        int lastNotice = LastOf(world.Inbox);
        int lastMessage = LastOf(world.ChatMessages);
        int inRooms;

        static int LastOf<T>(Table<T> table)
            where T : Entity, new() => table.Select(one => one.Id).DefaultIfEmpty(0).Max();

        public void Collect()
        {
            foreach (var popup in world.Popups.Of(manager))
            {
                popups.Add($"{popup.Type} {popup.Title}");
                world.Popups.MarkSeen(popup);
            }
            foreach (var notice in world.InboxOf[manager.Id].Where(notice => notice.Id > lastNotice).ToList())
            {
                (notice.UrgentUntil > 0 ? banners : notices).Add(notice.Message);
                lastNotice = notice.Id;
            }
            foreach (
                var message in world
                    .ChatMessages.Where(message => message.Id > lastMessage && message.ManagerId != manager.Id)
                    .ToList()
            )
            {
                lastMessage = message.Id;
                if (world.Chats.ConversationOf(message.Box) is not { } conversation)
                    inRooms++;
                else if (conversation.Has(manager))
                    messages.Add($"{world.Managers[message.ManagerId].Name}: {message.Text}");
            }
        }

        public void Print()
        {
            var club = world.Clubs[manager.ClubId];
            var match = MatchCards.NextMatchOf(club, world, world.Leagues.Find(club.LeagueId));
            var tasks = new HomeTasks(world)
                .Of(manager, match, world.Preparations.CreateBar(manager))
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
                $"{inRooms}"
            );
            foreach (
                var (kind, texts) in new[]
                {
                    ("popup", popups),
                    ("banner", banners),
                    ("inbox", notices),
                    ("message", messages),
                    ("to do", tasks),
                }
            )
            foreach (string text in texts)
                Console.WriteLine($"    {kind}: {text}");
        }
    }
}
