namespace Vantrel.Game;

/// <summary>
/// A trait in a <see cref="TraitTree"/>. It shows whether the player has learnt the trait, is learning it, or can't
/// learn it yet.
/// </summary>
public sealed class TraitBadge : Pressable
{
    const float PlateHeight = 34;
    const float Sink = 6;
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
        isLocked = trait.IsLocked && trait.LearntLevel() == 0 && !previews;
        Invalidate();
    }

    /// <summary>The height of the emblem, without the plate for the name.</summary>
    float EmblemHeight => H - PlateHeight + Sink;

    protected override SKSize Measure(float available) => new(available, DefaultHeight);

    protected override FocusOutline? FocusOutline => null;

    protected override void Draw(SKCanvas canvas)
    {
        float x = W / 2;
        float y = EmblemHeight / 2;
        int learntLevel = trait.LearntLevel();
        if (IsSelected)
            using (canvas.Transform(x, y, EmblemHeight / 100 * 1.09f))
            {
                canvas.BlurredShape(TraitEmblem.Shield, Palette.Lime.Opacity(.55f), 7);
                canvas.Shape(TraitEmblem.Shield, Palette.Lime);
                canvas.Shape(TraitEmblem.Shield, Palette.Lime, 3);
            }
        if (isLocked)
            using (var grey = CreateGreyPaint())
                canvas.SaveLayer(grey);
        TraitEmblem.Draw(canvas, x, y, EmblemHeight, trait, appearance, learntLevel);
        if (isLocked)
            canvas.Restore();
        if (IsHovered || IsPressed)
            using (canvas.Transform(x, y, EmblemHeight / 100))
                canvas.Shape(TraitEmblem.Shield, SKColors.White.Opacity(.12f));
        if (ShowsFocus)
            using (canvas.Transform(x, y, EmblemHeight / 100 * 1.14f))
                canvas.Shape(TraitEmblem.Shield, SKColors.White, 2);
        if (trait.IsBeingLearnt)
            DrawProgress(canvas, x, y);
        else if (isLocked)
            DrawBadge(canvas, x, y, Icon.Lock, Palette.Disabled);

        var (name, style) = Texts.Fit(
            trait.Title,
            TextStyles.SmallName.Sized(19).In(isLocked ? Palette.Muted : Palette.Text),
            W - 30
        );
        float half = Texts.Width(name, style) / 2 + 13;
        var plate = new SKRect(x - half, H - PlateHeight, x + half, H);
        canvas.Box(plate, 12, Palette.Night.Mix(Palette.PanelLow, .25f).Opacity(.94f));
        canvas.Outline(plate, 12, IsSelected ? Palette.Lime : SKColors.White.Opacity(.14f), IsSelected ? 2.5f : 1.5f);
        canvas.Text(name, x, plate.MidY, style, .5f);
    }

    /// <summary>Draws the progress at the academy along the emblem's outline.</summary>
    void DrawProgress(SKCanvas canvas, float x, float y)
    {
        using (canvas.Transform(x, y, EmblemHeight / 100 * .955f))
        {
            canvas.Shape(TraitEmblem.Shield, Palette.Night.Opacity(.75f), 6.5f);
            using var measure = new SKPathMeasure(Drawing.ParsePath(TraitEmblem.Shield));
            using var done = new SKPathBuilder();
            measure.GetSegment(0, measure.Length * trait.AcademyProgress(), done, true);
            using var path = done.Detach();
            canvas.Shape(path, Palette.Cyan, 5);
        }
        DrawBadge(canvas, x, y, Icon.School, Palette.Cyan);
    }

    void DrawBadge(SKCanvas canvas, float x, float y, Icon icon, SKColor color)
    {
        canvas.Disc(x + EmblemHeight * .34f, y - EmblemHeight * .33f, 23, Palette.Night);
        canvas.Circle(x + EmblemHeight * .34f, y - EmblemHeight * .33f, 23, color, 2.5f);
        canvas.Icon(icon, x + EmblemHeight * .34f, y - EmblemHeight * .33f, 27, color.Lighter(.2f));
    }

    static SKPaint CreateGreyPaint() =>
        new()
        {
            ColorFilter = SKColorFilter.CreateColorMatrix([
                .14f,
                .22f,
                .06f,
                0,
                .05f,
                .14f,
                .24f,
                .06f,
                0,
                .08f,
                .18f,
                .28f,
                .12f,
                0,
                .2f,
                0,
                0,
                0,
                1,
                0,
            ]),
        };
}

/// <summary>Says how much of a trait a player has learnt.</summary>
public static class TraitProgress
{
    const float MinProgress = .03f;

    /// <summary>
    /// Returns the level that the player already has. Unless the trait is complete, <see cref="PlayerTrait.Level"/> is
    /// the next level to learn.
    /// </summary>
    public static int LearntLevel(this PlayerTrait trait) =>
        trait.IsLevelLearnt ? trait.Level : Math.Max(0, trait.Level - 1);

    /// <summary>
    /// Returns how much of the time at the academy is over, as a fraction. Never 0, so that the start of the progress
    /// line is always visible.
    /// </summary>
    public static float AcademyProgress(this PlayerTrait trait) => Math.Clamp(trait.Progress, MinProgress, 1);

    /// <summary>Creates the hint that explains the trait's effect when its picture is pressed.</summary>
    public static Hint CreateHint(this PlayerTrait trait)
    {
        var effect = trait.Effects.LastOrDefault();
        string boost =
            effect == null ? trait.Description
            : trait.Level < 1 ? effect.Description
            : $"{effect.Description}\nBoost: {effect.Value}%";
        string words = trait.IsBeingLearnt
            ? $"{boost}\nHe's learning the next level at the academy, so he can't play."
            : boost;
        return new(words, trait.Level < 1 ? trait.Title : $"{trait.Title}, level {trait.Level}");
    }
}
