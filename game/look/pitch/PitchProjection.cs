using System.Numerics;

namespace Vantrel.Look;

/// <summary>
/// Projects the ground as seen from behind the batter. Spots are in metres: to the right, away from the viewer, and up.
/// The batter is at (0, 0, 0). The picture is larger than the page, so that the view can follow the ball.
/// </summary>
public static class PitchProjection
{
    public const float PictureWidth = 1080;
    public const float PictureHeight = 1700;

    /// <summary>How far the picture continues on both sides, for windows that are wider than the page.</summary>
    public const float SideWidth = 660;

    /// <summary>The part of the picture that the page shows while the view is at rest.</summary>
    public static readonly SKRect PageArea = SKRect.Create(180, 380, Screen.PageWidth, Screen.PageHeight);

    /// <summary>The distances from the batter to the bowler's stumps and to the boundary rope, in metres.</summary>
    public const float StumpsDistance = 16.2f;
    public const float RopeDistance = 62;

    const float Lens = 3190;
    const float ViewerDistance = 11;
    const float EyeHeight = 2.71f;
    const float Horizon = 713;

    /// <summary>Returns the number of units per metre at a distance from the batter.</summary>
    public static float GetScale(float away) => Lens / (away + ViewerDistance);

    public static SKPoint Project(Vector3 spot)
    {
        float scale = GetScale(spot.Y);
        return new(PictureWidth / 2 + spot.X * scale, Horizon + (EyeHeight - spot.Z) * scale);
    }

    public static SKPoint Project(float right, float away) => Project(new Vector3(right, away, 0));

    /// <summary>
    /// Returns the y-coordinate of the front edge of the stands. Towards the sides, the stands come closer to the
    /// viewer.
    /// </summary>
    public static float GetFrontRowY(float x) => 828 + .00035f * Bend(x, 1600);

    /// <summary>Returns the y-coordinate of the last row of the stands.</summary>
    public static float GetBackRowY(float x) => 596 - .0008f * Bend(x, 420);

    /// <summary>Returns the height of the seats between the last row and the boards in front of the stands.</summary>
    public static float GetStandHeight(float x) => GetFrontRowY(x) - 30 - GetBackRowY(x);

    /// <param name="row">From 0 (the back row) to 1 (the front row).</param>
    public static float GetRowY(float x, float row) => GetBackRowY(x) + GetStandHeight(x) * row;

    /// <summary>
    /// A curve that gets steeper towards the sides of the picture, and flattens out again beyond them.
    /// </summary>
    static float Bend(float x, float fading)
    {
        const float HalfWidth = PictureWidth / 2;
        float aside = MathF.Abs(x - HalfWidth);
        float beyond = aside - HalfWidth;
        if (beyond <= 0)
            return aside * aside;
        return HalfWidth * HalfWidth + 2 * HalfWidth * fading * (1 - MathF.Exp(-beyond / fading));
    }
}
