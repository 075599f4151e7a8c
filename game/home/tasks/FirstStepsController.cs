namespace Vantrel.Game;

/// <param name="IsIntroduced">Whether the assistant explains the list, because the manager sees it for the first time.</param>
[Page("ChecklistPopup", "First steps", Icon.FormatListChecks, Place = PagePlace.Above)]
public sealed record ToFirstSteps(bool IsIntroduced = false) : Route;

/// <summary>Lists the first steps of a new manager. Each earns reputation, and pressing it opens the page on which it can be done.</summary>
public sealed class FirstStepsController : BaseController<FirstStepsView, ToFirstSteps>
{
    protected override void Start()
    {
        View.CloseButton.Pressed = Close;
        View.Words.Active = Args.IsIntroduced;
        Look();
    }

    protected override void ShownAgain() => Look();

    void Look() => Load(View, ApiHelper.GetCheckListItems(), data =>
    {
        View.Show(data.ChecklistData);
        foreach (var step in View.Steps)
            if (step.Item is { ShouldBeLocked: false, PrefabPath: not "" }) step.Pressed = () => Game.Go(step.Item.PrefabPath, step.Item.BundleData);
        if (View.Steps.FirstOrDefault(step => step.Item is { IsCompleted: false, ShouldBeLocked: false }) is not { } next) return;
        View.Screen!.Soon(() => next.Reveal());
        if (Args.IsIntroduced) next.Run(next.LightUp);
    });
}
