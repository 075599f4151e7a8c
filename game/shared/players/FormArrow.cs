namespace Vantrel.Game;

/// <summary>Says beside a player's stars whether form and fitness raise or lower them, while they are shown that way.</summary>
public sealed class FormArrow : Node
{
    const float Size = 22;

    int trend;

    /// <param name="inForm">His stars are shown as form and fitness leave them.</param>
    public void Show(Player player, Craft craft, bool inForm)
    {
        trend = inForm ? Trend(player, craft) : 0;
        Active = trend != 0;
        Invalidate();
    }

    /// <summary>1 when they raise his stars, -1 when they lower them, 0 when nobody would see it.</summary>
    public static int Trend(Player player, Craft craft) => MathF.Sign(MathF.Round(player.StarsFor(craft, inForm: true) - player.StarsFor(craft), 1));

    public static (Icon Icon, SKColor Color) Look(int trend) =>
        trend > 0 ? (Icon.ArrowUpBold, Palette.Lime) : (Icon.ArrowDownBold, Palette.Red.Lighter(.3f));

    protected override SKSize Measure(float available) => new(Size, Size);

    protected override void Draw(SKCanvas canvas)
    {
        var (icon, color) = Look(trend);
        canvas.Icon(icon, W / 2, H / 2, Size, color);
    }
}
