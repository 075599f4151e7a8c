namespace Vantrel.Look;

/// <summary>
/// A node in which every ordinary panel is drawn as a <see cref="ClassicPanel"/>: a classic page, or a popup above one.
/// </summary>
public interface IClassicHost
{
    bool HasClassicPanels { get; }
}

/// <summary>
/// A panel that looks like part of an old scoreboard: painted planks in a narrow frame. Used on the classic pages.
/// </summary>
public class ClassicPanel : Panel
{
    public const float CornerRadius = 10;

    const float PlankHeight = 38;

    public ClassicPanel()
    {
        Tone = Tone.Classic;
        Corner = CornerRadius;
        Gap = Space.Tiny;
        Padding = new Inset(12, 10);
    }

    /// <summary>Returns the tone in which a panel is drawn: classic pages replace the usual tones.</summary>
    public static Tone ToneOf(Node panel, Tone tone) =>
        tone switch
        {
            Tone.Normal when IsUsedIn(panel) => Tone.Classic,
            Tone.Well when IsUsedIn(panel) => Tone.ClassicWell,
            _ => tone,
        };

    /// <summary>Whether a node belongs to a page or popup that has classic panels.</summary>
    public static bool IsUsedIn(Node part)
    {
        for (var node = part; node != null; node = node.Parent)
            if (node is IClassicHost host)
                return host.HasClassicPanels;
        return false;
    }

    /// <summary>Draws the joints between the planks.</summary>
    public static void DrawPlanks(SKCanvas canvas, SKRect area)
    {
        for (float y = area.Top + PlankHeight; y < area.Bottom - 6; y += PlankHeight)
        {
            canvas.DrawBox(new SKRect(area.Left, y - 1.5f, area.Right, y), Palette.ClassicNight.WithOpacity(.32f));
            canvas.DrawBox(new SKRect(area.Left, y, area.Right, y + 1.5f), SKColors.White.WithOpacity(.05f));
        }
    }
}

/// <summary>The background of the classic pages: the dark wood behind the boards, in the light of a lamp.</summary>
public sealed class ClassicBackground : Node
{
    public ClassicBackground()
    {
        IsCached = true;
        BlocksPointer = true;
    }

    protected override void Draw(SKCanvas canvas)
    {
        var wood = Fill.Vertical(
            Palette.ClassicLow.Darken(.25f),
            Palette.ClassicNight,
            Palette.ClassicNight.Darken(.35f)
        );
        var lamplight = Fill.Radial(Palette.GoldLight.WithOpacity(.13f), Palette.GoldLight.WithOpacity(0));
        canvas.DrawBox(Bounds, wood);
        canvas.DrawBox(new SKRect(-160, -220, W + 160, 620), lamplight);
    }
}
