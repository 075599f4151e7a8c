namespace Vantrel.Game;

/// <summary>The classic player: what he is and does stands on one page, and what can be done with him in one menu.</summary>
[Classic]
public sealed class ClassicPlayerController : ProfileController<ClassicPlayerView>
{
    const int Academy = 1, Matches = 3, Prices = 4;

    MatchPerformanceData played = new();
    bool arePricesKnown;

    bool IsOnSale => Profile.ActiveTransfer.Id > 0;

    protected override void Start()
    {
        View.TrainButton.Pressed = Improve;
        View.TimeMachine.Pressed = Travel;
        View.Actions.Pressed = ShowActions;
        View.SellButton.Pressed = Sell;
        View.BidButton.Pressed = ShowAuction;
        View.RenameOffer.Pressed = Rename;
        View.Share.Pressed = Share;
        View.Bookmark.Pressed = () => Run(async () =>
        {
            await Mark();
            TellMark();
        });
        View.Season.Changed += chosen => Run(() => ShowFigures(chosen));
        View.Sections.Changed += Enter;
        View.Academy.HelpButton.Pressed = () => Show(new AcademyGuideView());
        View.History.AllFigures.Pressed = () => Game.Go(new ToPlayerFigures(Given.Id));
        View.Academy.Trees.Changed += tree => View.Academy.Show(Player, Trees, bowling: tree == 1);
        View.Academy.Tree.Changed += ShowTrait;
        View.Matches.League.Pressed = () => ShowMatches(inLeagues: true);
        View.Matches.Friendly.Pressed = () => ShowMatches(inLeagues: false);
        if (Given.OpenAcademyPage) View.Sections.Choose(Academy);
        if (Given.FromMyTask) Game.Server.Tell(ApiHelper.MarkEliteAcademyUrgentTaskClicked(Given.Id));
        Show();
    }

    /// <summary>What he did in each match, and what others like him bring, is for members.</summary>
    void Enter(int section)
    {
        if (section is Matches && !IsOpen("CORVY_PLAYER_PERFORMANCE_CLICKED", 0, "Player_performance")
            || section is Prices && !IsOpen("CORVY_MARKET_PRICE_CLICKED", 0, "player_market"))
            View.Sections.Choose(0);
        else if (section is Prices && !arePricesKnown) Run(ShowPrices);
    }

    protected override void Show(PlayerProfileData data)
    {
        View.Show(Player, (data.Team.Id > 0 ? data.Team.Name : "No club yet") + (Player.IsLoanPlayer ? ", on loan" : ""), IsOwn);
        View.TimeMachine.Active = IsOwn && data.CanUseTimeMachine;
        (View.SellButton.Active, View.BidButton.Active) = (IsOwn && !IsOnSale, IsOnSale);
        View.BidButton.Text = IsOwn ? "His auction" : "Bid";
        View.RenameOffer.Show(data.TimeLeftForPlayerRename, data.RenameCreditsCost);
        TellMark();
        (View.Season.Options, View.Season.Chosen) = ([.. data.PlayerStatisticsOptions.Select(option => option.Label)], 0);
        Run(() => ShowFigures(0));
        Run(ShowHistory);
        if (!IsOwn) View.Academy.Close("Only Owner of this Player can access this");
        else if (Game.OpensAt(Feature.EliteAcademy) is { } level) View.Academy.Close($"Elite Academy is unlocked at Level {level}");
        else Run(async () =>
        {
            if (await LoadTraits()) View.Academy.Show(Player, Trees, bowling: Player.GetClassification() == "BOWLER");
        });
    }

    async Task ShowFigures(int chosen)
    {
        if (Profile.PlayerStatisticsOptions.ElementAtOrDefault(chosen) is not { } option) return;
        if (await Request(ApiHelper.GetPlayerStatistics(Given.Id, option.ActionItemType, option.ActionId), quiet: true) is not { } figures
            || await Request(ApiHelper.GetPerformanceHistory(Given.Id, option.ActionId), quiet: true) is not { } matches) return;
        played = matches;
        var latest = new LatestMatches(played, Player);
        string role = Player.GetClassification();
        View.ShowFigures(figures.Statistics, role == "BOWLER" ? null : latest.Runs, role is "BOWLER" or "ALL_ROUNDER" ? latest.Wickets : null);
        ShowMatches(View.Matches.League.Lit);
    }

    void ShowMatches(bool inLeagues)
    {
        (View.Matches.League.Lit, View.Matches.Friendly.Lit) = (inLeagues, !inLeagues);
        View.Matches.Show(inLeagues ? played.LeaguePerformances : played.OtherPerformances, Player.TeamId, match => Game.Go(new ToMatch(match.Id)));
    }

    async Task ShowHistory()
    {
        var done = await Request(ApiHelper.GetPlayerStatistics(Given.Id, "Career", 0), quiet: true);
        var moves = await Request(ApiHelper.GetPlayerTransferHistoryData(Given.Id), quiet: true);
        var learnt = IsOwn ? await Request(ApiHelper.GetPlayerTrainingHistoryData(Given.Id), quiet: true) : new();
        if (done != null && moves != null && learnt != null)
            View.History.Show(Player, CareerPath.FiguresOf(Player, done.Statistics), moves.Transfers, learnt.Logs);
    }

    async Task ShowPrices()
    {
        if (await Request(ApiHelper.GetPlayerMarketPriceData(Given.Id)) is not { } prices) return;
        arePricesKnown = true;
        View.Prices.Show(prices);
    }

    void ShowActions()
    {
        List<(string Text, Icon Icon, SKColor Color, bool IsLocked, Action Does)> all =
            [("Compare", Icon.ScaleBalance, Palette.Cyan, false, () => Run(Compare))];
        if (IsOnSale && !IsOwn) all.Add(("Add to compare", Icon.PlaylistPlus, Palette.Cyan, false, KeepForComparing));
        if (IsOwn)
        {
            if (Profile.Players.Count > 1) all.Add(("Another player", Icon.AccountGroup, Palette.Blue, false, ChooseAnother));
            if (Profile.CanBeRenamed) all.Add(("Rename player", Icon.Rename, Palette.Blue, false, Rename));
            all.Add(("Jersey colour", Icon.Palette, Palette.Violet, !IsMember, ChooseColours));
            all.Add(("Jersey number", Icon.Numeric, Palette.Orange, !IsMember, ChooseNumber));
            if (Profile.ShowRegionChangeButton) all.Add(("New home", Icon.MapMarker, Palette.Green, false, () => Run(ChooseHome)));
            all.Add(("Fire player", Icon.ExitRun, Palette.Red, false, () => Run(Fire)));
        }
        var menu = Show(new PlayerActionsView(Player.GetDisplayName(), [.. all.Select(action => (action.Text, action.Icon, action.Color, action.IsLocked))]));
        menu.Chosen = chosen =>
        {
            menu.Leave();
            all[chosen].Does();
        };
    }

    void TellMark() => View.Bookmark.Icon = IsMarked ? Icon.Bookmark : Icon.BookmarkOutline;
}
