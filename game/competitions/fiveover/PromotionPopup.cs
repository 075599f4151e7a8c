namespace Vantrel.Game;

/// <summary>Celebrates that the manager's team has reached a new tier.</summary>
/// <param name="group">The group of the tier, such as "ladder_group_4". It decides the badge.</param>
/// <param name="tier">The name of the tier within the group. It is written on the badge.</param>
sealed class PromotionPopup(string group, string tier, string message) : PopupView
{
    protected override Node Build()
    {
        var badge = new DrawnNode((canvas, r) => LadderTierStyle.DrawBadge(canvas, r, group, tier))
        {
            Width = 260,
            Height = 270,
        };
        var name = new Label(LadderTierStyle.GetName(group, tier), TextStyles.BigTitle);
        var contents = new Column
        {
            Align = Align.Center,
            Gap = Space.Medium,
            Children = [badge, name],
        };
        var continueButton = new Button("Continue") { Grow = 1, Pressed = ClosePopup };
        return new Dialog("Promoted!", message, contents, continueButton);
    }
}
