namespace Vantrel.Game;

/// <summary>The rewards of a match: the server pays them, and only then they are seen to arrive.</summary>
public sealed partial class MatchSummaryController
{
    bool has_recieved_rewards_for_match;

    async Task collectF5MatchRewards()
    {
        if (match_summary_data.is_captain_mode_f5_pool_match && count_of_completed_f5_pool_matches <= 2)
            game.logEventOnServerNewUser($"{count_of_completed_f5_pool_matches + 1}_REWARDS_COLLECTED");
        var before = game.current_user_data ?? new();
        if (await request<CollectRewardsResponse>(ApiHelper.f5CollectRewards(match_summary_data.match.id, 1)) == null)
        {
            // the server pays what was left behind when the manager comes to the ladder again
            (view.CollectButton.Text, view.CollectButton.Icon, view.HomeButton.Active) = ("Try again", Icon.Refresh, true);
            return;
        }
        has_recieved_rewards_for_match = true;
        view.CollectButton.Enabled = false;
        await view.Collect(before, game.current_user_data!, is_f5_summary_popup ? null : game.getCurrentPageLayoutController()!.purseOf);
        view.ShowWaysOn(collected: true);
    }
}
