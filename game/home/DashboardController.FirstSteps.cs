namespace Vantrel.Game;

/// <summary>Where new managers are led from home: to a five-over match, and to what it has brought.</summary>
public sealed partial class DashboardController
{
    const string MatchShown = "ftue_reached_dashboard", GoalsShown = "ftue_reached_quests";
    const int StepToMatch = 5, StepToGoals = 7;

    void LeadOn(DashboardData data)
    {
        if (Given.IsFromFtue && Game.Preferences.GetInt(MatchShown) == 0) Point(View.DailyGoals.PlayNow, MatchShown, StepToMatch);
        else if (IsUserNewbie() && data.ShowQuestIndicator && Game.Preferences.GetInt(GoalsShown) == 0) Point(View.MyTasks, GoalsShown, StepToGoals);
    }

    /// <summary>All is dark but what is to be pressed. It happens once.</summary>
    void Point(Node target, string shown, int step)
    {
        Game.Preferences.SetInt(shown, 1);
        Game.Events.LogNewUser("FTUE_PRACTICE_MATCH_ARROW_SEEN");
        Tutorial.Show(new InPageTutorialStep("", target)
        {
            NavigateByClickingElementOnPage = true,
            AfterVessiCallback = () =>
            {
                Game.Events.MarkFtueStep(step);
                Game.Events.LogNewUser("FTUE_PRACTICE_MATCH_ARROW_CLICKED");
            },
        });
    }
}
