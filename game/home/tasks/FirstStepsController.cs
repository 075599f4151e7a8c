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

    void Refresh() => Load(View, ApiHelper.GetFirstSteps(), data =>
        {
            View.Show(data.ChecklistData);
            foreach (var step in View.Rows)
                if (step.Item is { IsLocked: false, PageName: not "" })
                    step.Pressed = () => Game.Go(step.Item.PageName, step.Item.PageArguments);
            if (View.Rows.FirstOrDefault(step => step.Item is { IsCompleted: false, IsLocked: false }) is not { } next)
                return;
            View.Screen!.Defer(() => next.ScrollIntoView());
            if (Args.IsIntroduced)
                next.Run(next.HighlightTitle);
        });
}
