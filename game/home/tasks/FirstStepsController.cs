namespace Vantrel.Game;

/// <param name="IsIntroduced">The manager sees the list for the first time, and the assistant tells what it is for.</param>
[Page("ChecklistPopup", "First steps", Icon.FormatListChecks, Place = PagePlace.Above)]
public sealed record ToFirstSteps(bool IsIntroduced = false) : Way;

/// <summary>What a new manager should do once: each step pays reputation, and leads to where it is done.</summary>
public sealed class FirstStepsController : BaseController<FirstStepsView, ToFirstSteps>
{
    protected override void Start()
    {
        View.CloseButton.Pressed = Close;
        View.Words.Active = Given.IsIntroduced;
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
        if (Given.IsIntroduced) next.Run(next.LightUp);
    });
}
