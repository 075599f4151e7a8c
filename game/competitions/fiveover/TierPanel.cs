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
        Add(
            new GroundPanel
            {
                Shade = .6f,
                Children =
                [
                    new Row
                    {
                        Gap = Space.Large,
                        Children =
                        [
                            badge,
                            new Column
                            {
                                Grow = 1,
                                Gap = Space.Small,
                                Children =
                                [
                                    new Row { Gap = Space.Small, Children = [tier, RankButton] },
                                    new Row
                                    {
                                        Gap = Space.Small,
                                        Align = Align.End,
                                        Children =
                                        [
                                            rating,
                                            new Label("rating", TextStyles.Note.WithColor(Palette.Text))
                                            {
                                                Grow = 1,
                                                Shift = new(0, -12),
                                            },
                                            new IconView(Icon.Cricket, Palette.Gold, 28) { Shift = new(0, -10) },
                                            batting,
                                            new IconView(Icon.Baseball, Palette.Cyan, 28) { Shift = new(0, -10) },
                                            bowling,
                                        ],
                                    },
                                    progressBar,
                                    new Row
                                    {
                                        Children = [nextTierNote, new IconView(Icon.ChevronRight, Palette.Text, 28)],
                                    },
                                ],
                            },
                        ],
                    },
                ],
            }
        );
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
        int minPoints = tiers
            .Where(tier => tier.MinimumRankingPoints <= rankingPoints)
            .Select(tier => tier.MinimumRankingPoints)
            .DefaultIfEmpty()
            .Max();
        int nextMinPoints = nextTier.MinimumRankingPoints;
        progressBar.FillTo((float)(rankingPoints - minPoints) / (nextMinPoints - minPoints));
        string nextTierName = LadderTierStyle.GetName(nextTier.TierGroup, nextTier.Name);
        nextTierNote.Text = $"{Format.Number(nextMinPoints - rankingPoints)} points to {nextTierName}";
    }
}
