/*
 * Loads the group that the route names, both on start and on every resume, and subscribes to its
 * scores once it is shown.
 */
namespace Vantrel.Game;

[Page("U20GroupPage", "Youth Cup", Icon.Sprout, Tab = Tab.Tournament)]
public sealed record ToYouthGroup(int Id) : Route;

/// <summary>Shows one group of the youth cup.</summary>
public sealed class YouthGroupController : BaseController<YouthGroupView, ToYouthGroup>
{
    protected override void OnStart() => Refresh();

    protected override void OnResumed() => Refresh();

    void Refresh() => Load(View, ApiHelper.GetCupGroupData(Args.Id), group =>
        {
            View.Show(group, Game.Manager.ClubId, teamId => Game.Go(new ToTeam(teamId, "u20_page")));
            // A score update redraws just the matches from the loaded group, whereas Refresh
            // requests the whole group again.
            SubscribeToScores(group.Matches, _ => View.Show(group.Matches, Game.Manager.ClubId), Refresh);
        });
}
