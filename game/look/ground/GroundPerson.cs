namespace Vantrel.Look;

public enum GroundRole { Fielder, Keeper, Bowler, Batsman, Umpire }

/// <summary>Somebody on the ground, with a name to read.</summary>
public sealed class GroundPerson : Node
{
    const float Size = 64, Wide = 130, Feet = 72, High = 104, StepsAUnit = .016f;

    readonly Ground ground;
    readonly PlayerLook look;

    internal GroundPerson(Ground ground, string name, GroundRole role, PlayerLook look, SKPoint spot)
    {
        (this.ground, Name, Role, this.look, Home) = (ground, name, role, look, spot);
        Spot = spot;
        FaceTheBall();
    }

    public GroundRole Role { get; }

    /// <summary>Where the person belongs.</summary>
    public SKPoint Home { get; set; }

    public SKPoint Spot { get; set { field = value; Stand(); } }

    /// <summary>Where the person looks, in degrees: 0 is up the page, 90 to the right.</summary>
    public float Facing { get; set { field = value; Invalidate(); } }

    /// <summary>Double steps while the person runs.</summary>
    public float? Stride { get; set { field = value; Invalidate(); } }

    /// <summary>The way of the batter's bat or of the bowler's arm, from 0 to 1.</summary>
    public float? Stroke { get; set { field = value; Invalidate(); } }

    public bool HasBall { get; set { field = value; Invalidate(); } }

    /// <summary>Whether the name is written beside the person.</summary>
    public bool Named { get; set { field = value; Invalidate(); } }

    public void Face(SKPoint spot)
    {
        var reach = Ground.Reach(Screen.PageWidth, Screen.PageWidth);
        Facing = MathF.Atan2((spot.X - Spot.X) * reach.X, (Spot.Y - spot.Y) * reach.Y) * 180 / MathF.PI;
    }

    /// <summary>Looks where the next ball comes from: the batter to the bowler, all others to the batter.</summary>
    public void FaceTheBall() => Face(Role == GroundRole.Batsman && Spot.Y < 0 ? Ground.Bowler : Ground.Striker);

    public Tween RunTo(SKPoint spot, float seconds, float delay = 0)
    {
        var (from, to) = (Spot, spot);
        float steps = SKPoint.Distance(ground.At(from), ground.At(to)) * StepsAUnit;
        return this.Animate("Spot", seconds, t =>
        {
            if (Stride == null) Face(to);
            Spot = Limb.Along(from, to, t);
            Stride = t < 1 ? steps * t : null;
        }, Ease.Linear, delay);
    }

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
            case GroundRole.Fielder: Figure.Fielder(canvas, x, Feet, Size, look, Facing, Stride); break;
            case GroundRole.Keeper: Figure.Keeper(canvas, x, Feet, Size, look, Facing, Stride); break;
            case GroundRole.Bowler when Stroke is { } arm: Figure.Bowler(canvas, x, Feet, Size, look, Facing, Stride ?? 0, arm, HasBall); break;
            case GroundRole.Bowler: Figure.Fielder(canvas, x, Feet, Size, look, Facing, Stride); break;
            case GroundRole.Batsman: Figure.Batsman(canvas, x, Feet, Size, look, Facing, Stride, Stroke); break;
            case GroundRole.Umpire: Figure.Umpire(canvas, x, Feet, Size, Facing, Stride); break;
        }
        if (!Named) return;
        var style = Letter.Label.Sized(17).In(Palette.Text) with { Spacing = .2f, Capitals = false };
        float half = Texts.Width(Name, style) / 2 + 8, y = Feet + 18;
        canvas.Box(new SKRect(x - half, y - 11, x + half, y + 11), 11, Palette.Night.Faint(.62f));
        canvas.Text(Name, x, y, style, .5f);
    }
}
