namespace Vantrel.Game;

/// <summary>Leads to a player's batting and bowling figures, and to the player's performance in each match.</summary>
[Page("PlayerFiguresPage", "Figures", Icon.ChartBar)]
public sealed record ToPlayerFigures(int PlayerId) : Route;

public sealed class PlayerFiguresController : BaseController<PlayerStatisticsView, ToPlayerFigures>
{
    /// <summary>Indexes of sections. The match-by-match section is for members only.</summary>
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
            // cup matches are listed, but don't count in the figures
            View.Note = open == MatchByMatch ? "His latest, or all of a season" : PlayerStatisticsView.OfLeagues;
        };
        // the player may play, and the manager may become a member, while the page is open
        FollowOwn(() =>
        {
            View.Sections.ShowLock(MatchByMatch, !Game.Manager.IsMember);
            Load(View, ApiHelper.PlayerProfileUrl(Args.PlayerId, fromAuction: false), _ => { }, complete: async data =>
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
