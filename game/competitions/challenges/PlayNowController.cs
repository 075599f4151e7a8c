namespace Vantrel.Game;

[Page("PlayNowOpponentSelectionPage", "T20 pool", Icon.SwordCross, Feature = Feature.T20Pool)]
[InMenu(MenuSection.Compete, 1, "PLAYNOW_1v1_CLICKED")]
public sealed record ToPlayNowPool(string Referral = "play_now") : Route;

/// <summary>
/// Lists managers who would like to play now. The manager can join the list, search for opponents, and challenge them.
/// </summary>
public sealed class PlayNowController : BaseController<PlayNowView, ToPlayNowPool>
{
    /// <summary>
    /// The number of entries listed above the manager's own, when the leaderboard shows the ranks around them.
    /// </summary>
    const int RanksAbove = 2;

    const string BatMin = "t20_pool_filter_bat_min";
    const string BatMax = "t20_pool_filter_bat_max";
    const string BowlMin = "t20_pool_filter_bowl_min";
    const string BowlMax = "t20_pool_filter_bowl_max";
    const string Payers = "credits_required";

    PlayNowPage data = new();

    /// <summary>The last search popup. What the manager typed there is filled in when the popup opens again.</summary>
    PlayNowSearchView search = new();

    /// <summary>
    /// Whether the list shows search results. If so, it isn't updated when somebody joins or leaves the pool.
    /// </summary>
    bool hasSearched;

    protected override void OnStart()
    {
        View.Tabs.Changed += LoadTab;
        View.OwnStatus.Joined.Changed += joined => Run(() => Join(joined));
        View.OwnStatus.EditButton.Pressed = EditMessage;
        View.FilterButton.Pressed = ShowFilter;
        View.SearchButton.Pressed = ShowSearch;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Challenges));
        Subscribe(Rooms.OfPlayNow(), Refresh);
    }

    /// <summary>
    /// Refreshes both lists: the manager may have blocked somebody or won a challenge on another page.
    /// </summary>
    protected override void OnResumed()
    {
        Refresh();
        LoadTab(View.Tabs.SelectedIndex);
    }

    void Refresh() => Load(View, PoolRequest(isWhole: true), page =>
        {
            data = page;
            ShowOwn();
            if (!hasSearched)
                Show(page.Managers, keepPlace: true);
        });

    int Saved(string key, int defaultValue) =>
        Game.Preferences.GetInt(key, -1) is var value && value == -1 ? defaultValue : value;

    /// <summary>
    /// Returns the request for the managers in the pool, with the filter that the manager last set, if any.
    /// </summary>
    ApiRequest<PlayNowPage> PoolRequest(bool isWhole) =>
        new[] { BatMin, BatMax, BowlMin, BowlMax }.All(key => Saved(key, -1) == -1)
            ? ApiHelper.GetPlayNowPool()
            : ApiHelper.GetPlayNowPoolWithFilters(
                Saved(Payers, 0),
                Saved(BatMin, PlayNowPage.MinStars),
                Saved(BatMax, PlayNowPage.MaxStars),
                Saved(BowlMin, PlayNowPage.MinStars),
                Saved(BowlMax, PlayNowPage.MaxStars),
                isWhole ? 1 : 0
            );

    /// <summary>Whether the filter excludes anybody.</summary>
    bool IsFiltering =>
        Saved(Payers, 0) != 0
        || new[] { BatMin, BowlMin }.Any(key => Saved(key, PlayNowPage.MinStars) != PlayNowPage.MinStars)
        || new[] { BatMax, BowlMax }.Any(key => Saved(key, PlayNowPage.MaxStars) != PlayNowPage.MaxStars);

    void ShowOwn() =>
        View.OwnStatus.Show(Game.Home.Data?.Team.User.ProfilePictureUrl ?? "", data.IsActiveInPool, data.PoolMessage);

    void Show(List<PlayNowManager> managers, bool keepPlace = false)
    {
        View.FilterButton.Text = IsFiltering && !hasSearched ? "Filter: on" : "Filter";
        View.Show(
            managers,
            (card, manager) =>
            {
                var user = manager.User;
                card.Club.Pressed = () => Game.Go(new ToTeam(user.TeamId, "play_now_opponent"));
                card.Challenge.Pressed = () =>
                    Game.Go(
                        new ToChallenge(
                            user.TeamId,
                            "Challenge",
                            Args.Referral == "play_now" ? "challenge_from_play_now_challenge" : Args.Referral
                        )
                    );
            },
            keepPlace
        );
    }

    async Task Join(bool joined)
    {
        if (joined == data.IsActiveInPool)
            return;
        if (await Request(ApiHelper.TogglePlayNowStatus()) is { } answer)
        {
            data.IsActiveInPool = joined;
            Game.Dialogs.ShowToast(answer);
        }
        ShowOwn();
        if (joined && data.IsActiveInPool)
            EditMessage();
    }

    void EditMessage()
    {
        var popup = Show(new PlayNowMessageView(data.PoolMessage));
        popup.SaveButton.Pressed = () =>
            Run(async () =>
            {
                if (await Request(ApiHelper.UpdatePlayNowMessage(popup.Message.Text)) is not { } answer)
                    return;
                data.PoolMessage = popup.Message.Text;
                ShowOwn();
                popup.ClosePopup();
                Game.Dialogs.ShowToast(answer);
            });
    }

    void ShowFilter()
    {
        var popup = Show(new PlayNowFilterView());
        popup.Batting.Show(Saved(BatMin, PlayNowPage.MinStars), Saved(BatMax, PlayNowPage.MaxStars));
        popup.Bowling.Show(Saved(BowlMin, PlayNowPage.MinStars), Saved(BowlMax, PlayNowPage.MaxStars));
        popup.Payers.IsOn = Saved(Payers, 0) == 1;
        popup.ApplyButton.Pressed = () =>
            Run(async () =>
            {
                Save(BatMin, popup.Batting.Slider.Low);
                Save(BatMax, popup.Batting.Slider.High);
                Save(BowlMin, popup.Bowling.Slider.Low);
                Save(BowlMax, popup.Bowling.Slider.High);
                Save(Payers, popup.Payers.IsOn ? 1 : 0);
                if (await Request(PoolRequest(isWhole: false)) is not { } page)
                    return;
                hasSearched = false;
                Show(page.Managers);
                popup.ClosePopup();
                if (page.Managers.Count > 0)
                    Game.Dialogs.ShowToast("Filters applied");
            });

        void Save(string key, float value) => Game.Preferences.SetInt(key, (int)value);
    }

    void ShowSearch()
    {
        var popup = search = Show(new PlayNowSearchView(search.Club.Text, search.Region.Text));
        popup.FindButton.Pressed = () =>
            Run(async () =>
            {
                // an empty search shows the managers in the pool again
                bool searches = (popup.Club.Text + popup.Region.Text).Trim() != "";
                var found = searches
                    ? (await Request(ApiHelper.GetOpponentSearchResults(popup.Club.Text, popup.Region.Text)))?.Results
                    : (await Request(PoolRequest(isWhole: false)))?.Managers;
                if (found == null)
                    return;
                hasSearched = searches;
                Show(found);
                popup.ClosePopup();
            });
    }

    void LoadTab(int tab)
    {
        if (tab == PlayNowView.Today)
            LoadRanking(View.BestToday, tab, weekly: 0);
        else if (tab == PlayNowView.Week)
            LoadRanking(View.BestOfWeek, tab, weekly: 1);
    }

    void LoadRanking(RankingPanel panel, int tab, int weekly) =>
        Load(View.Tabs[tab], ApiHelper.GetPlayNowLeaderboard(weekly), board =>
            panel.Show(
                [.. board.Leaders.Select(Ranked)],
                "wins",
                board.UserRank,
                [.. board.Neighbours.Select(Ranked)],
                board.UserRank - RanksAbove
            )
        );

    RankingEntry Ranked(LeaderboardEntry row) =>
        new(row.User.UserName, row.User.TeamName, row.User.ProfilePictureUrl, $"{row.Wins}", () =>
            Game.Go(new ToTeam(row.User.TeamId, "play_now_opponent_leader_board"))
        )
        {
            Color = ManagerColor.Of(row.User),
        };
}
