namespace Vantrel.Game;

/// <summary>
/// A trait in a <see cref="TraitTree"/>. It shows whether the player has learnt the trait, is learning it, or can't
/// learn it yet.
/// </summary>
public sealed class TraitBadge : Pressable
{
    const float PlateHeight = 34;

    /// <summary>How far the emblem reaches into the plate for the name.</summary>
    const float Overlap = 6;
    const float DefaultHeight = 180;

    PlayerTrait trait = new();
    PlayerAppearance? appearance;
    bool isLocked;

    public TraitBadge()
    {
        IsCached = true;
        Bleed = Space.Large;
    }

    public PlayerTrait Trait => trait;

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

    /// <param name="previews">Whether the traits can only be viewed. Locked traits are then as bright as the
    /// others.</param>
    public void Show(PlayerTrait trait, PlayerAppearance look, bool previews)
    {
        this.trait = trait;
        this.appearance = look;
        Name = trait.Title;
        isLocked = trait.IsLocked && trait.GetLearntLevel() == 0 && !previews;
        Invalidate();
    }

    /// <summary>The height of the emblem, without the plate for the name.</summary>
    float EmblemHeight => H - PlateHeight + Overlap;

    protected override SKSize Measure(float available) => new(available, DefaultHeight);

    protected override FocusOutline? FocusOutline => null;

    protected override void Draw(SKCanvas canvas)
    {
        if (IsSelected)
            DrawSelection(canvas);
        DrawEmblem(canvas);
        if (IsHovered || IsPressed)
            using (MoveToEmblem(canvas))
                canvas.DrawShape(TraitEmblem.Shield, SKColors.White.WithOpacity(.12f));
        if (ShowsFocus)
            using (MoveToEmblem(canvas, 1.14f))
                canvas.DrawShape(TraitEmblem.Shield, SKColors.White, 2);
        if (trait.IsBeingLearnt)
        {
            DrawProgress(canvas);
            DrawIcon(canvas, Icon.School, Palette.Cyan);
        }
        else if (isLocked)
            DrawIcon(canvas, Icon.Lock, Palette.Disabled);
        DrawName(canvas);
    }

    /// <summary>Draws a glowing shield that is a little larger than the emblem in front of it.</summary>
    void DrawSelection(SKCanvas canvas)
    {
        using var larger = MoveToEmblem(canvas, 1.09f);
        canvas.DrawBlurredShape(TraitEmblem.Shield, Palette.Lime.WithOpacity(.55f), 7);
        canvas.DrawShape(TraitEmblem.Shield, Palette.Lime);
        canvas.DrawShape(TraitEmblem.Shield, Palette.Lime, 3);
    }

    /// <summary>
    /// Moves the origin of the canvas to the middle of the emblem, and scales it for <see cref="TraitEmblem.Shield"/>.
    /// </summary>
    /// <param name="size">The size of the shield to draw, as a multiple of the emblem's.</param>
    Shapes.CanvasState MoveToEmblem(SKCanvas canvas, float size = 1) =>
        canvas.Transform(W / 2, EmblemHeight / 2, EmblemHeight / 100 * size);

    void DrawEmblem(SKCanvas canvas)
    {
        if (isLocked)
            using (var grey = CreateGreyPaint())
                canvas.SaveLayer(grey);
        TraitEmblem.Draw(canvas, W / 2, EmblemHeight / 2, EmblemHeight, trait, appearance, trait.GetLearntLevel());
        if (isLocked)
            canvas.Restore();
    }

    /// <summary>Draws the progress at the academy along the emblem's outline.</summary>
    void DrawProgress(SKCanvas canvas)
    {
        using var measure = new SKPathMeasure(Drawing.ParsePath(TraitEmblem.Shield));
        using var builder = new SKPathBuilder();
        measure.GetSegment(0, measure.Length * trait.GetAcademyProgress(), builder, true);
        using var learntPart = builder.Detach();
        using (MoveToEmblem(canvas, .955f))
        {
            canvas.DrawShape(TraitEmblem.Shield, Palette.Night.WithOpacity(.75f), 6.5f);
            canvas.DrawShape(learntPart, Palette.Cyan, 5);
        }
    }

    /// <summary>Draws an icon in the emblem's upper right corner.</summary>
    void DrawIcon(SKCanvas canvas, Icon icon, SKColor color)
    {
        const float Radius = 23;
        float x = W / 2 + EmblemHeight * .34f;
        float y = EmblemHeight / 2 - EmblemHeight * .33f;
        canvas.DrawDisc(x, y, Radius, Palette.Night);
        canvas.DrawRing(x, y, Radius, color, 2.5f);
        canvas.DrawIcon(icon, x, y, 27, color.Lighten(.2f));
    }

    void DrawName(SKCanvas canvas)
    {
        const float Corner = 12;
        var nameStyle = TextStyles.SmallName.WithSize(19).WithColor(isLocked ? Palette.Muted : Palette.Text);
        var (fittingName, style) = Texts.Fit(trait.Title, nameStyle, W - 30);
        float plateWidth = Texts.MeasureWidth(fittingName, style) + 26;
        var plate = SKRect.Create((W - plateWidth) / 2, H - PlateHeight, plateWidth, PlateHeight);
        canvas.DrawBox(plate, Corner, Palette.Night.Mix(Palette.PanelLow, .25f).WithOpacity(.94f));
        if (IsSelected)
            canvas.DrawOutline(plate, Corner, Palette.Lime, 2.5f);
        else
            canvas.DrawOutline(plate, Corner, SKColors.White.WithOpacity(.14f), 1.5f);
        canvas.DrawText(fittingName, W / 2, plate.MidY, style, .5f);
    }

    /// <summary>Creates a paint that turns all colours into shades of a bluish grey.</summary>
    static SKPaint CreateGreyPaint()
    {
        // how much of the old red, green, blue and opacity each new value gets, and a constant that is added
        float[] red = [.14f, .22f, .06f, 0, .05f];
        float[] green = [.14f, .24f, .06f, 0, .08f];
        float[] blue = [.18f, .28f, .12f, 0, .2f];
        float[] opacity = [0, 0, 0, 1, 0];
        return new() { ColorFilter = SKColorFilter.CreateColorMatrix([.. red, .. green, .. blue, .. opacity]) };
    }
}
