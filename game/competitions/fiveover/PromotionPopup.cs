namespace Vantrel.Game;

/// <summary>Celebrates that the manager's team has reached a new tier.</summary>
/// <param name="group">The group of the tier, such as "ladder_group_4". It decides the badge.</param>
/// <param name="tier">The name of the tier within the group. It is written on the badge.</param>
sealed class PromotionPopup(string group, string tier, string message) : PopupView
{
    protected override Node Build() =>
        new Dialog(
            "Promoted!",
            message,
            new Column
            {
                Align = Align.Center,
                Gap = Space.Medium,
                Children =
                [
                    new DrawnNode((canvas, r) => LadderTierStyle.DrawBadge(canvas, r, group, tier))
                    {
                        Width = 260,
                        Height = 270,
                    },
                    new Label(LadderTierStyle.GetName(group, tier), TextStyles.BigTitle),
                ],
            },
            new Button("Continue") { Grow = 1, Pressed = ClosePopup }
        );
}
