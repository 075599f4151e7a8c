namespace Vantrel.Game;

/// <summary>Turns the elixir into stars for the batsman on strike, as soon as there is enough of it.</summary>
sealed class ElixirButton : Pressable
{
    readonly MatchClient client;
    int stars;

    /// <param name="striker">Who gets the stars, where the manager sees him.</param>
    public ElixirButton(MatchClient client, Func<Node> striker)
    {
        this.client = client;
        (Name, Height, Bleed, stars) = ("Elixir", Space.Touch, Space.Large, Stars);
        Pressed = () => client.UseElixir(this, striker());
    }

    int Stars => client.match.getCurrentInnings().exiler_star_value;
    string Title => "+" + Quantity.Of(Stars, "star");
    string Note => client.CanUseElixir ? "Elixir" : "Next ball";

    protected override void OnStart()
    {
        client.ElixirChanged += Tell;
        Tell();
    }

    protected override void OnDestroy() => client.ElixirChanged -= Tell;

    void Tell()
    {
        if (Stars > stars)
        {
            Scale = .5f;
            this.ScaleTo(1, .4f, Ease.Back);
        }
        stars = Stars;
        Active = client.HasElixir && client.match.getCurrentInnings().elixer_level > 0;
        Enabled = client.CanUseElixir;
        Refit();
    }

    protected override SKSize Measure(float available) => new(BoostFace.Width(Title, Note), Space.Touch);

    protected override void Draw(SKCanvas canvas) => BoostFace.Paint(canvas, this, Icon.Star, Title, Note, on: !Enabled);
}
