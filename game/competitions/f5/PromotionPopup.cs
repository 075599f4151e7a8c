namespace Vantrel.Game;

/// <summary>The team has reached a new tier.</summary>
/// <param name="group">The badge: "ladder_group_4".</param>
/// <param name="tier">What stands on it.</param>
sealed class PromotionPopup(string group, string tier, string message) : PopupView
{
    protected override Node Build() => new Dialog(
        "Promoted!", message,
        new Column
        {
            Cross = Cross.Center,
            Gap = Space.Medium,
            Children = [new Drawn((canvas, r) => LadderTier.DrawBadge(canvas, r, group, tier)) { Width = 260, Height = 270 }, new Label(LadderTier.Name(group, tier), Letter.BigTitle)],
        },
        new Button("Go on") { Grow = 1, Pressed = Leave });
}
