using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <summary>
/// Opens the page about the manager's reputation. If either parameter is true, the page scrolls to the ways to earn
/// points.
/// </summary>
[Page("MRPPage", "Reputation", Icon.Star)]
public sealed record ToReputation(
    [property: JsonPropertyName("show_earn_mrp")] bool ShowsWaysToEarn = false,
    [property: JsonPropertyName("mrp_tool_tip_Goto_earn_mrp")] bool ScrollsToWaysToEarn = false
) : Route;

public sealed class ReputationController : BaseController<ReputationView, ToReputation>
{
    /// <summary>The entries of the log that have been loaded, latest first.</summary>
    readonly List<PointsLogEntry> log = [];

    protected override void OnStart()
    {
        Wire(View.ManualButton, new ToGameManualCategory(ManualTopic.Reputation), "MRP_EARN_MRP_CLICKED");
        View.ManagerChosen += manager => Game.Go(new ToTeam(manager.TeamId, "mrp_page"));
        View.Level.Pressed = () => Run(ShowLevels);
        View.MoreButton.Pressed = () => Run(LoadMore);
        AutoRefresh(LoadOwnLevel);
        Load(View.Tabs[ReputationView.ManagersTab], ApiHelper.GetReputationLeaderboard(), data =>
            View.ShowManagers(data, Game.Manager.ClubId)
        );
        View.Part.ShowContents();
    }

    void LoadOwnLevel() =>
        Load(View.Tabs[ReputationView.OwnLevelTab], ApiHelper.GetReputationPage(), Render, complete: _ =>
            ShowAchievements()
        );

    void Render(ReputationPage page)
    {
        bool isFirstTime = log.Count == 0;
        AddEarlierEntries(page);
        log.Clear();
        log.AddRange(page.Log.Entries);
        View.Show(page);
        if (!isFirstTime)
            return;
        // if the manager came for a certain part of the page, don't distract them with the introduction
        if (Args.ShowsWaysToEarn || Args.ScrollsToWaysToEarn)
            View.ShowEarning();
        else
            Teach(ReputationLessons.Reputation, View);
    }

    /// <summary>
    /// Adds the earlier entries that the manager has loaded to a new page, which only has the latest ones.
    /// </summary>
    void AddEarlierEntries(ReputationPage page)
    {
        var latestIds = page.Log.Entries.Select(entry => entry.Id);
        var earlierEntries = log.ExceptBy(latestIds, entry => entry.Id).ToList();
        if (earlierEntries.Count == 0)
            return;
        page.HasMoreEntries = View.MoreButton.Active;
        page.Log.Entries.AddRange(earlierEntries);
    }

    async Task ShowAchievements()
    {
        if (await Request(ApiHelper.GetActiveAchievements(), quiet: true) is not { } page)
            return;
        View.ShowAchievements(page.ActiveAchievements);
        foreach (var row in View.Achievements.Rows)
            Wire(row, new ToAchievements());
    }

    async Task LoadMore()
    {
        if (await Request(ApiHelper.GetMoreReputationLogs(log.Count, skipsPage: 1)) is not { } page)
            return;
        var knownIds = log.Select(entry => entry.Id);
        log.AddRange(page.Log.Entries.ExceptBy(knownIds, entry => entry.Id));
        View.ShowLog(log, page.HasMoreEntries);
    }

    async Task ShowLevels()
    {
        if (await Request(ApiHelper.GetManagerLevels()) is { } data)
            Show(new LevelsPopup(data.ManagerLevels, Game.Manager.ManagerLevel));
    }
}
