namespace Vantrel.Game;

/// <summary>What the assistant shows a new manager when he sets his first line-up.</summary>
public sealed partial class LineupController
{
    const string LessonGiven = "setorder_new_tutorial_shown";
    const int LastLevelWithLesson = 6;

    bool isLesson;

    /// <summary>A good batsman waits on the bench for the manager to choose him.</summary>
    void Teach()
    {
        if (Game.CurrentUserData is not { ManagerLevel: <= LastLevelWithLesson } || Game.Told.Has(LessonGiven) && !Given.IsFromFtue) return;
        Game.Told.Add(LessonGiven);
        var batsman = Side.OfType<Player>().Where(player => player.Id != First.CaptainId && player.Id != First.WicketKeeperId
            && !Orders.Any(order => order.BowlingPositions.Exists(over => over.PlayerId == player.Id))).MaxBy(player => player.BattingStars);
        if (batsman == null) return;
        isLesson = true;
        foreach (var order in Orders) order.BattingPositions.RemoveAll(place => place.PlayerId == batsman.Id);
        Tutorial.Show(
            new InPageTutorialStep("Our squad consists of a star player and few other local players"),
            new InPageTutorialStep("Select 1 more player to complete our Playing XI", View.Eleven.Bench)
            {
                AfterVessiCallback = () => Game.Events.LogNewUser("SET_LINEUP_BATTING_ORDER_VESSI_DISMISSED"),
            });
    }

    void Explain(int step)
    {
        if (!isLesson || step == Eleven) return;
        if (step == Batting) Tutorial.Show(new InPageTutorialStep("Drag the players to make changes to your batting order.", View.Batting.Places));
        else
        {
            isLesson = false;
            Tutorial.Show(new InPageTutorialStep("You can change your bowling order here", View.Bowling.Ground));
        }
    }
}
