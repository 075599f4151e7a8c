namespace Vantrel.Game;

/// <summary>Leads to a player's batting and bowling figures, and to the player's performance in each match.</summary>
[Page("PlayerFiguresPage", "Figures", Icon.ChartBar)]
public sealed record ToPlayerFigures(int PlayerId) : Route;

public sealed class PlayerFiguresController : BaseController<PlayerFiguresView, ToPlayerFigures>
{
    /// <summary>The indices of the tabs. The match-by-match tab is for members only.</summary>
    const int BowlingTab = 1;
    const int MatchesTab = 2;

    const int MemberFeatureGroupId = 0;

    Player player = new();
    int openTab;

    PlayerFiguresLoader Loader => field ??= new(this, View.Matches, ShowFigures, View.Season);

    protected override void OnStart()
    {
        View.Sections.Changed += EnterTab;
        // the player may play, and the manager may become a member, while the page is open
        AutoRefresh(Refresh);
    }

    /// <summary>Opens a tab, or returns to the previous one if the manager isn't allowed to see it.</summary>
    void EnterTab(int tab)
    {
        bool isAllowed =
            tab != MatchesTab
            || Game.CheckMembership("CORVY_PLAYER_PERFORMANCE_CLICKED", MemberFeatureGroupId, "Player_performance");
        if (isAllowed)
            openTab = tab;
        else
            View.Sections.SelectedIndex = openTab;
        // the tab for single matches also lists cup matches, which the statistics on the other tabs leave out
        View.Subtitle =
            openTab == MatchesTab ? "His latest matches, or a whole season" : PlayerFiguresView.LeagueMatchesNote;
    }

    void Refresh()
    {
        View.Sections.ShowLock(MatchesTab, !Game.Manager.IsMember);
        var request = ApiHelper.GetPlayerProfile(Args.PlayerId, fromAuction: false);
        Load(View, request, _ => { }, complete: LoadFigures);
    }

    async Task LoadFigures(PlayerProfileData data)
    {
        player = data.Player;
        bool isFirstTime = !View.Part.HasContents;
        if (isFirstTime)
        {
            View.Show(player);
            if (player.GetRole() == PlayerRole.Bowler)
                View.Sections.Select(BowlingTab);
        }
        await Loader.LoadPlayer(data);
    }

    void ShowFigures(PlayerFigures figures, LatestMatches latestMatches)
    {
        View.Show(player, figures.MatchesText);
        View.Batting.Show(player, figures, latestMatches.Runs);
        View.Bowling.Show(player, figures, latestMatches.Wickets);
    }
}
