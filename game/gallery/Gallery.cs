/*
 * Keeps the gallery's pages by name and can write them all as pictures. Each entry holds a
 * function that makes its page, so nothing is built until a page is opened or drawn. WritePictures
 * puts each page on a Screen of its own, lets time pass in fixed steps and saves what is then to
 * be seen, once per tab. Things from Things.All are drawn in the same way, each on a ThingSheet.
 */
namespace Vantrel.Game;

/// <param name="About">What can be seen or done there, in a few words.</param>
/// <param name="Seconds">How long it takes until the page shows that.</param>
public sealed record GalleryPage(string Title, string About, Icon Icon, Func<Node> Build, float Seconds = 1);

/// <summary>All that can be looked at without playing: pages by name, and the drawn things.</summary>
public sealed class Gallery
{
    /// <summary>
    /// The keys serve as names for Open and for the files, so renaming one also affects the screens
    /// that open it and the pictures. Every call of Build gives a new node, which lets a page be
    /// shown again after the last one was destroyed.
    /// </summary>
    readonly Dictionary<string, GalleryPage> pages = new()
    {
        ["create-club"] = new("Found your club", "Name, crest and jersey, seen as they are chosen", Icon.ShieldHalfFull, () => new CreateClubScreen()),
        ["dashboard"] = new("Dashboard", "What comes next, and what there is to earn", Icon.HomeVariant, () => new DashboardScreen()),
        ["dashboard-full"] = new("Dashboard, full", "The longest names, while a match is on", Icon.HomePlus, () => new DashboardScreen { Data = SampleDashboard.Full, HasKit = true }),
        ["dashboard-quiet"] = new("Dashboard, quiet", "Everything done, and the season is over", Icon.HomeMinus, () => new DashboardScreen { Data = SampleDashboard.Quiet }),
        ["league"] = new("League", "Table, playoffs, the best players, all matches", Icon.FormatListNumbered, () => new LeagueScreen()),
        ["player-profile"] = new("Player", "Skills to train, career, traits, contract", Icon.Account, () => new PlayerProfileScreen()),
        ["auction"] = new("Auctions", "Raise the bid before the time is up", Icon.Gavel, () => new AuctionScreen()),
        ["ladder"] = new("Ladder", "Three opponents to choose from", Icon.Podium, () => new LadderScreen()),
        ["lineup"] = new("Line-up", "Who plays the five overs", Icon.ClipboardAccount, () => new LineupScreen()),
        ["ladder-books"] = new("Leaderboard", "Who is on the ladder, and what its tiers bring", Icon.BookOpenVariant, () => new LadderScreen { Reading = true }),
        ["match"] = new("A match", "Five overs a side, with you as captain", Icon.Cricket, () => new SampleMatch(roulette: false), Seconds: 4),
        ["match-wheel"] = new("A roulette match", "The wheel decides the balls that you face", Icon.ShipWheel, () => new SampleMatch(roulette: true), Seconds: 2),
        ["match-book"] = new("About a match", "Scorecards, commentary and graphs", Icon.ClipboardText, () => new MatchBookScreen()),
        ["summary"] = new("Victory", "Rewards that fly into the purse", Icon.Trophy, () => new SummaryScreen(SampleSummary.Won)),
        ["summary-lost"] = new("Defeat", "Why it was lost, and what helps", Icon.EmoticonSadOutline, () => new SummaryScreen(SampleSummary.Lost)),
        ["summary-tied"] = new("A tie", "The longest names", Icon.Handshake, () => new SummaryScreen(SampleSummary.Tied)),
        ["summary-unpaid"] = new("One win more", "After the last reward of the day", Icon.TrophyOutline, () => new SummaryScreen(SampleSummary.Unpaid)),
        ["summary-league"] = new("A league win", "With a kit to open", Icon.TreasureChest, () => new SummaryScreen(SampleSummary.League)),
        ["level-up"] = new("A new level", "What opens to the manager", Icon.ChevronDoubleUp, () => new CelebrationScreen(CelebrationScreen.LevelUp), Seconds: 3),
        ["daily-reward"] = new("A day's reward", "For coming by day after day", Icon.CalendarCheck, () => new CelebrationScreen(CelebrationScreen.DailyReward), Seconds: 3),
        ["account"] = new("Account", "How a manager logs in", Icon.AccountCog, () => new AccountScreen()),
        ["manual"] = new("Game manual", "Questions that unfold their answers", Icon.BookOpenPageVariant, () => new ManualScreen()),
        ["dialog"] = new("Dialog", "The assistant has an opinion", Icon.MessageText, () => new PlayerProfileScreen { Selling = true }),
        ["players"] = new("Players", "How players are shown wherever they are", Icon.AccountGroup, () => new PlayerCardsScreen()),
        ["player-card"] = new("Player card", "All that counts about a player", Icon.CardAccountDetails, () => new PlayerCardsScreen { Opened = true }),
        ["parts"] = new("Parts", "Buttons, fields, charts: all that pages are made of", Icon.ViewDashboard, () => new PartsScreen()),
    };

    public IReadOnlyDictionary<string, GalleryPage> Pages => pages;

    /// <summary>
    /// A name that is already taken throws an ArgumentException instead of replacing the page.
    /// </summary>
    public void Add(string name, GalleryPage page) => pages.Add(name, page);

    /// <summary>Writes pictures of every page, with all its tabs, and of every thing, or of those that are named, and tells each file's name.</summary>
    public void WritePictures(string folder, IReadOnlyCollection<string> wanted, Action<string> tell)
    {
        // All names are checked before the first picture is taken, so a mistyped one doesn't leave
        // half a set behind.
        if (wanted.FirstOrDefault(name => !pages.ContainsKey(name) && !Things.All.ContainsKey(name)) is { } unknown)
            throw new FormatException($"There is no page or thing {unknown}");
        foreach (var (name, page) in pages)
            if (Wants(name)) WritePage(name, page);
        // With 0 seconds, Pass still takes one step, so the sheet has been through a frame before
        // it is drawn.
        foreach (string name in Things.All.Keys)
            if (Wants(name)) Write(Open(new ThingSheet(name), 0), name);

        // An empty collection stands for everything. Tabs have no names of their own here: asking
        // for "auction" writes all its tabs, while "auction-my-bids" is refused as unknown.
        bool Wants(string name) => wanted.Count == 0 || wanted.Contains(name);

        void WritePage(string name, GalleryPage page)
        {
            var screen = Open(page.Build(), page.Seconds);
            Write(screen, name);
            // The first tab is already in the picture just written, so a page without tabs is
            // finished here and the loop below starts at 1.
            if (screen.FindDeep<Tabs>() is not { } tabs) return;
            for (int tab = 1; tab < tabs.Children.Count; tab++)
            {
                tabs.Choose(tab);
                // Gives the new tab a second to settle. The screen is the same one throughout, so
                // the page's own time runs on from tab to tab.
                Pass(screen, 1);
                // The tab's name becomes part of the file name, in small letters and with hyphens:
                // "My bids" on the page "auction" gives "auction-my-bids".
                Write(screen, $"{name}-{tabs.Children[tab].Name.ToLowerInvariant().Replace(' ', '-')}");
            }
        }

        void Write(Screen screen, string name)
        {
            using var picture = Screenshot.Take(screen);
            string file = name + ".png";
            Screenshot.Save(picture, Path.Combine(folder, file));
            // Told only after saving, so a name that is reported belongs to a file that was
            // written. It comes without the folder.
            tell(file);
        }
    }

    static Screen Open(Node page, float seconds)
    {
        // A screen for each page keeps one page's state and popups out of the next picture.
        var screen = new Screen();
        screen.Add(page);
        Pass(screen, seconds);
        return screen;
    }

    static void Pass(Screen screen, float seconds)
    {
        // Time is counted in steps of a sixtieth of a second, not by the clock, so a slow machine
        // takes as many steps as a fast one. Both ends are included: 1 second makes 61 steps, and
        // 4 seconds make 241.
        for (int frame = 0; frame <= seconds * 60; frame++) screen.Step(1 / 60f);
    }
}
