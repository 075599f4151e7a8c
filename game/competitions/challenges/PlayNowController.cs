namespace Vantrel.Game;

[Page("PlayNowOpponentSelectionPage", "T20 pool", Icon.SwordCross, Feature = Feature.T20Challenge)]
[InMenu(MenuPart.Compete, 1, "PLAYNOW_1v1_CLICKED")]
public sealed record ToPlayNowPool(string Referral = "play_now") : Route;

/// <summary>Lists managers who would like to play now. The manager can join them, search for one, and challenge them.</summary>
public sealed class PlayNowController : BaseController<PlayNowView, ToPlayNowPool>
{
    /// <summary>The number of rows before the manager's own in the part of the leaderboard around them.</summary>
    const int Before = 2;

    const string BatMin = "t20_pool_filter_bat_min", BatMax = "t20_pool_filter_bat_max", BowlMin = "t20_pool_filter_bowl_min",
        BowlMax = "t20_pool_filter_bowl_max",
        Payers = "credits_required";

    PlayNowPage data = new();

    /// <summary>The last search popup, whose texts are filled in again in the next one.</summary>
    PlayNowSearch search = new();

    /// <summary>Whether search results are shown, which stay when the pool changes.</summary>
    bool hasSearched;

    protected override void Start()
    {
        View.Books.Changed += ShowBook;
        View.Own.Joined.Changed += joined => Run(() => Join(joined));
        View.Own.EditButton.Pressed = ChangeWords;
        View.FilterButton.Pressed = ShowFilter;
        View.SearchButton.Pressed = ShowSearch;
        Wire(View.HelpButton, new ToGameManualCategory(ManualPart.Challenges));
        Follow(Rooms.OfPlayNow(), Look);
    }

    /// <summary>Refreshes the page, as the manager may have blocked somebody or won a challenge in the meantime.</summary>
    protected override void ShownAgain()
    {
        Look();
        ShowBook(View.Books.Chosen);
    }

    void Look() => Load(View, Pool(isWhole: true), page =>
    {
        data = page;
        ShowOwn();
        if (!hasSearched) Show(page.PoolManagers, keepPlace: true);
    });

    int Kept(string key, int otherwise) => Game.Preferences.GetInt(key, -1) is var value && value == -1 ? otherwise : value;

    /// <summary>The request for the managers in the pool, with the filter that the manager has set last, if any.</summary>
    Address<PlayNowPage> Pool(bool isWhole) => new[] { BatMin, BatMax, BowlMin, BowlMax }.All(key => Kept(key, -1) == -1) ? ApiHelper.GetPlayNowPool()
        : ApiHelper.GetPlayNowPoolWithFilters(
            Kept(Payers, 0), Kept(BatMin, PlayNowPage.Weakest), Kept(BatMax, PlayNowPage.Strongest), Kept(BowlMin, PlayNowPage.Weakest),
            Kept(BowlMax, PlayNowPage.Strongest), isWhole ? 1 : 0);

    /// <summary>Whether the filter excludes anybody.</summary>
    bool Narrows => Kept(Payers, 0) != 0 || new[] { BatMin, BowlMin }.Any(key => Kept(key, PlayNowPage.Weakest) != PlayNowPage.Weakest)
        || new[] { BatMax, BowlMax }.Any(key => Kept(key, PlayNowPage.Strongest) != PlayNowPage.Strongest);

    void ShowOwn() => View.Own.Show(Game.Home.Data?.Team.User.ProfilePictureUrl ?? "", data.IsActiveInPool, data.PoolMessage);

    void Show(List<PoolRoomManager> managers, bool keepPlace = false)
    {
        View.FilterButton.Text = Narrows && !hasSearched ? "Filter: on" : "Filter";
        View.Show(managers, (card, manager) =>
        {
            var user = manager.User;
            card.Club.Pressed = () => Game.Go(new ToTeam(user.TeamId, "play_now_opponent"));
            card.Challenge.Pressed = () => Game.Go(new ToChallenge(
                user.TeamId, "Challenge", Args.Referral == "play_now" ? "challenge_from_play_now_challenge" : Args.Referral));
        }, keepPlace);
    }

    async Task Join(bool joined)
    {
        if (joined == data.IsActiveInPool) return;
        if (await Request(ApiHelper.ToggleUserPoolStatus()) is { } answer)
        {
            data.IsActiveInPool = joined;
            Game.Dialogs.ShowToast(answer);
        }
        ShowOwn();
        if (joined && data.IsActiveInPool) ChangeWords();
    }

    void ChangeWords()
    {
        var popup = Show(new PlayNowMessage(data.PoolMessage));
        popup.SaveButton.Pressed = () => Run(async () =>
        {
            if (await Request(ApiHelper.UpdatePoolMessage(popup.Words.Text)) is not { } answer) return;
            data.PoolMessage = popup.Words.Text;
            ShowOwn();
            popup.Leave();
            Game.Dialogs.ShowToast(answer);
        });
    }

    void ShowFilter()
    {
        var popup = Show(new PlayNowFilter());
        popup.Batting.Show(Kept(BatMin, PlayNowPage.Weakest), Kept(BatMax, PlayNowPage.Strongest));
        popup.Bowling.Show(Kept(BowlMin, PlayNowPage.Weakest), Kept(BowlMax, PlayNowPage.Strongest));
        popup.Payers.On = Kept(Payers, 0) == 1;
        popup.ApplyButton.Pressed = () => Run(async () =>
        {
            Keep(BatMin, popup.Batting.Range.Low);
            Keep(BatMax, popup.Batting.Range.High);
            Keep(BowlMin, popup.Bowling.Range.Low);
            Keep(BowlMax, popup.Bowling.Range.High);
            Keep(Payers, popup.Payers.On ? 1 : 0);
            if (await Request(Pool(isWhole: false)) is not { } page) return;
            hasSearched = false;
            Show(page.PoolManagers);
            popup.Leave();
            if (page.PoolManagers.Count > 0) Game.Dialogs.ShowToast("Filters applied");
        });

        void Keep(string key, float value) => Game.Preferences.SetInt(key, (int)value);
    }

    void ShowSearch()
    {
        var popup = search = Show(new PlayNowSearch(search.Club.Text, search.Region.Text));
        popup.FindButton.Pressed = () => Run(async () =>
        {
            // an empty search leads back to the managers who are in the pool now
            bool searches = (popup.Club.Text + popup.Region.Text).Trim() != "";
            var found = searches ? (await Request(ApiHelper.GetOpponentSearchResults(popup.Club.Text, popup.Region.Text)))?.Results
                : (await Request(Pool(isWhole: false)))?.PoolManagers;
            if (found == null) return;
            hasSearched = searches;
            Show(found);
            popup.Leave();
        });
    }

    void ShowBook(int book)
    {
        if (book == PlayNowView.Today) ShowBest(View.BestToday, book, weekly: 0);
        else if (book == PlayNowView.Week) ShowBest(View.BestOfWeek, book, weekly: 1);
    }

    void ShowBest(RankingPanel best, int book, int weekly) => Load(View.Books[book], ApiHelper.GetPoolLeaderboard(weekly), board => best.Show(
        [.. board.Leaderboard.Select(Ranked)], "wins", board.CurrentUserRank, [.. board.MembersClose.Select(Ranked)], board.CurrentUserRank - Before));

    RankedOne Ranked(GreenLeaderboard one) => new(
        one.User.UserName, one.User.TeamName, one.User.ProfilePictureUrl, $"{one.Rating}",
        () => Game.Go(new ToTeam(one.User.TeamId, "play_now_opponent_leader_board")))
    {
        Color = ManagerColor.Of(one.User),
    };
}
