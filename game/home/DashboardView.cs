/*
 * Lays out home as one scrolling column and fills it from a document. The constructor builds the
 * whole tree once; Show then passes the document to each panel and switches tiles on or off by the
 * document and the manager's level. The view holds no handlers of its own: the controller sets
 * them on the public parts, and finds the upgrade tiles by their keys.
 */
namespace Vantrel.Game;

/// <summary>Home: what comes next, what to play now, what there is to earn, how the club stands, and ways to go on from there.</summary>
public sealed class DashboardView : LoadedView
{
    /// <summary>All of it is seen at once, so it stands close.</summary>
    const float Gap = 12;

    public readonly MatchInfo MatchInfo = new();
    public readonly DailyGoals DailyGoals = new();
    public readonly MyTasks MyTasks = new();
    public readonly LeaguePlace LeaguePlace = new();
    public readonly TeamHq TeamHq = new();

    public readonly HomeTile
        Auction = new("Auction", Icon.Gavel, Palette.Violet),
        Social = new("Friends", Icon.AccountGroup, Palette.Blue),
        Leaderboard = new("Rankings", Icon.Podium, Palette.GoldDeep);

    public readonly HomeTile
        AllianceCup = new("Alliance cup", Icon.ShieldAccount, Palette.Violet),
        WorldCup = new("World cup", Icon.Earth, Palette.Green),
        IndependanceCup = new("Corporate cup", Icon.Trophy, Palette.GoldDeep),
        ChallengerCupLiveOps = new("Champions cup", Icon.Trophy, Palette.GoldDeep);

    readonly Node home, cups;

    public DashboardView()
    {
        var places = new Row { Height = 158, Gap = Gap, Cross = Cross.Stretch, Children = [LeaguePlace, TeamHq] };
        // Upgrades has its value by now, because property initializers run before the
        // constructor's body. All its tiles are in the row, and Show leaves at most one of them
        // active.
        var ways = new Row { Gap = Space.Small, Children = [.. Upgrades.Values, Auction, Social, Leaderboard] };
        cups = new Row { Gap = Space.Small, Children = [AllianceCup, WorldCup, IndependanceCup, ChallengerCupLiveOps] };
        home = new Scroll
        {
            Child = new Column
            {
                Gap = Gap,
                Padding = new Inset(Space.Edge, Gap),
                Children = [MatchInfo, DailyGoals, MyTasks, places, ways, cups],
            },
        };
    }

    /// <summary>What makes the team better, by the server's names. One at a time is recommended.</summary>
    public IReadOnlyDictionary<string, HomeTile> Upgrades { get; } = new Dictionary<string, HomeTile>
    {
        ["GYM"] = new("Gym", Icon.Dumbbell, Palette.Orange),
        ["TRAINING"] = new("Training", Icon.Whistle, Palette.Orange),
        ["PCC"] = new("Coach", Icon.AccountTie, Palette.Orange),
        ["EA"] = new("Academy", Icon.School, Palette.Orange),
        [""] = new("Squad", Icon.TshirtCrew, Palette.Orange),
    };

    /// <summary>
    /// Hands over the tree from the constructor, the same one each time, so the parts that Show
    /// fills are the ones on the screen.
    /// </summary>
    protected override Node BuildContents() => home;

    /// <param name="fills">Whether the circles fill up before the manager's eyes.</param>
    public void Show(DashboardData data, int manager_level, bool fills = false)
    {
        ShowContents();
        MatchInfo.Show(data);
        DailyGoals.Show(data);
        MyTasks.Show(data);
        LeaguePlace.Show(data);
        // The controller asks for the filling only at the first rendering in a run of the game, so
        // later documents don't repeat it.
        TeamHq.Show(data, fills);

        string upgrade = data.player_upgrade_button_data.type;
        // A known type activates its own tile: "GYM" leaves only Gym. "NONE" is passed through and
        // matches no key, so no tile shows. Any other name becomes the empty key and activates
        // Squad.
        foreach (var (type, tile) in Upgrades) tile.Active = type == (Upgrades.ContainsKey(upgrade) || upgrade == "NONE" ? upgrade : "");
        Leaderboard.Active = manager_level >= 6;
        // Both conditions must hold, and the level must be at least 9, while the rankings above
        // open at 6.
        AllianceCup.Active = data.show_alliance_cup_icon && manager_level > 8;
        WorldCup.Active = data.show_new_world_cup;
        IndependanceCup.Show(data.show_corporate_cup_icon, data.corporate_cup_icon_url, data.corporate_cup_icon_identifier);
        var cup = data.challenger_cup_live_ops;
        ChallengerCupLiveOps.Show(cup.show_icon, cup.icon_url, cup.icon_identifier);
        // Reads the state of the cup tiles, so it must stay after the lines that settle them.
        // Without a cup the whole row goes.
        cups.Active = cups.Children.Any(tile => tile.Active);
    }
}
