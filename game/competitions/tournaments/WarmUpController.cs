namespace Vantrel.Game;

[Page(PageNames.WarmUp, "Warm-up cup", Icon.Tournament, Tab = Tab.Tournament)]
public sealed record ToWarmUpMatches : Route;

/// <summary>
/// The cup in which a new club prepares for its league. The assistant gives advice before the semi-final and the final.
/// </summary>
public sealed class WarmUpController : BaseController<WarmUpView, ToWarmUpMatches>
{
    bool isWon;

    /// <summary>
    /// After the cup has been won, no popup may cover the page until the manager has had a look at it.
    /// </summary>
    public override Attention Attention =>
        isWon && Game.Frame is { HasJustArrived: true } ? Attention.All : base.Attention;

    protected override void OnStart()
    {
        if (TryMarkAsSeen("open_env_first_time_tournament_page"))
            Game.Events.Log("VISITED_TOURNAMENT_PAGE");
        View.PlayButton.Pressed = Play;
        View.LineupButton.Pressed = () => Run(SetLineup);
        Wire(View.LeagueButton, GoToLeague, "FINAL_GOTO_LEAGUE_CLICKED");
        Refresh();
    }

    protected override void OnResumed() => Refresh();

    void Refresh() => Load(View, ApiHelper.GetWarmUpPage(), Show);

    void Show(WarmUpPage cup)
    {
        View.Show(cup, Game.Shirt);
        isWon = cup.RoundsWon == cup.Rounds.Count;
        bool isAfterFirstWin = cup.Opponent != null && cup.RoundsWon > 0;
        if (isAfterFirstWin)
            Teach(cup.RoundsWon == 1 ? TournamentLessons.WarmUpSemiFinal : TournamentLessons.WarmUpFinal, View);
    }

    void Play()
    {
        if (Game.Matches.FindSavedMatch() != null)
            Run(Game.Matches.OfferToResume);
        else
            Game.Go(new ToMatchScene(MatchSimulationType: ToMatchScene.WarmUp));
    }

    async Task SetLineup()
    {
        if (await Request(ApiHelper.GetFiveOverLineup()) is { } lineup && View.IsVisible)
            Game.OpenPopup(new ToFiveOverLineup(lineup, IsOfEleven: false));
    }

    void GoToLeague()
    {
        bool hasNoLeague = Game.Home.Data is { Team.League: null };
        Game.Go(hasNoLeague ? new ToLeagueJoin() : new ToLeague());
    }
}
