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
        View.Batting.Show(data.Player, answer.Statistics, Latest(match => match.BallsFaced > 0, match => match.RunsScored));
        View.Bowling.Show(data.Player, answer.Statistics, Latest(match => match.OversBowled != "", match => match.Wickets));
    }

    /// <summary>The latest last, as a line of time goes.</summary>
    IEnumerable<LabelValueInt> Latest(Func<MatchPerformance, bool> counts, Func<MatchPerformance, int> value) =>
        matches.LeaguePerformances.Where(counts).Reverse().Select(one => new LabelValueInt { Label = OpponentIn(one.Match), Value = value(one) });

    string OpponentIn(Match match)
    {
        string name = match.HomeTeamId == data.Player.TeamId ? match.AwayTeamName : match.HomeTeamName;
        return string.Concat(name.Split(' ', StringSplitOptions.RemoveEmptyEntries).Take(2).Select(word => word[0]));
    }

    void ShowMatches(bool inLeagues)
    {
        (View.Matches.League.Lit, View.Matches.Friendly.Lit) = (inLeagues, !inLeagues);
        View.Matches.Show(inLeagues ? matches.LeaguePerformances : matches.OtherPerformances, data.Player.TeamId, match => Game.Go(new ToMatch(match.Id)));
    }
}
