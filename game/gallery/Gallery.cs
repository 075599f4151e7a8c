namespace Vantrel.Game;

/// <summary>All that can be looked at without playing: pages by name, and the drawn things.</summary>
public sealed class Gallery
{
    readonly Dictionary<string, Func<Node>> pages = new()
    {
        ["create-club"] = () => new CreateClubScreen(),
        ["dashboard"] = () => new DashboardScreen(),
        ["league"] = () => new LeagueScreen(),
        ["player-profile"] = () => new PlayerProfileScreen(),
        ["dialog"] = () => new PlayerProfileScreen { Selling = true },
        ["ladder"] = () => new LadderScreen(),
        ["auction"] = () => new AuctionScreen(),
        ["match-wheel"] = () => new MatchWheelScreen(),
    };

    public IReadOnlyDictionary<string, Func<Node>> Pages => pages;

    public void Add(string name, Func<Node> page) => pages.Add(name, page);

    /// <summary>Writes a picture of every page and every thing, or of those that are named, and tells each name.</summary>
    public void WritePictures(string folder, IReadOnlyCollection<string> wanted, Action<string> tell)
    {
        foreach (var (name, page) in pages) Write(name, page);
        foreach (string name in Things.All.Keys) Write(name, () => new ThingSheet(name));

        void Write(string name, Func<Node> page)
        {
            if (wanted.Count > 0 && !wanted.Contains(name)) return;
            using var picture = Picture(page());
            Pictures.Save(picture, Path.Combine(folder, name + ".png"));
            tell(name);
        }
    }

    /// <summary>A page as it looks once everything has come in.</summary>
    static SKImage Picture(Node page)
    {
        var screen = new Screen();
        screen.Add(page);
        for (int frame = 0; frame < 90; frame++) screen.Step(1 / 60f);
        return Pictures.Take(screen);
    }
}
