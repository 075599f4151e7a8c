/*
 * Shows the summary of a given match and plays the collecting of its rewards. OnStart fills the
 * view first and then attaches the buttons; Collect adds the rewards to a fixed starting balance,
 * so nothing is stored between two payments.
 */
namespace Vantrel.Game;

/// <summary>The end of an invented match, with rewards that come from nowhere.</summary>
public sealed class SummaryScreen(MatchSummeryData data) : KeyScreen
{
    static readonly CurrentUserData before = new() { current_balance = 2_450_000, reputation_points = 1_840, credits = 320 };

    readonly MatchSummaryView summary = new();

    protected override Node Build() => summary;

    protected override void OnStart()
    {
        base.OnStart();
        summary.Show(data, SampleSummary.OwnTeam);
        // A reward of 0 counts as collected: Won, with 18,500, starts with its reward still to be
        // fetched, the other samples don't.
        summary.ShowWaysOn(collected: data.f5_match_rewards_finance == 0);
        summary.HomeButton.Pressed = () => Open("dashboard");
        summary.PlayMoreButton.Pressed = () => Open("ladder");
        summary.CollectButton.Pressed = () => Run(async () =>
        {
            // Disabled before the first await, so a second press can't pay twice. For Won, the
            // money then rises by 68,500.
            summary.CollectButton.Enabled = false;
            await Collect(data.f5_match_rewards_finance + data.f5_match_objective_rewards_finance, data.f5_match_rewards_mrp, data.credits_won);
            summary.ShowWaysOn(collected: true);
        });
        if (summary.KitButton is { } kit) kit.Pressed = () => Run(async () =>
        {
            // Collect below repeats these amounts, so change both.
            await summary.Open(new() { finance = 35_000, credits = 1 });
            await Collect(35_000, 0, 1);
        });
    }

    Task Collect(int money, int reputation, int glintcoins) => summary.Collect(before, new()
    {
        current_balance = before.current_balance + money, reputation_points = before.reputation_points + reputation, credits = before.credits + glintcoins,
    });
}
