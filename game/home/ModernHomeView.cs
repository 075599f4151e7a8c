namespace Vantrel.Game;

/// <summary>
/// The home page: the next match, a match to play now, tasks with their rewards, the club's position and worth, and
/// links to other pages.
/// </summary>
public sealed class ModernHomeView : HomeView
{
    /// <summary>The key of the tile for features that don't have a tile of their own.</summary>
    public const string OtherUpgrade = "";

    /// <summary>The server's recommendation if there is no feature that could improve the team now.</summary>
    const string NoUpgrade = "NONE";

    /// <summary>The lowest manager level at which the rankings and the free Glintcoins are shown.</summary>
    const int FirstLevelWithAllLinks = 6;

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
            [OtherUpgrade] = new("Squad", Icon.TshirtCrew, Palette.Orange),
        };

    public override Node PlayNow => FiveOver.PlayButton;
    public override Node Goals => MyTasks;
    public override Node JoinLeague => NextMatch.JoinLeague;
    public override HomeTile Offer { get; } = new("Offer", Icon.Sale, Palette.Red) { Active = false };

    public override Node ShowGym() => Upgrades["GYM"];

    public override bool IsMatchUrgent => NextMatch.NeedsAttention;

    protected override Node BuildContents() => page;

    /// <param name="hasChat">Whether the manager's level unlocks the chat.</param>
    /// <param name="animates">Whether the rings fill up with an animation.</param>
    public void Show(DashboardData data, int managerLevel, bool hasChat, bool animates = false)
    {
        NextMatch.Show(data);
        FiveOver.Show(data);
        MyTasks.Show(data);
        LeagueRank.Show(data);
        ClubRatings.Show(data, animates);
        ShowUpgrade(data.PlayerUpgradeButtonData.Type);
        bool hasAllLinks = managerLevel >= FirstLevelWithAllLinks;
        Leaderboard.Active = hasAllLinks;
        FreeGlintcoins.Active = hasAllLinks;
        Cups.Show(data, managerLevel);
        ChatBar.Active = hasChat;

        // while the club's match is being played, the Enter key opens that match
        bool canWatchMatch = NextMatch.Watch.Active;
        FiveOver.PlayButton.IsDefault = !canWatchMatch;
        DistributeSpace(hasCups: Cups.Active, hasChat);
    }

    /// <summary>
    /// Makes everything fit on the page. Cups need space that the five-over panel gives up. If there are neither cups
    /// nor a chat, the links are taller.
    /// </summary>
    void DistributeSpace(bool hasCups, bool hasChat)
    {
        FiveOver.IsLow = hasCups;
        bool isSpaceLeft = !hasCups && !hasChat;
        foreach (var link in links.Children)
            link.Height = isSpaceLeft ? HomeTile.TileHeight + Gap + ChatBar.BarHeight : HomeTile.TileHeight;
    }

    /// <summary>Shows only the tile for the feature that the server recommends.</summary>
    void ShowUpgrade(string recommendedType)
    {
        bool isKnown = recommendedType == NoUpgrade || Upgrades.ContainsKey(recommendedType);
        string shownType = isKnown ? recommendedType : OtherUpgrade;
        foreach (var (type, tile) in Upgrades)
            tile.Active = type == shownType;
    }
}
