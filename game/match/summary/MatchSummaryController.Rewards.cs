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
        await showRewards(before);
        view.ShowWaysOn(collected: true);
    }

    /// <summary>Opens the kit of a won league match.</summary>
    async Task getChestRewards()
    {
        game.logPurchaseEventOnServer("SUMMARY_PAGE_KIT_CLICKED");
        game.logEventOnServerNewUser("MATCH_SUMMARY_PAGE_KIT_CLICKED");
        var before = game.current_user_data ?? new();
        // it may have been opened elsewhere, or too late
        var kit = await request<ChestRewardsData>(ApiHelper.redeemChestCards(match_summary_data.chest_id), refused: answer =>
        {
            game.showToast(answer.getErrorMessage());
            run(renderMatchSummeryData);
        });
        if (kit == null) return;
        game.playOneShot(Sounds.KitOpening);
        await view.Open(kit);
        await showRewards(before);
    }

    /// <summary>They fly to the header of the pages, where there is one.</summary>
    Task showRewards(CurrentUserData before) =>
        view.Collect(before, game.current_user_data!, is_f5_summary_popup ? null : game.getCurrentPageLayoutController()!.purseOf);
}
