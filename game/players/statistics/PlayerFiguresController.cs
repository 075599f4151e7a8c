namespace Vantrel.Game;

/// <summary>All that a player has done on the ground.</summary>
[Page("PlayerFiguresPage", "Figures", Icon.ChartBar)]
public sealed record ToPlayerFigures(int PlayerId) : Way;

public sealed class PlayerFiguresController : BaseController<PlayerStatisticsView, ToPlayerFigures>
{
    /// <summary>The section that is for members only.</summary>
    const int MatchByMatch = 2;

    PlayerProfileData data = new();
    MatchPerformanceData matches = new();

    protected override void Start()
    {
        View.Season.Changed += chosen => Run(() => ShowFigures(chosen));
        View.Sections.Changed += section =>
        {
            if (section != MatchByMatch || Game.Manager.IsMember) return;
            View.Sections.Choose(0);
            Game.Go(new ToMemberFeatures(0, "Player_performance"));
        };
        View.Matches.League.Pressed = () => ShowMatches(inLeagues: true);
        View.Matches.Friendly.Pressed = () => ShowMatches(inLeagues: false);
        Load(View, ApiHelper.PlayerProfileUrl(Given.PlayerId, fromAuction: false), answer =>
        {
            data = answer;
            View.Show(data.Player);
            (View.Season.Options, View.Season.Chosen) = ([.. data.PlayerStatisticsOptions.Select(option => option.Label)], 0);
            Run(() => ShowFigures(0));
        });
    }

    async Task ShowFigures(int chosen)
    {
        var option = data.PlayerStatisticsOptions[chosen];
        if (await Request(ApiHelper.GetPlayerStatistics(Given.PlayerId, option.ActionItemType, option.ActionId)) is not { } answer
            || await Request(ApiHelper.GetPerformanceHistory(Given.PlayerId, option.ActionId)) is not { } played) return;
        matches = played;
        ShowMatches(View.Matches.League.Lit);
        var latest = new LatestMatches(matches, data.Player);
        View.Batting.Show(data.Player, answer.Statistics, latest.Runs);
        View.Bowling.Show(data.Player, answer.Statistics, latest.Wickets);
    }

    void ShowMatches(bool inLeagues)
    {
        (View.Matches.League.Lit, View.Matches.Friendly.Lit) = (inLeagues, !inLeagues);
        View.Matches.Show(inLeagues ? matches.LeaguePerformances : matches.OtherPerformances, data.Player.TeamId, match => Game.Go(new ToMatch(match.Id)));
    }
}
