/*
 * Combines a badge, the tier's name, a rank button, a counting rating and a progress bar in one
 * pressable panel. Show fills in the team's own standing, while ShowWay needs the list of tiers
 * and sets only the bar and the line below it. Until ShowWay runs, that line keeps its initial
 * text.
 */
namespace Vantrel.Game;

/// <summary>Where the manager stands: his tier, his rating, and what is missing for the next tier. Pressing it tells what the tiers bring.</summary>
public sealed class TierPanel : Touchable
{
    readonly Drawn badge;
    readonly Label tier = new("", Letter.Title) { Grow = 1, Shadow = true };
    readonly Counter rating = new(Letter.BigScore, AppHelper.formatNumber) { Shadow = true };
    readonly Bar way = new(0, Palette.Gold) { Height = 16 };
    readonly Label next = new("What the tiers bring", Letter.Note.In(Palette.Text)) { Grow = 1 };
    string group_position = "", tier_name = "";

    public TierPanel()
    {
        Corner = Space.Corner;
        // The lambda reads the two fields each time it draws, not when it is created, so the badge
        // can be built before any team is known.
        badge = new((canvas, r) => LadderTier.DrawBadge(canvas, r, group_position, tier_name)) { Width = 170, Height = 180, Kept = true, Bleed = Space.Large };
        Add(new GroundPanel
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
                                new Row { Gap = Space.Small, Children = [tier, Rank] },
                                new Row { Gap = Space.Small, Cross = Cross.End, Children = [rating, new Label("rating", Letter.Note.In(Palette.Text)) { Shift = new(0, -12) }] },
                                way,
                                new Row { Children = [next, new Symbol(Icon.ChevronRight, Palette.Text, 28)] },
                            ],
                        },
                    ],
                },
            ],
        });
    }

    /// <summary>The place among all managers. Pressing it shows those around him.</summary>
    public RankButton Rank { get; } = new() { Name = nameof(Rank) };

    public void Show(Team team, int global_rank)
    {
        (group_position, tier_name) = (team.group_position, team.tier_name);
        // The fields must hold the new tier before this, because the redraw takes its content from
        // them.
        badge.Invalidate();
        tier.Text = LadderTier.Name(group_position, tier_name);
        Rank.Text = global_rank < 1 ? "Leaderboard" : $"Rank {AppHelper.formatNumber(global_rank)}";
        // A counter still at 0, as on the first call, jumps straight to the rating; later changes
        // count up or down over .8.
        rating.CountTo(team.ranking_points, rating.Value == 0 ? 0 : .8f);
    }

    /// <summary>How far it is to the next tier.</summary>
    public void ShowWay(int ranking_points, IReadOnlyList<F5LadderRewards> tiers)
    {
        // Strictly greater, so a rating that exactly meets a tier's minimum belongs to that tier
        // and not to the way towards it. Null means that no tier asks for more.
        var above = tiers.Where(tier => tier.minimum_ranking_points > ranking_points).MinBy(tier => tier.minimum_ranking_points);
        // Falls back to 0 when the rating is below every tier, so the bar then measures from zero.
        int from = tiers.Where(tier => tier.minimum_ranking_points <= ranking_points).Select(tier => tier.minimum_ranking_points).DefaultIfEmpty().Max();
        // With tiers at 1000 and 1500, a rating of 1200 fills (1200 - 1000) / 500 = .4, and the
        // text below says 300 more. The cast comes before the division, which would otherwise drop
        // the fraction.
        way.FillTo(above == null ? 1 : (float)(ranking_points - from) / (above.minimum_ranking_points - from));
        next.Text = above == null ? "The highest tier there is"
            : $"{AppHelper.formatNumber(above.minimum_ranking_points - ranking_points)} more for {LadderTier.Name(above.group_position, above.name)}";
    }
}

/// <summary>A place in a ranking, as a way to the ranking.</summary>
public sealed class RankButton : Pressable
{
    public RankButton() => TouchReach = Space.Medium;

    /// <summary>
    /// The width depends on the text, so a changed text needs a new layout; setting the same text
    /// again costs nothing.
    /// </summary>
    public string Text { get; set { if (field != value) { field = value; Refit(); } } } = "";

    /// <summary>
    /// The 56 covers the 40 before the text, where Draw puts the icon, and 16 after it.
    /// </summary>
    protected override SKSize Measure(float available) => new(Texts.Width(Text, Letter.Label.In(Palette.Text)) + 56, 40);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, 12, SKColors.White.Faint(Held ? .4f : Hovered ? .32f : .24f));
        canvas.Outline(Box, 12, Marked ? SKColors.White : SKColors.White.Faint(.25f), Marked ? 3 : 1.5f);
        canvas.Icon(Icon.Podium, 22, H / 2, 24, Palette.Text);
        canvas.Text(Text, 40, H / 2, Letter.Label.In(Palette.Text));
    }
}
