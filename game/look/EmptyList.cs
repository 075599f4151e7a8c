namespace Vantrel.Look;

/// <summary>The assistant says why a list is empty, and what to do about it.</summary>
public sealed class EmptyList : Column
{
    const float Face = 190;

    public EmptyList(string text, Button? wayOn = null)
    {
        (Gap, Cross, Padding) = (Space.Medium, Cross.Center, Space.Large);
        var mood = wayOn == null ? Mood.Normal : Mood.Pointing;
        Add(new Drawn((canvas, r) => Vessi.Bust(canvas, r.Left, r.Top, r.Width, mood)) { Width = Face, Height = Face, Kept = true });
        Add(new Paragraph(text, Letter.Body.In(Palette.Quiet)) { Align = .5f, Width = 460 });
        if (wayOn != null) Add(wayOn);
    }
}
