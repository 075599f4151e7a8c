namespace Vantrel.Game;

/// <summary>A player in the squad list of the gym, with a bar that shows his fitness by length and colour.</summary>
public sealed class GymPlayerTile : Pressable
{
    const float Bar = 9;
    const float NameHeight = 24;

    readonly PlayerPicture picture = new();
    string name = "";
    GymFitness fitness;

    public GymPlayerTile()
    {
        Bleed = Space.Medium;
        IsCached = true;
        Add(picture);
    }

    public Player Player { get; private set; } = new();

    public bool IsSelected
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

    public void Show(Player player, GymFitness fitness)
    {
        if (Player != player)
            picture.Show(player);
        Player = player;
        name = player.UniqueLastName;
        this.fitness = fitness;
        Invalidate();
    }

    protected override SKSize Measure(float available) => new(available, available + Bar + NameHeight);

    protected override void Arrange() => picture.Place(0, 0, W, H - Bar - NameHeight);

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        var frame = new SKRect(0, 0, W, H - Bar - NameHeight);
        float corner = frame.Height * .2f;
        if (IsSelected)
            canvas.Outline(frame.Grown(5), corner + 5, Palette.Lime, 5);
        else if (IsHovered)
            canvas.Outline(frame.Grown(3), corner + 3, SKColors.White.Opacity(.5f), 3);
        var bar = new SKRect(0, frame.Bottom + 7, W, frame.Bottom + 7 + Bar);
        Look.Bar.Paint(
            canvas,
            bar,
            Math.Max(.04f, (FormScale.Value(fitness.Level.Name) - 1 + fitness.Progress) / FormScale.Levels.Count),
            GymFitness.ColorOf(fitness.Level)
        );
        var (shown, style) = Texts.Fit(
            name,
            TextStyles.SmallNote.Sized(15).In(IsSelected ? Palette.Text : Palette.Muted),
            W
        );
        canvas.Text(shown, W / 2, H - 7, style, .5f);
    }
}
