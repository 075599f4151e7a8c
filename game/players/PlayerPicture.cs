namespace Vantrel.Game;

/// <summary>A player in his club's colours, doing what he does best.</summary>
public sealed class PlayerPicture : Node
{
    readonly bool whole;
    Player? player;
    Craft craft;
    Kit? shirt;

    /// <param name="whole">From head to foot; otherwise the upper part of him, in a frame.</param>
    public PlayerPicture(bool whole = false) => (this.whole, Kept, Bleed) = (whole, true, Space.Small);

    /// <param name="craft">As what he is shown, where that isn't what he is best at.</param>
    /// <param name="shirt">What he wears, where that isn't his club's.</param>
    public void Show(Player player, Craft? craft = null, Kit? shirt = null)
    {
        (this.player, this.craft, this.shirt) = (player, craft ?? player.MainCraft(), shirt);
        Invalidate();
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (player == null) return;
        if (whole)
        {
            Paint(canvas, W / 2, H, H * .8f);
            return;
        }
        var (_, _, color) = craft.Look();
        canvas.Save();
        using (var frame = new SKRoundRect(Box, H * .2f)) canvas.ClipRoundRect(frame, antialias: true);
        canvas.Box(Box, 0, Fill.Down(color.Mix(Palette.RaisedTop, .55f), Palette.PanelLow.Darker(.1f)));
        Paint(canvas, W / 2, H * 1.52f, H * 1.42f);
        canvas.Restore();
        canvas.Outline(Box, H * .2f, SKColors.White.Faint(.25f));
    }

    void Paint(SKCanvas canvas, float x, float ground, float height)
    {
        // who lets a slow ball go leans far over his front foot
        const float leaning = .14f;
        var look = (shirt ?? player!.Shirt()).Figure(player!.id);
        bool left = player.BowlsLeftArm(), spins = player.getBowlingStyleShortForm() == "Spin";
        if (craft == Craft.Batting) Cricketer.Batsman(canvas, x, ground, height, look, Pose.BackLift, leftHanded: player.getBattingStyleShortForm() == "LHB");
        else if (craft == Craft.Keeping) Cricketer.Keeper(canvas, x, ground, height, look, Pose.Catch, ball: true);
        else if (spins) Cricketer.Fielder(canvas, x + height * (left ? leaning : -leaning), ground, height, look, Pose.Release, ball: true, toLeft: left);
        else Cricketer.Fielder(canvas, x, ground, height, look, Pose.Delivery, ball: true, toLeft: left);
    }
}
