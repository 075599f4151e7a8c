/*
 * Builds a tile with the card's picture above its name, and a hint that tells what the card is
 * for.
 */
namespace Vantrel.Game;

/// <summary>A coach card among the rewards of a match.</summary>
sealed class CoachCardReward : PressableArea
{
    public CoachCardReward(CoachCardDetails card)
    {
        // Set before the child is built, because the label below shows the same name.
        Name = "Coach card";
        Grow = 1;
        Corner = Space.Corner;
        Tip = () => new Hint("This personal coach card can be used to upgrade your players!");
        // CoachCardTile paints into the middle of the area at its full height, so Height sets the
        // size of the card.
        var picture = new DrawnNode(
            (canvas, area) => CoachCardTile.Paint(canvas, area.MidX, area.MidY, area.Height, card)
        )
        {
            Width = 78,
            Height = 104,
        };
        Child = new Panel
        {
            Align = Align.Center,
            Justify = .5f,
            Gap = 4,
            Padding = Space.Small,
            Children = [picture, new Label(Name, TextStyles.SmallNote)],
        };
    }
}
