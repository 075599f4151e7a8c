namespace Vantrel.Game;

/// <summary>Leads to a player's batting and bowling figures, and to the player's performance in each match.</summary>
[Page("PlayerFiguresPage", "Figures", Icon.ChartBar)]
public sealed record ToPlayerFigures(int PlayerId) : Route;

public sealed class PlayerFiguresController : BaseController<PlayerFiguresView, ToPlayerFigures>
{
    /// <summary>The indices of the tabs. The match-by-match tab is for members only.</summary>
    const int BowlingTab = 1;
    const int MatchesTab = 2;

    protected override void OnStart()
    {
        Player player = new();
        var loader = new PlayerFiguresLoader(
            this,
            View.Matches,
            (figures, latest) =>
            {
                View.Show(player, figures.MatchesText);
                View.Batting.Show(player, figures, latest.Runs);
                View.Bowling.Show(player, figures, latest.Wickets);
            },
            View.Season
        );
        int open = 0;
        View.Sections.Changed += section =>
        {
            if (
                section != MatchesTab
                || Game.CheckMembership("CORVY_PLAYER_PERFORMANCE_CLICKED", 0, "Player_performance")
            )
                open = section;
            else
                View.Sections.SelectedIndex = open;
            // the tab for single matches also lists cup matches, which the statistics on the other tabs leave out
            View.Subtitle =
                open == MatchesTab ? "His latest matches, or a whole season" : PlayerFiguresView.LeagueMatchesNote;
        };
        // the player may play, and the manager may become a member, while the page is open
        AutoRefresh(() =>
        {
            View.Sections.ShowLock(MatchesTab, !Game.Manager.IsMember);
            Load(
                View,
                ApiHelper.GetPlayerProfile(Args.PlayerId, fromAuction: false),
                _ => { },
                complete: async data =>
                {
                    player = data.Player;
                    if (!View.Part.HasContents)
                    {
                        View.Show(player);
                        if (player.GetRole() == PlayerRole.Bowler)
                            View.Sections.Select(BowlingTab);
                    }
                    await loader.LoadPlayer(data);
                }
            );
        });
    }
}
