namespace Vantrel.Game;

/// <summary>Shows the club's position in its league and, after a win, a kit to open.</summary>
public sealed class LeagueRankPanel : PressableArea
{
    /// <summary>The ID of the lowest division, the qualifiers, where new clubs start.</summary>
    const int QualifierDivision = 9;

    const int TopDivision = 1;

    /// <summary>The ID of the division if the server has only sent the league's name.</summary>
    const int UnknownDivision = 0;

    readonly Label division = new("", TextStyles.Label);
    readonly Label rank = new("", TextStyles.Score);
    readonly Label note = new("", TextStyles.Note);
    readonly IconView trendIcon = new(Icon.ArrowUpBold, Palette.Lime, 32);

    public LeagueRankPanel()
    {
        Corner = Space.Corner;
        Width = 258;
        var panel = new Panel
        {
            Gap = 2,
            Justify = .5f,
            Padding = new Inset(Space.Medium + 4, Space.Small),
            Children = [division, new Row { Gap = Space.Small, Children = [rank, trendIcon] }, note],
        };
        Children = [panel, VictoryKitButton];
    }

    public KitButton VictoryKitButton { get; } =
        new()
        {
            Name = nameof(VictoryKitButton),
            Anchor = new(1, .4f),
            Shift = new(-Space.Small, 0),
            Active = false,
        };

    /// <param name="league">Null if the club hasn't joined a league yet.</param>
    public static string DivisionNameOf(League? league) =>
        league switch
        {
            null => "League",
            { DivisionId: QualifierDivision } => "Qualifiers",
            { DivisionId: UnknownDivision } => "Div " + league.Name,
            { DivisionId: TopDivision } => league.GetDisplayName(),
            _ => "Div " + Format.Roman(league.DivisionId),
        };

    public void Show(DashboardData data)
    {
        var place = data.LeaguePlace;
        division.Text = DivisionNameOf(data.Team.League);
        ShowRank(Ordinal.Of(place.Rank));
        (trendIcon.Icon, trendIcon.Color) = place.RankChange switch
        {
            > 0 => (Icon.ArrowUpBold, Palette.Lime),
            < 0 => (Icon.ArrowDownBold, Palette.Red),
            _ => (Icon.Minus, Palette.Disabled),
        };
        trendIcon.Active = place.Rank > 0;
        note.Text = data.LeagueOutlook.StatusText;
    }

    /// <summary>Shows the club's rank, with an animation if it has changed.</summary>
    void ShowRank(string newRank)
    {
        bool hasChanged = rank.Text != "" && rank.Text != newRank;
        rank.Text = newRank;
        if (!hasChanged)
            return;
        rank.Scale = 1.25f;
        rank.ScaleTo(1, .4f);
    }
}

/// <summary>A button that shows a reward kit, ready to be opened.</summary>
public sealed class KitButton : Pressable
{
    const float ButtonSize = 76;

    protected override SKSize Measure(float available) => new(ButtonSize, ButtonSize);

    protected override void Draw(SKCanvas canvas)
    {
        var glow = Fill.Radial(Palette.Gold.WithOpacity(IsHovered ? .6f : .4f), Palette.Gold.WithOpacity(0));
        canvas.DrawBox(Bounds.Grown(14), 0, glow);
        RewardKit.Draw(canvas, W / 2, H / 2 + (IsPressed ? 3 : 0), ButtonSize * .9f, KitTier.Gold);
        NewsDot.Paint(canvas, W - 12, 12);
    }
}
