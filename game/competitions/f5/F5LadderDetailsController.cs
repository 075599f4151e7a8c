/*
 * Drives a popup with three tabs from a route that holds the tab to open, the manager's ranking
 * points and, after a match, a leaderboard. OnStart gives each tab its request and the method that
 * shows the answer; a leaderboard from the route is shown at once and needs no request. That same
 * board also tells how far the manager has climbed, which starts the move of his row and lets the
 * popup close by itself.
 */
namespace Vantrel.Game;

[Page("F5LadderBooksPopup", "The ladder", Icon.Podium, Placement = PagePlacement.Popup)]
public sealed record ToF5LadderDetails(F5LadderTab Book, int RankingPoints, F5LadderLeaderboardData? Leaderboard = null) : Route;

/// <summary>Shows the ladder's leaderboard, rewards and played matches. Each tab is loaded when it is first opened.</summary>
public sealed class F5LadderDetailsController : BaseController<F5LadderDetailsView, ToF5LadderDetails>
{
    const double CloseDelay = 2;

    /// <summary>Omits the leaderboard after the last match, so that the manager's climb isn't shown again.</summary>
    public override Route ReturnRoute => Args with { Leaderboard = null };

    protected override void OnStart()
    {
        View.CloseButton.Pressed = Close;
        View.Tabs.Changed += tab => LogTabVisit((F5LadderTab)tab);
        View.Tabs.SelectedIndex = (int)Args.Book;
        LogTabVisit(Args.Book);
        if (Args.Leaderboard is { } board) ShowLeaderboard(board);
        else Load(View.Tabs[0], ApiHelper.GetF5LadderLeaderboardData(-1), ShowLeaderboard);
        Load(View.Tabs[1], ApiHelper.GetLadderTierRewardsData(), ShowRewards);
        Load(View.Tabs[2], ApiHelper.GetCompletedLadderMatchesList(), ShowMatches);
    }

    /// <summary>
    /// A visit is logged while the tab has no contents yet, so coming back to a filled tab isn't
    /// counted, nor is the popup that follows a match. The leaderboard gives
    /// "LF5_LEADERBOARD_CLICKED".
    /// </summary>
    void LogTabVisit(F5LadderTab tab)
    {
        if (Args.Leaderboard == null && !View.Tabs[(int)tab].HasContents) Game.Events.LogNewUser($"LF5_{tab}_CLICKED".ToUpperInvariant());
    }

    /// <summary>Shows the leaderboard. After a match, the manager's team moves to its new place, and then the popup closes.</summary>
    void ShowLeaderboard(F5LadderLeaderboardData board)
    {
        // An index in this list, or -1 if the manager isn't in it; then the list is neither
        // scrolled nor closed.
        int userId = Game.Manager.UserId, own = board.LeaderboardTeams.FindIndex(team => team.User.Id == userId);
        View.Group.Text = board.LeaderboardTeams is [var first, ..] ? $"{LadderTier.GroupName(first.GroupPosition)} group" : "";
        // The list may begin below the top: with a FirstPlace of 41, the team at index 3 is shown
        // at place 44.
        View.Leaderboard.Show(board.LeaderboardTeams, (row, team, i) => row.Show(team, board.FirstPlace + i, i == own));
        if (own < 0) return;
        Run(async () =>
        {
            // With no climb to wait for, the popup stays open until it is closed by hand.
            if (View.ScrollToTeam(own, Args.Leaderboard?.ChangeInRank ?? 0) is not { } climb) return;
            await climb;
            await Seconds(CloseDelay);
            // the manager may have opened another tab
            if (View.Tabs.SelectedIndex == (int)F5LadderTab.Leaderboard) Close();
        });
    }

    void ShowRewards(F5LadderRewardsData rewards)
    {
        int rating = Args.RankingPoints, own = rewards.RewardsData.FindIndex(Has);
        View.Rating.Text = $"Rating: {Format.Number(rating)}";
        View.Groups.Show(
            rewards.UserTierGroup,
            rewards.Group1RpMin, rewards.Group2RpMin, rewards.Group3RpMin, rewards.Group4RpMin, rewards.Group5RpMin, rewards.Group6RpMin);
        View.Rewards.Show(rewards.RewardsData, (row, tier, i) => row.Show(tier, i == own));
        // Follows the filling of the list, since the tier's row has to be there to be scrolled to.
        View.ScrollToTier(own);

        // Both ends belong to the tier, and a maximum of 0 means no upper end: 1999 falls in 1000
        // to 1999, while 2000 and 9000 both fall in 2000 to 0.
        bool Has(F5LadderRewards tier) => rating >= tier.MinimumRankingPoints && (rating <= tier.MaximumRankingPoints || tier.MaximumRankingPoints == 0);
    }

    void ShowMatches(F5LadderMatches matches)
    {
        // Matches are told apart by club id, whereas the leaderboard looks for the manager by user
        // id.
        int teamId = Game.Manager.ClubId;
        View.RatingChart.Show(matches.PreviousMatches.Select(match => match.LadderRankingPointsChange));
        View.Matches.Show(matches.PreviousMatches, (row, match) =>
        {
            row.Show(match, teamId);
            Wire(row, new ToMatchSummary(match.Id));
        });
    }
}
