namespace Vantrel.Game;

/// <summary>
/// The home page: the next match, a match to play now, tasks with their rewards, the club's position and worth, and
/// links to other pages.
/// </summary>
public sealed class ModernHomeView : HomeView
{
    /// <summary>Small, so that the whole page fits without scrolling.</summary>
    const float Gap = 8;

    public readonly NextMatchPanel NextMatch = new();
    public readonly FiveOverPanel FiveOver = new();
    public readonly MyTasksPanel MyTasks = new();
    public readonly LeagueRankPanel LeagueRank = new();
    public readonly ClubRatingsPanel ClubRatings = new();
    public readonly ChatBar ChatBar = new();

    public readonly HomeTile Auction = new("Auctions", Icon.Gavel, Palette.Violet);
    public readonly HomeTile Social = new("Friends", Icon.AccountGroup, Palette.Blue);
    public readonly HomeTile Leaderboard = new("Rankings", Icon.Podium, Palette.GoldDeep);
    public readonly HomeTile FreeGlintcoins = new("Free", Icon.Gift, Palette.Green);

    readonly Node page;
    readonly Row links;

    public ModernHomeView()
    {
        var places = new Row
        {
            Height = 150,
            Gap = Gap,
            Align = Align.Stretch,
            Children = [LeagueRank, ClubRatings],
        };
        links = new Row
        {
            Gap = Space.Small,
            Children = [.. Upgrades.Values, Auction, Social, Leaderboard, FreeGlintcoins, Offer],
        };
        page = new ScrollView
        {
            Child = new Column
            {
                Gap = Gap,
                Padding = new Inset(Space.Edge, Gap),
                Children = [NextMatch, FiveOver, MyTasks, places, links, Cups, ChatBar],
            },
        };
    }

    /// <summary>
    /// The tiles for features that improve the team, keyed by the server's names for them. Only the recommended one is
    /// visible.
    /// </summary>
    public IReadOnlyDictionary<string, HomeTile> Upgrades { get; } =
        new Dictionary<string, HomeTile>
        {
            ["GYM"] = new("Gym", Icon.Dumbbell, Palette.Orange),
            ["TRAINING"] = new("Training", Icon.Whistle, Palette.Orange),
            ["PCC"] = new("Coach", Icon.AccountTie, Palette.Orange),
            ["EA"] = new("Academy", Icon.School, Palette.Orange),
            [""] = new("Squad", Icon.TshirtCrew, Palette.Orange),
        };

    public override Node PlayNow => FiveOver.PlayButton;
    public override Node Goals => MyTasks;
    public override Node JoinLeague => NextMatch.JoinLeague;
    public override HomeTile Offer { get; } = new("Offer", Icon.Sale, Palette.Red) { Active = false };

    public override Node ShowGym() => Upgrades["GYM"];

    public override bool IsMatchUrgent => NextMatch.NeedsAttention;

    protected override Node BuildContents() => page;

    /// <param name="animates">Whether the rings fill up with an animation.</param>
    public void Show(DashboardData data, int managerLevel, bool animates = false)
    {
        NextMatch.Show(data);
        FiveOver.Show(data);
        // while the club's match is being played, the Enter key opens that match
        FiveOver.PlayButton.IsDefault = !NextMatch.Watch.Active;
        MyTasks.Show(data);
        LeagueRank.Show(data);
        ClubRatings.Show(data, animates);

        string upgrade = data.PlayerUpgradeButtonData.Type;
        foreach (var (type, tile) in Upgrades)
            tile.Active = type == (Upgrades.ContainsKey(upgrade) || upgrade == "NONE" ? upgrade : "");
        Leaderboard.Active = FreeGlintcoins.Active = managerLevel >= 6;
        Cups.Show(data, managerLevel);
        FiveOver.IsLow = Cups.Active;
        // without the chat bar, the tiles take up its space
        foreach (var link in links.Children)
            link.Height = HomeTile.TileHeight + (ChatBar.Active || Cups.Active ? 0 : Gap + ChatBar.BarHeight);
    }
}
