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

    // the keys under which the filter is stored
    const string MinBattingKey = "t20_pool_filter_bat_min";
    const string MaxBattingKey = "t20_pool_filter_bat_max";
    const string MinBowlingKey = "t20_pool_filter_bowl_min";
    const string MaxBowlingKey = "t20_pool_filter_bowl_max";
    const string OnlyPayersKey = "credits_required";

    /// <summary>The value of a part of the filter that the manager has never set.</summary>
    const int NotSet = -1;

    PlayNowPage data = new();

    /// <summary>The last search popup. What the manager typed there is filled in when the popup opens again.</summary>
    PlayNowSearchView lastSearch = new();

    /// <summary>
    /// Whether the list shows search results. If so, it isn't updated when somebody joins or leaves the pool.
    /// </summary>
    bool hasSearched;

    protected override void OnStart()
    {
        View.Tabs.Changed += LoadTab;
        View.OwnStatus.Joined.Changed += joined => Run(() => JoinOrLeave(joined));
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

    void Refresh() => Load(View, CreatePoolRequest(isWhole: true), page =>
        {
            data = page;
            ShowOwnStatus();
            if (!hasSearched)
                Show(page.Managers, keepPlace: true);
        });

    int MinBatting => ReadFilter(MinBattingKey, PlayNowPage.MinStars);
    int MaxBatting => ReadFilter(MaxBattingKey, PlayNowPage.MaxStars);
    int MinBowling => ReadFilter(MinBowlingKey, PlayNowPage.MinStars);
    int MaxBowling => ReadFilter(MaxBowlingKey, PlayNowPage.MaxStars);

    /// <summary>Whether only managers with Glintcoins are shown.</summary>
    bool OnlyPayers => ReadFilter(OnlyPayersKey, 0) == 1;

    int ReadFilter(string key, int defaultValue)
    {
        int value = Game.Preferences.GetInt(key, NotSet);
        return value == NotSet ? defaultValue : value;
    }

    /// <summary>Whether the manager has ever set a filter, even if it excludes nobody.</summary>
    bool HasFilter =>
        new[] { MinBattingKey, MaxBattingKey, MinBowlingKey, MaxBowlingKey }.Any(key =>
            Game.Preferences.GetInt(key, NotSet) != NotSet
        );

    /// <summary>Whether the filter excludes anybody.</summary>
    bool IsFiltering =>
        OnlyPayers
        || (MinBatting, MaxBatting) != (PlayNowPage.MinStars, PlayNowPage.MaxStars)
        || (MinBowling, MaxBowling) != (PlayNowPage.MinStars, PlayNowPage.MaxStars);

    /// <summary>
    /// Returns the request for the managers in the pool, with the filter that the manager last set, if any.
    /// </summary>
    ApiRequest<PlayNowPage> CreatePoolRequest(bool isWhole)
    {
        if (!HasFilter)
            return ApiHelper.GetPlayNowPool();
        return ApiHelper.GetPlayNowPoolWithFilters(
            OnlyPayers ? 1 : 0,
            MinBatting,
            MaxBatting,
            MinBowling,
            MaxBowling,
            isWhole ? 1 : 0
        );
    }

    void ShowOwnStatus() =>
        View.OwnStatus.Show(Game.Home.Data?.Team.User.ProfilePictureUrl ?? "", data.IsActiveInPool, data.PoolMessage);

    void Show(List<PlayNowManager> managers, bool keepPlace = false)
    {
        View.FilterButton.Text = IsFiltering && !hasSearched ? "Filter: on" : "Filter";
        View.Show(managers, WireCard, keepPlace);
    }

    void WireCard(ManagerCard card, PlayNowManager manager)
    {
        int teamId = manager.User.TeamId;
        card.Club.Pressed = () => Game.Go(new ToTeam(teamId, "play_now_opponent"));
        card.Challenge.Pressed = () => Game.Go(new ToChallenge(teamId, "Challenge", ChallengeReferral));
    }

    string ChallengeReferral => Args.Referral == "play_now" ? "challenge_from_play_now_challenge" : Args.Referral;

    async Task JoinOrLeave(bool joins)
    {
        if (joins == data.IsActiveInPool)
            return;
        if (await Request(ApiHelper.TogglePlayNowStatus()) is { } answer)
        {
            data.IsActiveInPool = joins;
            Game.Dialogs.ShowToast(answer);
        }
        ShowOwnStatus();
        if (joins && data.IsActiveInPool)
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
                ShowOwnStatus();
                popup.ClosePopup();
                Game.Dialogs.ShowToast(answer);
            });
    }

    void ShowFilter()
    {
        var popup = Show(new PlayNowFilterView());
        popup.Batting.Show(MinBatting, MaxBatting);
        popup.Bowling.Show(MinBowling, MaxBowling);
        popup.Payers.IsOn = OnlyPayers;
        popup.ApplyButton.Pressed = () =>
        {
            SaveFilter(popup);
            Run(() => ApplyFilter(popup));
        };
    }

    void SaveFilter(PlayNowFilterView popup)
    {
        Save(MinBattingKey, popup.Batting.Slider.Low);
        Save(MaxBattingKey, popup.Batting.Slider.High);
        Save(MinBowlingKey, popup.Bowling.Slider.Low);
        Save(MaxBowlingKey, popup.Bowling.Slider.High);
        Save(OnlyPayersKey, popup.Payers.IsOn ? 1 : 0);

        void Save(string key, float value) => Game.Preferences.SetInt(key, (int)value);
    }

    /// <summary>Lists the managers whom the saved filter allows, in place of any search results.</summary>
    async Task ApplyFilter(PlayNowFilterView popup)
    {
        if (await Request(CreatePoolRequest(isWhole: false)) is not { } page)
            return;
        hasSearched = false;
        Show(page.Managers);
        popup.ClosePopup();
        if (page.Managers.Count > 0)
            Game.Dialogs.ShowToast("Filters applied");
    }

    void ShowSearch()
    {
        var popup = Show(new PlayNowSearchView(lastSearch.Club.Text, lastSearch.Region.Text));
        popup.FindButton.Pressed = () => Run(() => Search(popup));
        lastSearch = popup;
    }

    async Task Search(PlayNowSearchView popup)
    {
        string club = popup.Club.Text;
        string region = popup.Region.Text;
        // an empty search shows the managers in the pool again
        bool isEmpty = (club + region).Trim() == "";
        var managers = isEmpty
            ? (await Request(CreatePoolRequest(isWhole: false)))?.Managers
            : (await Request(ApiHelper.GetOpponentSearchResults(club, region)))?.Results;
        if (managers == null)
            return;
        hasSearched = !isEmpty;
        Show(managers);
        popup.ClosePopup();
    }

    void LoadTab(int tab)
    {
        if (tab == PlayNowView.TodayTab)
            LoadRanking(View.BestToday, tab, isWeekly: false);
        else if (tab == PlayNowView.WeekTab)
            LoadRanking(View.BestOfWeek, tab, isWeekly: true);
    }

    void LoadRanking(RankingPanel panel, int tab, bool isWeekly) =>
        Load(View.Tabs[tab], ApiHelper.GetPlayNowLeaderboard(isWeekly ? 1 : 0), board =>
            panel.Show(
                [.. board.Leaders.Select(ToRankingEntry)],
                "wins",
                board.UserRank,
                [.. board.Neighbours.Select(ToRankingEntry)],
                board.UserRank - RanksAbove
            )
        );

    RankingEntry ToRankingEntry(LeaderboardEntry entry)
    {
        var user = entry.User;
        return new(user.UserName, user.TeamName, user.ProfilePictureUrl, $"{entry.Wins}", () =>
            Game.Go(new ToTeam(user.TeamId, "play_now_opponent_leader_board"))
        )
        {
            Color = ManagerColor.Of(user),
        };
    }
}
