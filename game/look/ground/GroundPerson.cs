namespace Vantrel.Look;

public enum GroundRole { Fielder, Keeper, Bowler, Batsman, Umpire }

/// <summary>Somebody on the ground, with a label to read.</summary>
public sealed class GroundPerson : Node
{
    const float Size = 64, Wide = 130, Feet = 72, High = 104, StepsAUnit = .016f;

    readonly Ground ground;
    readonly PlayerLook look;

    internal GroundPerson(Ground ground, GroundRole role, PlayerLook look, SKPoint spot)
    {
        (this.ground, Role, this.look, Home, Kept, Bleed) = (ground, role, look, spot, true, 20);
        Spot = spot;
    }

    public GroundRole Role { get; }

    /// <summary>Where the person belongs.</summary>
    public SKPoint Home { get; set; }

    public SKPoint Spot { get; set { field = value; Stand(); } }

    /// <summary>Where the person looks, in degrees: 0 is up the page, 90 to the right.</summary>
    public float Facing { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>Double steps while the person runs.</summary>
    public float? Stride { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>The way of the batter's bat or of the bowler's arm, from 0 to 1.</summary>
    public float? Stroke { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>How high the arms are, from 0 to 1: to catch, to appeal, to celebrate, to signal.</summary>
    public float Arms { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>Only one arm is raised.</summary>
    public bool Finger { get; set { if (field != value) { field = value; Invalidate(); } } }

    public bool HasBall { get; set { if (field != value) { field = value; Invalidate(); } } }
    public bool LeftHanded { get; set; }
    public string Label { get; set { if (field != value) { field = value; Invalidate(); } } } = "";

    public void Face(SKPoint spot)
    {
        SKPoint from = ground.At(Spot), to = ground.At(spot);
        Facing = MathF.Round(MathF.Atan2(to.X - from.X, from.Y - to.Y) * 180 / MathF.PI);
    }

    /// <summary>Runs straight to a spot, after a while if need be.</summary>
    public Tween RunTo(SKPoint spot, float seconds, float delay = 0)
    {
        SKPoint? start = null;
        float steps = 0;
        return this.Animate("Spot", seconds, t =>
        {
            if (start is not { } from)
            {
                start = from = Spot;
                steps = SKPoint.Distance(ground.At(from), ground.At(spot)) * StepsAUnit;
                Face(spot);
            }
            Spot = Limb.Along(from, spot, t);
            Stride = t < 1 ? steps * t : null;
        }, Ease.Linear, delay);
    }

    public Tween RaiseArms(float to, float seconds = .2f, float delay = 0) => this.Change("Arms", Arms, to, seconds, now => Arms = now, delay: delay);

    public Tween Swing(float from, float to, float seconds, float delay = 0) =>
        this.Change("Stroke", from, to, seconds, now => Stroke = now, Ease.Linear, delay);

    internal void Stand()
    {
        var at = ground.At(Spot);
        Place(at.X - Wide / 2, at.Y - Feet, Wide, High);
    }

    protected override void Draw(SKCanvas canvas)
    {
        float x = W / 2;
        switch (Role)
        {
            case GroundRole.Keeper: Figure.Keeper(canvas, x, Feet, Size, look, Facing, Stride, Arms); break;
            case GroundRole.Bowler when Stroke is { } arm: Figure.Bowler(canvas, x, Feet, Size, look, Facing, Stride ?? 0, arm, HasBall); break;
            case GroundRole.Batsman: Figure.Batsman(canvas, x, Feet, Size, look, Facing, Stride, Stroke, LeftHanded); break;
            case GroundRole.Umpire: Figure.Umpire(canvas, x, Feet, Size, Facing, Stride, Arms, Finger); break;
            default: Figure.Fielder(canvas, x, Feet, Size, look, Facing, Stride, Arms); break;
        }
        if (!ground.Labelled || Label == "") return;
        var style = Letter.Label.Sized(17).In(Palette.Text) with { Spacing = .2f, Capitals = false };
        var (shown, fitted) = Texts.Fit(Label, style, Wide - 16);
        float half = Texts.Width(shown, fitted) / 2 + 8, y = Feet + 18;
        // at the edge of the ground it moves inwards
        x = Math.Clamp(X + x, half + 4, ground.W - half - 4) - X;
        canvas.Box(new SKRect(x - half, y - 11, x + half, y + 11), 11, Palette.Night.Faint(.62f));
        canvas.Text(shown, x, y, fitted, .5f);
    }
}
