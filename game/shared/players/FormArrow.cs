namespace Vantrel.Game;

/// <summary>
/// An arrow that shows whether form and fitness raise or lower a player's stars. Hidden if the difference is too small
/// to be seen, or if the stars next to the arrow don't include form and fitness.
/// </summary>
public sealed class FormArrow : Node
{
    const float Size = 22;

    int trend;

    /// <param name="inForm">Whether the stars shown include the effect of form and fitness.</param>
    public void Show(Player player, Discipline discipline, bool inForm)
    {
        trend = inForm ? TrendOf(player, discipline) : 0;
        Active = trend != 0;
        Invalidate();
    }

    /// <summary>
    /// Returns 1 if form and fitness raise the player's stars, -1 if they lower them, and 0 if the difference is too
    /// small to be seen.
    /// </summary>
    public static int TrendOf(Player player, Discipline discipline)
    {
        float difference = player.StarsFor(discipline, inForm: true) - player.StarsFor(discipline);
        return MathF.Sign(MathF.Round(difference, 1));
    }

    public static (Icon Icon, SKColor Color) StyleOf(int trend) =>
        trend > 0 ? (Icon.ArrowUpBold, Palette.Lime) : (Icon.ArrowDownBold, Palette.Red.Lighten(.3f));

    protected override SKSize Measure(float available) => new(Size, Size);

    protected override void Draw(SKCanvas canvas)
    {
        var (icon, color) = StyleOf(trend);
        canvas.DrawIcon(icon, W / 2, H / 2, Size, color);
    }
}
