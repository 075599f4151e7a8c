namespace Vantrel.Game;

/// <summary>Leads a new manager from home to his next match and to what it brings.</summary>
public sealed partial class DashboardController
{
    const string MatchShown = "ftue_reached_dashboard", QuestsShown = "ftue_reached_quests";
    const int StepToMatch = 5, StepToQuests = 7;

    /// <summary>A new manager gets a list of what to do, and a hand that points at the first thing.</summary>
    async Task TellFirstSteps()
    {
        // he has been shown the way to the match then
        Game.Told.Add(MatchShown);
        await Game.Open(new ToFirstSteps(IsIntroduced: true)).Left();
        if (View.Shown) Game.Dialogs.AddHandPointer(View.DailyGoals.PlayNow, Direction.DownLeft);
    }

    /// <summary>First to the match, and when that has brought something, to where it is collected.</summary>
    void PointAtNextStep(DashboardData data)
    {
        // news comes first, and would wait for him to press what he is shown
        if (!Given.IsFromFtue || Game.IsOccupied || Game.CurrentUserData is { UniversalPopupsCounter: > 0 }) return;
        if (!Game.Told.Has(MatchShown))
        {
            Game.Events.LogNewUser("FTUE_PRACTICE_MATCH_ARROW_SEEN");
            PointAt(View.DailyGoals.PlayNow, MatchShown, StepToMatch);
        }
        else if (data.ShowQuestIndicator && !Game.Told.Has(QuestsShown)) PointAt(View.MyTasks, QuestsShown, StepToQuests);
    }

    /// <summary>All is dark but what is to be pressed. It happens once.</summary>
    void PointAt(Node element, string shown, int step)
    {
        Game.Told.Add(shown);
        Tutorial.Show(new InPageTutorialStep("", element)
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
