namespace Vantrel.Game;

/// <param name="ShowLeaderboardAnimation">Whether to show how the manager has climbed the leaderboard after a
/// win.</param>
[Page("F5poolPage", "5-over pool", Icon.Pool, Tab = Tab.Tournament)]
[InMenu(MenuSection.Compete, 4, "F5_POOL_CLICKED")]
public sealed record ToFiveOverPool(bool ShowLeaderboardAnimation = false) : Route;

/// <summary>Shows the manager's standing in the five-over pool, and finds opponents for them.</summary>
public sealed class FiveOverPoolController : BaseController<PoolView, ToFiveOverPool>
{
    const string Wins = "wins";

    /// <summary>
    /// The number of entries listed above the manager's own, when the leaderboard shows the ranks around them.
    /// </summary>
    const int RanksAbove = 3;

    FiveOverPoolPage page = new();
    bool hasShownClimb;

    /// <summary>Leaves out the manager's climb after the last match, so that the climb isn't shown again.</summary>
    public override Route ReturnRoute => new ToFiveOverPool();

    protected override void OnStart()
    {
        Wire(View.Card.FindButton, () => Run(Search), "F5_FIND_MATCH_CLICKED", onlyNew: true);
        View.Card.ResumeButton.Pressed = () => Run(ResumeMatch);
        View.Card.FaqButton.Pressed = () => Show(new PoolGuideView(Game.Manager.IsNewcomer));
        View.Card.EveryBall.IsOn = Game.Matches.DecidesEveryBall;
        View.Card.EveryBall.Changed += on =>
        {
            Game.Matches.DecidesEveryBall = on;
            Refresh();
        };
        View.Card.RankButton.Pressed = () => View.Tabs.Select(1);
        View.Card.CountdownCompleted = View.Mission.CountdownCompleted = View.Reward.CountdownCompleted = Refresh;
        View.Card.VideoButton.Pressed = () => Run(WatchClip);
        Wire(View.Tour, new ToWorldTour());
        View.Mission.CollectButton.Pressed = () => Run(OpenDailyQuest);
        Subscribe(Rooms.SquadOf(Game.Manager.UserId), Refresh);
    }

    void Refresh() => Load(View, ApiHelper.GetFiveOverPoolPage(Game.Matches.DecidesEveryBall), data =>
        {
            Game.Events.LogForNewManager("F5_POOL_VISITED");
            page = data;
            View.Show(data, Game.Manager);
            View.Card.Score =
                Game.Matches.FindSavedMatch() is { } saved && saved.MatchId == data.Match.Id ? saved.ScoreText : "";
            Load(View.Tabs[1], ApiHelper.GetFiveOverPoolLeaderboard(false), ShowLeaderboard);
            Load(View.Tabs[2], ApiHelper.GetFiveOverPoolMatches(Game.Manager.ClubId), matches =>
                View.ShowMatches(matches.EndedMatches, Game.Manager.ClubId, match =>
                    Game.Go(new ToMatchSummary(match.Id))
                )
            );
            if (Args.ShowLeaderboardAnimation && !hasShownClimb)
                Run(ShowClimb);
        });

    protected override void OnResumed() => Refresh();

    public override bool BeginMatch()
    {
        if (!View.Part.HasContents)
            return true;
        View.Tabs.Select(0);
        if (View.Card.FindButton.Active)
            View.Card.FindButton.Press();
        else if (View.Card.ResumeButton.Active)
            View.Card.ResumeButton.Press();
        else
            Game.Dialogs.ShowToast("Your players aren't back yet.");
        return true;
    }

    async Task Search()
    {
        if (Game.Matches.FindSavedMatch() != null)
        {
            await Game.Matches.OfferToResume();
            return;
        }
        await Game.OpenPopup(new ToPoolSearch(page.OwnTeamBattingStars, page.OwnTeamBowlingStars)).UntilClosed();
        Refresh();
    }

    async Task OpenDailyQuest()
    {
        await Game.OpenPopup(new ToDailyGoals()).UntilClosed();
        Refresh();
    }

    /// <summary>Resumes an unfinished match.</summary>
    async Task ResumeMatch()
    {
        if (await Request(ApiHelper.RejoinMatch(page.Match.Id), refused: Refuse) != null)
            Game.Matches.OpenMatch(page.Match.Id, View);

        void Refuse(ApiResponse answer)
        {
            bool isLost = answer.Status == ResponseStatus.MatchForfeited;
            Game.Dialogs.ShowToast(isLost ? "The match has been forfeited" : answer.GetErrorMessage());
            if (isLost)
                Refresh();
        }
    }

    /// <summary>
    /// Shows the sponsor's clip. If the manager watches it to the end, the players needn't rest any longer.
    /// </summary>
    async Task WatchClip()
    {
        var clip = Show(new SponsorClip());
        await clip.UntilClosed();
        if (!clip.IsOver || await Request(ApiHelper.EndPoolRest()) == null)
            return;
        Game.Dialogs.ShowToast("Great! Our players have returned");
        Refresh();
    }

    void ShowLeaderboard(LeaderboardData data)
    {
        View.BoardTitle.Text = data.LeaderboardTitle;
        View.Leaderboard.Show(
            [.. data.Leaders.Select(Ranked)],
            Wins,
            data.UserRank,
            [.. data.Neighbours.Select(Ranked)],
            nearbyRank: Math.Max(1, data.UserRank - RanksAbove)
        );
    }

    async Task ShowClimb()
    {
        hasShownClimb = true;
        if (await Request(ApiHelper.GetFiveOverPoolLeaderboard(true), quiet: true) is not { } data)
            return;
        int rank = data.UserRank;
        int before = data.PreviousUserRank;
        // for a manager near the top, the server may not send a separate list of the managers around them: take those
        // from the leaders
        IEnumerable<LeaderboardEntry> near =
            data.Neighbours.Count > 0 ? data.Neighbours : data.Leaders.Skip(rank - 1 - RanksAbove);
        if (rank < before && SplitOwnEntry(near, rank) is (var around, { } own))
            Show(
                new PoolClimbView(
                    data.LeaderboardTitle,
                    own,
                    before,
                    rank,
                    around,
                    SplitOwnEntry(data.PreviousNeighbours, before).Others
                )
            );
    }

    /// <summary>Separates the manager's own entry from those around it: up to three above, and three below.</summary>
    (List<RankingEntry> Others, RankingEntry? Own) SplitOwnEntry(IEnumerable<LeaderboardEntry> near, int rank)
    {
        var ranked = near.Select(one => Ranked(one) with { Value = Quantity.Of(one.Wins, "win") }).ToList();
        int at = Math.Min(rank - 1, RanksAbove);
        var own = ranked.ElementAtOrDefault(at);
        if (own != null)
            ranked.RemoveAt(at);
        return (ranked, own);
    }

    RankingEntry Ranked(LeaderboardEntry row) =>
        new(row.User.UserName, row.User.TeamName, row.User.ProfilePictureUrl, $"{row.Wins}", () =>
            Game.Go(new ToTeam(row.User.TeamId, "f5_pool_leaderboard"))
        )
        {
            SecondaryValue = (Quantity.Of(row.Points, "point"), Palette.Gold),
            Color = ManagerColor.Of(row.User),
        };
}
