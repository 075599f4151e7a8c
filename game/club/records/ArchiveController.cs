namespace Vantrel.Game;

/// <summary>What members' players have done, match by match.</summary>
[Page("PerformanceArchivePage", "Archive", Icon.Archive)]
public sealed record ToPerformanceArchive : Way
{
    protected internal override Way For(GameManager game) => game.Manager.IsMember ? this : new ToMemberFeatures(0, "Performance_archive");
}

public sealed class ArchiveController : BaseController<ArchiveView, ToPerformanceArchive>
{
    /// <summary>The server says which one that is.</summary>
    const int Present = -1;

    const string OfASeason = "SEASON";

    List<Player> squad = [];
    MatchPerformanceData matches = new();
    Routine? showing;

    Player Player => squad[View.Player.Chosen];

    protected override void Start()
    {
        View.Player.Changed += _ => Show(matches.SeasonId == 0 ? Present : matches.SeasonId);
        View.Season.Changed += season => Show(matches.Seasons[season].Id);
        Load(View, ApiHelper.PlayerListPageUrl(0), data =>
        {
            squad = data.Players;
            (View.Player.Options, View.Player.Chosen) = ([.. squad.Select(player => player.Name)], 0);
            if (squad.Count > 0) Show(Present);
        });
    }

    /// <summary>Whoever chooses quickly sees what he has chosen last.</summary>
    void Show(int season)
    {
        showing?.Stop();
        showing = Run(() => Show(Player, season));
    }

    async Task Show(Player player, int season)
    {
        if (await Request(ApiHelper.GetPerformanceHistory(player.Id, season)) is not { } played
            || await Request(ApiHelper.GetPlayerStatistics(player.Id, OfASeason, played.SeasonId)) is not { } answer) return;
        matches = played;
        (View.Season.Options, View.Season.Chosen) = ([.. played.Seasons.Select(one => one.Name)], played.Seasons.FindIndex(one => one.Id == played.SeasonId));
        View.Show(played.LeaguePerformances, played.OtherPerformances, Game.Manager.ClubId, match => Game.Go(new ToMatch(match.Id)));
        View.Note = $"{answer.Statistics.InMatches} in the league";
        var latest = new LatestMatches(played, player);
        View.Batting.Show(player, answer.Statistics, latest.Runs);
        View.Bowling.Show(player, answer.Statistics, latest.Wickets);
    }
}
