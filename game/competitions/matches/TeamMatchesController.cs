namespace Vantrel.Game;

/// <summary>The matches of a club; 0: the manager's own.</summary>
[Page("TeamMatchesPage", "League fixtures", Icon.CalendarMonth, Feature = Feature.LeagueFixtures)]
[InMenu(MenuPart.Club, 1, "PLAYNOW_FIXTURES_CLICKED")]
public sealed record ToTeamMatches(int Id = 0, bool ComingFromSetlineupFirstTime = false) : Way;

public sealed class TeamMatchesController : BaseController<MatchesView, ToTeamMatches>
{
    List<Season> seasons = [];

    int OwnTeam => Game.CurrentUserData?.TeamId ?? 0;
    int TeamId => Given.Id > 0 ? Given.Id : OwnTeam;

    protected override void Start()
    {
        Wire(View.ManualButton, new ToGameManualCategory(5));
        View.MoreMatchesButton.Pressed = () => Game.Dialogs.ShowHelpPopup(
            "Your club plays its league match by match. In between you can challenge other clubs, play five-over matches and enter tournaments.");
        View.MatchChosen += match => Game.Go(new ToMatch(match.Id, match.Status == MatchStatus.Live));
        View.LineupChosen += match => Game.Go(new ToSetOrder(match.Id));
        View.Season.Changed += Show;
        Show(0);
    }

    protected override void ShownAgain() => Show(Math.Max(0, View.Season.Chosen));

    /// <param name="season">0: what is new, otherwise a place in the list of seasons.</param>
    void Show(int season) => Load<MatchesPage>(
        View, ApiHelper.TeamMatchesUrl(Given.Id, season == 0 ? 0 : seasons[season - 1].Id, season == 0 ? 0 : 1), data =>
        {
            seasons = data.SeasonsArr;
            data.FutureMatches.Reverse();
            data.LiveMatches.Reverse();
            View.Show(data, TeamId, TeamId == OwnTeam);
        });
}
