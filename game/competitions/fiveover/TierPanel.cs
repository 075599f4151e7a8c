namespace Vantrel.Game;

/// <summary>
/// Shows the manager's tier and rating, and how far it is to the next tier. Pressing it shows the rewards of all tiers.
/// </summary>
public sealed class TierPanel : PressableArea
{
    readonly DrawnNode badge;
    readonly Label tier = new("", TextStyles.Title) { Grow = 1, Shadow = true };
    readonly Counter rating = new(TextStyles.BigScore, Format.Number) { Shadow = true };
    readonly Bar progressBar = new(0, Palette.Gold) { Height = 16 };
    readonly Label nextTierNote = new("Tier rewards", TextStyles.Note.WithColor(Palette.Text)) { Grow = 1 };
    readonly Label batting = new("", TextStyles.Figure) { Shift = new(0, -10) };
    readonly Label bowling = new("", TextStyles.Figure) { Shift = new(0, -10) };
    string tierGroup = "";
    string tierName = "";

    public TierPanel()
    {
        Corner = Space.Corner;
        badge = new((canvas, r) => LadderTierStyle.DrawBadge(canvas, r, tierGroup, tierName))
        {
            Width = 170,
            Height = 180,
            IsCached = true,
            Bleed = Space.Large,
        };
        var nextTier = new Row { Children = [nextTierNote, new IconView(Icon.ChevronRight, Palette.Text, 28)] };
        var details = new Column
        {
            Grow = 1,
            Gap = Space.Small,
            Children =
            [
                new Row { Gap = Space.Small, Children = [tier, RankButton] },
                CreateStrength(),
                progressBar,
                nextTier,
            ],
        };
        Add(new GroundPanel { Shade = .6f, Children = [new Row { Gap = Space.Large, Children = [badge, details] }] });
    }

    /// <summary>Creates the row with the manager's rating, and the stars of their team.</summary>
    Row CreateStrength()
    {
        // the smaller parts are raised to the baseline of the rating's large digits
        var ratingUnit = new Label("rating", TextStyles.Note.WithColor(Palette.Text)) { Grow = 1, Shift = new(0, -12) };
        var battingIcon = new IconView(Icon.Cricket, Palette.Gold, 28) { Shift = new(0, -10) };
        var bowlingIcon = new IconView(Icon.Baseball, Palette.Cyan, 28) { Shift = new(0, -10) };
        return new()
        {
            Gap = Space.Small,
            Align = Align.End,
            Children = [rating, ratingUnit, battingIcon, batting, bowlingIcon, bowling],
        };
    }

    /// <summary>
    /// The manager's place among all clubs. Pressing the button shows the clubs ranked just above and below.
    /// </summary>
    public RankButton RankButton { get; } = new() { Name = nameof(RankButton) };

    public void Show(Team team, int globalRank)
    {
        tierGroup = team.TierGroup;
        tierName = team.TierName;
        badge.Invalidate();
        batting.Text = $"{Rounding.ToWholeStars(team.BattingStars)}";
        bowling.Text = $"{Rounding.ToWholeStars(team.BowlingStars)}";
        tier.Text = LadderTierStyle.GetName(tierGroup, tierName);
        RankButton.Text = globalRank < 1 ? "Rankings" : $"World rank {Format.Number(globalRank)}";
        rating.CountTo(team.RankingPoints, rating.Value == 0 ? 0 : .8f);
    }

    /// <summary>Shows how far it is to the next tier.</summary>
    public void ShowProgress(int rankingPoints, IReadOnlyList<LadderTierRewards> tiers)
    {
        var nextTier = tiers
            .Where(tier => tier.MinimumRankingPoints > rankingPoints)
            .MinBy(tier => tier.MinimumRankingPoints);
        if (nextTier == null)
        {
            progressBar.FillTo(1);
            nextTierNote.Text = "Highest tier";
            return;
        }
        int tierStart = tiers
            .Select(tier => tier.MinimumRankingPoints)
            .Where(points => points <= rankingPoints)
            .DefaultIfEmpty()
            .Max();
        int nextTierStart = nextTier.MinimumRankingPoints;
        progressBar.FillTo((float)(rankingPoints - tierStart) / (nextTierStart - tierStart));
        string nextTierName = LadderTierStyle.GetName(nextTier.TierGroup, nextTier.Name);
        nextTierNote.Text = $"{Quantity.Of(nextTierStart - rankingPoints, "point")} to {nextTierName}";
    }
}
