using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <summary>Opens the manager's reputation. Either parameter scrolls to the ways to earn points.</summary>
[Page("MRPPage", "Reputation", Icon.Star)]
public sealed record ToReputation(bool ShowEarnMrp = false, [property: JsonPropertyName("mrp_tool_tip_Goto_earn_mrp")] bool GoToEarnMrp = false) : Route;

public sealed class ReputationController : BaseController<ReputationView, ToReputation>
{
    readonly List<PointsLog> log = [];

    protected override void OnStart()
    {
        Wire(View.ManualButton, new ToGameManualCategory(ManualTopic.Reputation), "MRP_EARN_MRP_CLICKED");
        View.ManagerChosen += manager => Game.Go(new ToTeam(manager.TeamId, "mrp_page"));
        View.Level.Pressed = () => Run(ShowLevels);
        View.MoreButton.Pressed = () => Run(LoadMore);
        AutoRefresh(() => Load(View.Tabs[0], ApiHelper.GetMrpPage(), Render, complete: _ => ShowAchievements()));
        Load(View.Tabs[1], ApiHelper.GetMrpLeaderboard(), data => View.ShowManagers(data, Game.Manager.ClubId));
        View.Part.ShowContents();
    }

    void Render(MRPPage page)
    {
        bool isFirst = log.Count == 0;
        // keep the earlier entries that the manager has loaded
        var earlier = log.ExceptBy(page.Logs.Logs.Select(line => line.Id), line => line.Id).ToList();
        if (earlier.Count > 0) page.HasMoreLogs = View.MoreButton.Active;
        page.Logs.Logs.AddRange(earlier);
        log.Clear();
        log.AddRange(page.Logs.Logs);
        View.Show(page);
        if (!isFirst) return;
        // if the manager came for a certain part of the page, don't distract them with the introduction
        if (Args.ShowEarnMrp || Args.GoToEarnMrp) View.ShowEarning();
        else Teach(ReputationLessons.Reputation, View);
    }

    async Task ShowAchievements()
    {
        if (await Request(ApiHelper.GetActiveAchievements(), quiet: true) is not { } page) return;
        View.ShowAchievements(page.UserAchievements);
        foreach (var row in View.Achievements.Rows) Wire(row, new ToAchievements());
    }

    async Task LoadMore()
    {
        if (await Request(ApiHelper.GetMoreMrpLogs(log.Count, 1)) is not { } more) return;
        log.AddRange(more.Logs.Logs.ExceptBy(log.Select(line => line.Id), line => line.Id));
        View.ShowLog(log, more.HasMoreLogs);
    }

    async Task ShowLevels()
    {
        if (await Request(ApiHelper.ManagerLevels()) is { } data) Show(new LevelsPopup(data.ManagerLevels, Game.Manager.ManagerLevel));
    }
}
