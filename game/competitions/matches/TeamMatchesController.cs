using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <summary>Leads to the matches of a club. An ID of 0 means the manager's own club.</summary>
/// <param name="IsAlliance">Whether <paramref name="Id"/> is that of an alliance, to show the matches of its
/// squads.</param>
[Page("TeamMatchesPage", "Matches", Icon.CalendarMonth, Feature = Feature.LeagueFixtures)]
[InMenu(MenuSection.Club, 1, "PLAYNOW_FIXTURES_CLICKED")]
public sealed record ToTeamMatches(int Id = 0, [property: JsonPropertyName("isAlliance")] bool IsAlliance = false)
    : Route;

public sealed class TeamMatchesController : BaseController<MatchesView, ToTeamMatches>
{
    /// <summary>The lowest manager level at which this page offers membership.</summary>
    const int FirstLevelWithOffer = 6;

    const int MemberFeatureGroupId = 6;

    const string Help =
        "Your club plays league matches all season. In between, you can enter tournaments, challenge other clubs and play five-over matches.";

    int OwnTeamId => Game.Manager.ClubId;
    int TeamId => Args.Id > 0 ? Args.Id : OwnTeamId;
    bool IsOwnTeam => TeamId == OwnTeamId;

    protected override void OnStart()
    {
        Wire(View.ManualButton, new ToGameManualCategory(ManualTopic.Matches));
        // the log calls the membership Corvy
        Wire(
            View.MembershipButton,
            new ToMemberFeatures(MemberFeatureGroupId, "new_corvy_button_matches_page"),
            "CORVY_MATCHES_CLICKED",
            sells: true
        );
        View.HelpButton.Pressed = () => Game.Dialogs.ShowHelp(Help);
        View.List.MatchChosen += match => Game.Go(new ToMatch(match.Id, match.IsLive));
        View.List.LineupChosen += match => Game.Go(new ToLineup(match.Id));
        View.List.Season.Changed += _ => Refresh();
        View.List.Season.Active = !Args.IsAlliance;
        View.HelpButton.Active = !Args.IsAlliance && IsOwnTeam;
        // also refreshes when a new season begins, as the data of every manager changes then
        AutoRefresh(Refresh);
    }

    void Refresh()
    {
        // don't offer membership to a manager who has become a member in the meantime
        View.MembershipButton.Active = !Game.Manager.IsMember && Game.Manager.ManagerLevel >= FirstLevelWithOffer;
        if (Args.IsAlliance)
            Load(View, ApiHelper.GetAllianceSquadMatches(Args.Id), data => View.ShowAlliance(data, OwnTeamId));
        else
            Load(View, View.List.RequestFor(Args.Id), ShowTeamMatches);
    }

    void ShowTeamMatches(MatchesPage page)
    {
        View.Show(page, TeamId, IsOwnTeam);
        SubscribeToScores(page.GetUnfinishedMatches(), _ => View.Show(page, TeamId, IsOwnTeam), Refresh);
    }
}
