namespace Vantrel.Game;

[Page("F5LadderBooksPopup", "The ladder", Icon.Podium, Placement = PagePlacement.Popup)]
public sealed record ToFiveOverLadderDetails(
    FiveOverLadderTab Book,
    int RankingPoints,
    LadderLeaderboardData? Leaderboard = null
) : Route;

/// <summary>
/// Shows the ladder's leaderboard, rewards and played matches. Each tab is loaded when it is first opened.
/// </summary>
public sealed class FiveOverLadderDetailsController : BaseController<FiveOverLadderDetailsView, ToFiveOverLadderDetails>
{
    const double CloseDelay = 2;

    /// <summary>
    /// Drops the leaderboard that was shown after the last match, so that the manager's climb isn't animated again on
    /// return.
    /// </summary>
    public override Route ReturnRoute => Args with { Leaderboard = null };

    protected override void OnStart()
    {
        View.CloseButton.Pressed = Close;
        View.Tabs.Changed += tab => LogTabVisit((FiveOverLadderTab)tab);
        View.Tabs.SelectedIndex = (int)Args.Book;
        LogTabVisit(Args.Book);
        if (Args.Leaderboard is { } board)
            ShowLeaderboard(board);
        else
            Load(View.Tabs[0], ApiHelper.GetLadderLeaderboard(-1), ShowLeaderboard);
        Load(View.Tabs[1], ApiHelper.GetLadderRewards(), ShowRewards);
        Load(View.Tabs[2], ApiHelper.GetLadderMatches(), ShowMatches);
    }

    void LogTabVisit(FiveOverLadderTab tab)
    {
        if (Args.Leaderboard == null && !View.Tabs[(int)tab].HasContents)
            Game.Events.LogForNewManager($"LF5_{tab}_CLICKED".ToUpperInvariant());
    }

    /// <summary>
    /// Shows the leaderboard. After a match, the manager's team moves to its new place, and then the popup closes.
    /// </summary>
    void ShowLeaderboard(LadderLeaderboardData board)
    {
        int managerId = Game.Manager.UserId;
        int own = board.LeaderboardTeams.FindIndex(team => team.User.Id == managerId);
        View.Group.Text = board.LeaderboardTeams is [var first, ..]
            ? $"{LadderTierStyle.GroupName(first.TierGroup)} group"
            : "";
        View.Leaderboard.Show(board.LeaderboardTeams, (row, team, i) =>
            row.Show(team, board.FirstListedRank + i, i == own)
        );
        if (own < 0)
            return;
        Run(async () =>
        {
            if (View.ScrollToTeam(own, Args.Leaderboard?.PlacesClimbed ?? 0) is not { } climb)
                return;
            await climb;
            await Seconds(CloseDelay);
            // if the manager has opened another tab in the meantime, leave the popup open
            if (View.Tabs.SelectedIndex == (int)FiveOverLadderTab.Leaderboard)
                Close();
        });
    }

    void ShowRewards(LadderTiersData rewards)
    {
        int rating = Args.RankingPoints;
        int own = rewards.Tiers.FindIndex(Has);
        View.Rating.Text = $"Rating: {Format.Number(rating)}";
        View.Groups.Show(
            rewards.UserTierGroup,
            rewards.Group1MinPoints,
            rewards.Group2MinPoints,
            rewards.Group3MinPoints,
            rewards.Group4MinPoints,
            rewards.Group5MinPoints,
            rewards.Group6MinPoints
        );
        View.Rewards.Show(rewards.Tiers, (row, tier, i) => row.Show(tier, i == own));
        View.ScrollToTier(own);

        bool Has(LadderTierRewards tier) =>
            rating >= tier.MinimumRankingPoints
            && (rating <= tier.MaximumRankingPoints || tier.MaximumRankingPoints == 0);
    }

    void ShowMatches(LadderMatchesData matches)
    {
        int teamId = Game.Manager.ClubId;
        View.RatingChart.Show(matches.PreviousMatches.Select(match => match.LadderRatingChange));
        View.Matches.Show(matches.PreviousMatches, (row, match) =>
        {
            row.Show(match, teamId);
            Wire(row, new ToMatchSummary(match.Id));
        });
    }
}
