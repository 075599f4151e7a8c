/*
 * Draws a pill-shaped switch that holds no link to its phase: BattingPlanner passes each change on
 * to the slider's IsAuto, and activates the switch only when the side chases.
 */
namespace Vantrel.Game;

/// <summary>Leaves a phase to the batsmen, who then adapt to the number of runs that they still need.</summary>
public sealed class PhaseAutoToggle : Toggle
{
    public PhaseAutoToggle()
    {
        Name = "Auto";
        TouchMargin = Space.Small;
        IsCached = true;
        Tip = () => new Hint("The batsmen decide for themselves, depending on the runs still needed.", "Auto");
    }

    protected override FocusOutline? FocusOutline => new(Bounds, H / 2);

    protected override void Draw(SKCanvas canvas)
    {
        // Hovering shows only while the switch is off: the dark fill drops from .62 to .45
        // opacity, so more of the grass shows through.
        if (IsOn)
            canvas.DrawBox(Bounds, H / 2, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
        else
            canvas.DrawBox(Bounds, H / 2, Palette.Night.WithOpacity(IsHovered ? .45f : .62f));
        canvas.DrawOutline(Bounds, H / 2, SKColors.White.WithOpacity(.4f), width: 1.5f);
        var textStyle = TextStyles.TinyLabel.WithColor(IsOn ? Palette.Ink : Palette.Text);
        canvas.DrawText("Auto", W / 2, H / 2, textStyle, .5f);
    }
}
