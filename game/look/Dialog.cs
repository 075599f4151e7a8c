/*
 * Stacks a title, a text, a body and a row of buttons in a column, skipping those that are empty
 * or missing, and paints the raised box beneath them.
 */
namespace Vantrel.Look;

/// <summary>A question over a dimmed page: what, why, and the ways on. The safe one is the bright one.</summary>
public sealed class Dialog : Column
{
    public Dialog(string title, string text, Node? body = null, params Node[] buttons)
    {
        (Gap, Padding) = (Space.Large, new Inset(Space.Edge + 4, Space.Edge + 8, Space.Edge + 4, Space.Edge + 4));
        (Kept, Bleed, Solid) = (true, 80, true);
        // Only an empty string leaves the title out, so no blank label takes up a gap in the
        // column.
        if (title != "") Add(new Label(title, Letter.Title) { Align = .5f });
        if (text != "") Add(new Paragraph(text, Letter.Body.In(Palette.Quiet)) { Align = .5f, Lines = 14 });
        if (body != null) Add(body);
        if (buttons.Length > 0) Add(new Row { Gap = Space.Medium, Children = buttons });
    }

    protected override void Draw(SKCanvas canvas)
    {
        // The shadow spreads outside the box, so a larger one needs the constructor's Bleed of 80
        // raised with it. It comes first so that the box covers its middle.
        canvas.Shadow(Box, Space.LargeCorner, Palette.Night, 60, 16);
        canvas.Box(Box, Space.LargeCorner, Fill.Down(Palette.RaisedLow, Palette.PanelLow));
        canvas.Outline(Box, Space.LargeCorner, Fill.Down(SKColors.White.Faint(.5f), SKColors.White.Faint(.1f)), 2.5f);
    }
}
