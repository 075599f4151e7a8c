namespace Vantrel.Game;

/// <summary>A friend's picture with their level, and with a green dot while they are online.</summary>
sealed class OnlineFace : Node
{
    readonly User friend;

    public OnlineFace(User friend, float size)
    {
        this.friend = friend;
        Width = size;
        Height = size;
        Bleed = size * .4f;
        IsCached = true;
        Add(new ManagerFace(friend.ProfilePictureUrl, size));
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        const float MinWidthForLevel = 90;
        if (W > MinWidthForLevel)
            DrawLevel(canvas);
        if (friend.IsOnline)
        {
            canvas.DrawDisc(8, 8, 12, Palette.PanelTop);
            canvas.DrawDisc(8, 8, 9, Palette.Lime);
        }
    }

    /// <summary>Draws the badge with the friend's level in the lower right corner.</summary>
    void DrawLevel(SKCanvas canvas)
    {
        var (rank, _) = LevelBadge.GetRankAndStep(friend.ManagerLevel);
        LevelBadge.Draw(canvas, W - W * .1f, H - W * .12f, W * .54f, rank, $"{friend.ManagerLevel}");
    }
}
