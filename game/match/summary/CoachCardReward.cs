namespace Vantrel.Game;

/// <summary>A coach card among the rewards of a match.</summary>
sealed class CoachCardReward : PressableArea
{
    public CoachCardReward(CoachCardDetails card)
    {
        Name = "Coach card";
        Grow = 1;
        Corner = Space.Corner;
        Child = new Panel
        {
            Align = Align.Center,
            Justify = .5f,
            Gap = 4,
            Padding = Space.Small,
            Children =
            [
                new DrawnNode((canvas, r) => CoachCardTile.Paint(canvas, r.MidX, r.MidY, r.Height, card))
                {
                    Width = 78,
                    Height = 104,
                },
                new Label(Name, TextStyles.SmallNote),
            ],
        };
        Tip = () => new Hint("This personal coach card can be used to upgrade your players!");
    }
}
