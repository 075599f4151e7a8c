/*
 * Draws a squad member as a square picture with a fitness bar and a name below it. The picture is
 * a child node, while the frame, bar and name are painted over it in DrawAboveChildren from the
 * values that Show has stored. The tile is cached, so Show and IsSelected call Invalidate to have
 * changes drawn.
 */
namespace Vantrel.Game;

/// <summary>A player in the squad list of the gym, with a bar that shows his fitness by length and colour.</summary>
public sealed class GymPlayerTile : Pressable
{
    const float BarHeight = 9;
    const float NameHeight = 24;

    /// <summary>The part of the bar that is filled even if the player isn't fit at all.</summary>
    const float MinFilledPart = .04f;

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
        // The picture is only replaced for a different player. Name and fitness are always taken
        // over, because the same player gets fitter with each session.
        if (Player != player)
            picture.Show(player);
        Player = player;
        name = player.UniqueLastName;
        this.fitness = fitness;
        Invalidate();
    }

    /// <summary>
    /// Adds the heights that Arrange and DrawAboveChildren subtract again, which keeps the picture
    /// square: a width of 100 gives a height of 133, and 133 - 9 - 24 leaves 100.
    /// </summary>
    protected override SKSize Measure(float available) => new(available, available + BarHeight + NameHeight);

    protected override void Arrange() => picture.Place(0, 0, W, H - BarHeight - NameHeight);

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        var pictureArea = new SKRect(0, 0, W, H - BarHeight - NameHeight);
        DrawFrame(canvas, pictureArea);
        DrawFitness(canvas, pictureArea.Bottom + 7);
        var nameStyle = TextStyles.TinyNote.WithColor(IsSelected ? Palette.Text : Palette.Muted);
        var (shortName, fittedStyle) = Texts.Fit(name, nameStyle, W);
        canvas.DrawText(shortName, W / 2, H - 7, fittedStyle, .5f);
    }

    void DrawFrame(SKCanvas canvas, SKRect pictureArea)
    {
        // The outline's radius grows by as much as its rectangle, so the curves stay parallel: a
        // picture 100 high has a corner of 20, and its selected frame one of 25.
        float corner = pictureArea.Height * .2f;
        if (IsSelected)
            canvas.DrawOutline(pictureArea.Grown(5), corner + 5, Palette.Lime, 5);
        else if (IsHovered)
            canvas.DrawOutline(pictureArea.Grown(3), corner + 3, SKColors.White.WithOpacity(.5f), 3);
    }

    void DrawFitness(SKCanvas canvas, float top)
    {
        int levelIndex = FormScale.LevelNumberOf(fitness.Level.Name) - 1;
        // Each level takes an equal share of the bar, and progress fills part of the current
        // share. With 8 levels, index 2 and progress 0.5 would give 2.5 / 8, or about 0.31.
        float filledPart = (levelIndex + fitness.Progress) / FormScale.Levels.Count;
        var area = new SKRect(0, top, W, top + BarHeight);
        Bar.Paint(canvas, area, Math.Max(MinFilledPart, filledPart), GymFitness.ColorOf(fitness.Level));
    }
}
