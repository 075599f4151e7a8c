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
        canvas.DrawBox(Bounds, 8, Palette.Night.WithOpacity(.8f));
        canvas.DrawText($"{Value}", W / 2, H / 2, TextStyles.SmallFigure.WithSize(18).WithColor(Palette.Text), .5f);
    }
}
