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
            Load(
                GetTab(FiveOverLadderTab.Leaderboard),
                ApiHelper.GetLadderLeaderboard(ToFiveOverLadder.NoMatch),
                ShowLeaderboard
            );
        Load(GetTab(FiveOverLadderTab.Rewards), ApiHelper.GetLadderRewards(), ShowRewards);
        Load(GetTab(FiveOverLadderTab.Matches), ApiHelper.GetLadderMatches(), ShowMatches);
    }

    LoadedPart GetTab(FiveOverLadderTab tab) => View.Tabs[(int)tab];

    void LogTabVisit(FiveOverLadderTab tab)
    {
        if (Args.Leaderboard == null && !GetTab(tab).HasContents)
            Game.Events.LogForNewManager($"LF5_{tab}_CLICKED".ToUpperInvariant());
    }

    void ShowLeaderboard(LadderLeaderboardData board)
    {
        var teams = board.LeaderboardTeams;
        int ownIndex = teams.FindIndex(team => team.User.Id == Game.Manager.UserId);
        View.Group.Text = teams.Count > 0 ? $"{LadderTierStyle.GetGroupName(teams[0].TierGroup)} group" : "";
        View.Leaderboard.Show(teams, (row, team, i) => row.Show(team, board.FirstListedRank + i, i == ownIndex));
        if (ownIndex >= 0)
            Run(() => ShowOwnPlace(ownIndex));
    }

    /// <summary>
    /// Scrolls to the manager's team. After a match, the team moves to its new place, and then the popup closes.
    /// </summary>
    async Task ShowOwnPlace(int ownIndex)
    {
        int placesClimbed = Args.Leaderboard?.PlacesClimbed ?? 0;
        if (View.ScrollToTeam(ownIndex, placesClimbed) is not { } climb)
            return;
        await climb;
        await Seconds(CloseDelay);
        // if the manager has opened another tab in the meantime, leave the popup open
        if (View.Tabs.SelectedIndex == (int)FiveOverLadderTab.Leaderboard)
            Close();
    }

    void ShowRewards(LadderTiersData rewards)
    {
        int rating = Args.RankingPoints;
        int ownIndex = rewards.Tiers.FindIndex(IsOwnTier);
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
        View.Rewards.Show(rewards.Tiers, (row, tier, i) => row.Show(tier, i == ownIndex));
        View.ScrollToTier(ownIndex);

        bool IsOwnTier(LadderTierRewards tier)
        {
            bool isHighestTier = tier.MaximumRankingPoints == 0;
            return rating >= tier.MinimumRankingPoints && (isHighestTier || rating <= tier.MaximumRankingPoints);
        }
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
