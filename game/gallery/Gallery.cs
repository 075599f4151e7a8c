namespace Vantrel.Game;

/// <param name="About">What can be seen or done there, in a few words.</param>
public sealed record GalleryPage(string Title, string About, Icon Icon, Func<Node> Build);

/// <summary>All that can be looked at without playing: pages by name, and the drawn things.</summary>
public sealed class Gallery
{
    readonly Dictionary<string, GalleryPage> pages = new()
    {
        ["create-club"] = new("Found your club", "Name, crest and jersey, seen as they are chosen", Icon.ShieldHalfFull, () => new CreateClubScreen()),
        ["dashboard"] = new("Dashboard", "What comes next, and what there is to earn", Icon.HomeVariant, () => new DashboardScreen()),
        ["league"] = new("League", "Table, playoffs, the best players, all matches", Icon.FormatListNumbered, () => new LeagueScreen()),
        ["player-profile"] = new("Player", "Skills to train, career, traits, contract", Icon.Account, () => new PlayerProfileScreen()),
        ["auction"] = new("Auctions", "Raise the bid before the time is up", Icon.Gavel, () => new AuctionScreen()),
        ["ladder"] = new("Ladder", "Three opponents to choose from", Icon.Podium, () => new LadderScreen()),
        ["match"] = new("A match", "Five overs a side, with you as captain", Icon.Cricket, () => new SampleMatch(roulette: false)),
        ["match-wheel"] = new("A roulette match", "The wheel decides the balls that you face", Icon.ShipWheel, () => new SampleMatch(roulette: true)),
        ["summary"] = new("Victory", "Rewards that fly into the purse", Icon.Trophy, () => new SummaryScreen()),
        ["dialog"] = new("Dialog", "The assistant has an opinion", Icon.MessageText, () => new PlayerProfileScreen { Selling = true }),
        ["parts"] = new("Parts", "Buttons, fields, charts: all that pages are made of", Icon.ViewDashboard, () => new PartsScreen()),
    };

    public IReadOnlyDictionary<string, GalleryPage> Pages => pages;

    public void Add(string name, GalleryPage page) => pages.Add(name, page);

    /// <summary>Writes a picture of every page and every thing, or of those that are named, and tells each name.</summary>
    public void WritePictures(string folder, IReadOnlyCollection<string> wanted, Action<string> tell)
    {
        var builders = pages.ToDictionary(page => page.Key, page => page.Value.Build);
        foreach (string thing in Things.All.Keys) builders.Add(thing, () => new ThingSheet(thing));
        if (wanted.FirstOrDefault(name => !builders.ContainsKey(name)) is { } unknown) throw new FormatException($"There is no page or thing {unknown}");
        foreach (var (name, build) in builders)
        {
            if (wanted.Count > 0 && !wanted.Contains(name)) continue;
            using var picture = Picture(build());
            Pictures.Save(picture, Path.Combine(folder, name + ".png"));
            tell(name);
        }
    }

    /// <summary>A page as it looks once everything has come in.</summary>
    static SKImage Picture(Node page)
    {
        var screen = new Screen();
        screen.Add(page);
        for (int frame = 0; frame < 60; frame++) screen.Step(1 / 60f);
        return Pictures.Take(screen);
    }
}
