/*
 * Shows a popup after a chore, with the odds before and after it and the tasks that are left.
 * ShowPreparation fills the view and sets its buttons before showing it, and both the task buttons
 * and the Next button end in the local function Open, which logs the click and navigates.
 */
namespace Vantrel.Game;

/// <summary>Shows how well the club is prepared, when something has just been done for that.</summary>
static class PreparationNews
{
    public const string Meaning =
        "Preparation affects your team's performance in your next League Match. The more Preparation tasks you complete, the better your team is likely to do.";

    const float Prepared = .95f;

    /// <param name="oddsBefore">In percent, without what has just been done.</param>
    public static void ShowPreparation(this GameManager game, PreparationBarData? data, Chore done, string opponent, int oddsBefore, int oddsNow)
    {
        // Shows nothing if the data is null or the fill percentage is -1.
        if (data is not { PreparationBarFillPercentage: not -1 }) return;
        string referral = done switch { Chore.Training => "TRAINING", Chore.Lineup => "SET_ORDER", _ => "GYM" };
        var view = new PreparationView();
        view.Show(data, game.Shirt, done, opponent, oddsBefore, oddsNow);
        view.Info.Tip = () => new Hint(Meaning);
        view.League.Pressed = () => view.Go(new ToLeague());
        foreach (var task in view.Tasks) task.Pressed = () => Open(task.Data);
        // At a fill of .95 there is no next task; at .94 it is the first one with value 0. If none
        // is found, Next just closes the popup.
        var next = data.PreparationBarFillPercentage >= Prepared ? null : data.ToolTipList.Find(task => task.Value == 0);
        view.Next.Pressed = () =>
        {
            if (next == null) view.Leave();
            else Open(next);
        };
        game.Show(view);

        void Open(PreparationToolTipsData task)
        {
            game.Events.Log($"{referral}_{task.Name.Replace(' ', '_')}_CLICKED".ToUpperInvariant());
            view.Leave();
            if (task.PrefabPath.Contains("F5", StringComparison.OrdinalIgnoreCase)) game.Go(new ToF5Ladder());
            else game.Go(task.PrefabPath, task.BundleData);
        }
    }
}
