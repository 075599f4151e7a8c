namespace Vantrel.Game;

/// <summary>A player's shirt number on a small plate, for a corner of the player's picture.</summary>
public sealed class ShirtNumber : Node
{
    /// <summary>The shirt number. Below 1 if the player has none, in which case nothing is drawn.</summary>
    public int Value
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (Value < 1)
            return;
        canvas.Box(Box, 8, Palette.Night.Opacity(.8f));
        canvas.Text($"{Value}", W / 2, H / 2, TextStyles.SmallFigure.Sized(18).In(Palette.Text), .5f);
    }
}
