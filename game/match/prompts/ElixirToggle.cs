namespace Vantrel.Game;

/// <summary>
/// Gives the stars of the elixir to the batsman on strike when the over begins. It is on by default when the elixir is
/// full: otherwise, managers who never think of using it would lose one match in ten for that reason alone.
/// </summary>
sealed class ElixirToggle : Toggle
{
    const string Note = "Until he's out";

    readonly string title;

    public ElixirToggle(MatchClient client)
    {
        Stars = client.Match.GetCurrentInnings().ElixirStars;
        title = "+" + Quantity.Of(Stars, "star");
        Name = "Elixir";
        Width = BoostButtonPainter.MeasureWidth(title, Note);
        Height = Space.MainButton;
        Bleed = Space.Large;
        Active = client.Elixir.IsAllowed && client.Elixir.CanBeUsed;
        bool isFull = Stars == MatchInnings.ElixirSteps.Length;
        IsOn = Active && isFull;
    }

    public int Stars { get; }

    protected override void Draw(SKCanvas canvas) =>
        BoostButtonPainter.Paint(canvas, this, Icon.FlaskRoundBottom, title, Note, IsOn);
}
