namespace Vantrel.Game;

/// <summary>Leads a new manager from home to his next match.</summary>
public sealed partial class DashboardController
{
    const string MatchShown = "ftue_reached_dashboard";
    const int StepToMatch = 5;

    /// <summary>All is dark but what is to be pressed. It happens once.</summary>
    void PointAtMatch()
    {
        if (!Given.IsFromFtue || Game.Preferences.GetInt(MatchShown) != 0) return;
        Game.Preferences.SetInt(MatchShown, 1);
        Game.Events.LogNewUser("FTUE_PRACTICE_MATCH_ARROW_SEEN");
        Tutorial.Show(new InPageTutorialStep("", View.DailyGoals.PlayNow)
        {
            NavigateByClickingElementOnPage = true,
            AfterVessiCallback = () =>
            {
                Game.Events.MarkFtueStep(StepToMatch);
                Game.Events.LogNewUser("FTUE_PRACTICE_MATCH_ARROW_CLICKED");
            },
        });
    }
}
