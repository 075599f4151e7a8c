namespace Vantrel.Game;

/// <param name="IsIntroduced">Whether the assistant explains the list, because the manager sees it for the first
/// time.</param>
[Page("ChecklistPopup", "First steps", Icon.FormatListChecks, Placement = PagePlacement.Popup)]
public sealed record ToFirstSteps(bool IsIntroduced = false) : Route;

/// <summary>
/// Lists the first steps of a new manager. Each earns reputation. Pressing a step opens the page where it can be done.
/// </summary>
public sealed class FirstStepsController : BaseController<FirstStepsView, ToFirstSteps>
{
    protected override void OnStart()
    {
        View.CloseButton.Pressed = Close;
        View.Introduction.Active = Args.IsIntroduced;
        Refresh();
    }

    protected override void OnResumed() => Refresh();

    void Refresh() => Load(View, ApiHelper.GetFirstSteps(), data => ShowSteps(data.ChecklistData));

    void ShowSteps(List<ChecklistItem> steps)
    {
        View.Show(steps);
        foreach (var row in View.Rows)
            if (row.Item is { IsLocked: false, PageName: not "" })
                row.Pressed = () => Game.Go(row.Item.PageName, row.Item.PageArguments);
        var nextRow = View.Rows.FirstOrDefault(row => !row.Item.IsCompleted && !row.Item.IsLocked);
        if (nextRow == null)
            return;
        View.Screen!.Defer(() => nextRow.ScrollIntoView());
        if (Args.IsIntroduced)
            nextRow.Run(nextRow.HighlightTitle);
    }
}
