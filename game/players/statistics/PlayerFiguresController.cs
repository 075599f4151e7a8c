namespace Vantrel.Game;

/// <summary>All that a player has done on the ground.</summary>
[Page("PlayerFiguresPage", "Figures", Icon.ChartBar)]
public sealed record ToPlayerFigures(int PlayerId) : Way;

public sealed class PlayerFiguresController : BaseController<PlayerStatisticsView, ToPlayerFigures>
{
    /// <summary>Sections. What he did in each match is for members only.</summary>
    const int Bowling = 1, MatchByMatch = 2;

    protected override void Start()
    {
        Player player = new();
        var desk = new FiguresDesk(this, View.Matches, (figures, latest) =>
        {
            View.Show(player, figures.InMatches);
            View.Batting.Show(player, figures, latest.Runs);
            View.Bowling.Show(player, figures, latest.Wickets);
        }, View.Season);
        int open = 0;
        View.Sections.Changed += section =>
        {
            if (section != MatchByMatch || Game.AdmitsMember("CORVY_PLAYER_PERFORMANCE_CLICKED", 0, "Player_performance")) open = section;
            else View.Sections.Chosen = open;
            // those of cups are listed, but don't count in his figures
            View.Note = open == MatchByMatch ? "His latest, or all of a season" : PlayerStatisticsView.OfLeagues;
        };
        // he may play, and the manager may become a member, while somebody looks
        FollowOwn(() =>
        {
            View.Sections.ShowLock(MatchByMatch, !Game.Manager.IsMember);
            Load(View, ApiHelper.PlayerProfileUrl(Given.PlayerId, fromAuction: false), _ => { }, complete: async data =>
            {
                player = data.Player;
                if (!View.Part.HasContents)
                {
                    View.Show(player);
                    if (player.GetClassification() == PlayerRole.Bowler) View.Sections.Choose(Bowling);
                }
                await desk.Open(data);
            });
        });
    }
}
