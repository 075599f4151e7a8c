namespace Vantrel.Game;

/// <summary>
/// Gives the batsman on strike the stars of the elixir, as soon as the over begins. It is proposed when no more goes in: whoever never thinks of his elixir
/// would lose one match in ten by it.
/// </summary>
sealed class ElixirToggle : Toggle
{
    const string Note = "Until he is out";

    readonly string title;

    public ElixirToggle(MatchClient client)
    {
        Stars = client.Match.GetCurrentInnings().ElixirStarValue;
        title = "+" + Quantity.Of(Stars, "star");
        (Name, Width, Height, Bleed) = ("Elixir", BoostFace.Width(title, Note), Space.MainButton, Space.Large);
        Active = client.Elixir.Counts && client.Elixir.CanBeUsed;
        On = Active && Stars == MatchInning.ElixirSteps.Length;
    }

    public int Stars { get; }

    protected override void Draw(SKCanvas canvas) => BoostFace.Paint(canvas, this, Icon.FlaskRoundBottom, title, Note, On);
}
