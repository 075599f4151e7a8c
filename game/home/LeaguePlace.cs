/*
 * Shows the club's division, rank and latest rank movement, with a reward kit button on the side.
 * The constructor builds the nodes once, and Show only rewrites their contents, so it can be
 * called again whenever new data arrives. Show never touches the kit button, which starts
 * inactive: whoever owns this control switches it on through MatchVictoryKit.
 */
namespace Vantrel.Game;

/// <summary>The club's place in its league. After a win it holds a kit to open.</summary>
public sealed class LeaguePlace : Touchable
{
    readonly Label division = new("", Letter.Label), place = new("", Letter.Score), note = new("", Letter.Note);
    readonly Symbol movement = new(Icon.ArrowUpBold, Palette.Lime, 32);

    public LeaguePlace()
    {
        (Corner, Width) = (Space.Corner, 258);
        Add(new Panel
        {
            Gap = 2,
            Along = .5f,
            Padding = new Inset(Space.Medium + 4, Space.Small),
            Children = [division, new Row { Gap = Space.Small, Children = [place, movement] }, note],
        });
        // The property's initializer has run before this constructor body, so the button exists by
        // now.
        Add(MatchVictoryKit);
    }

    public KitButton MatchVictoryKit { get; } = new() { Name = nameof(MatchVictoryKit), Anchor = new(1, .4f), Shift = new(-Space.Small, 0), Active = false };

    public void Show(DashboardData data)
    {
        var ranks = data.league_rankings;
        // Divisions 0 and 9 go by the league's name, the others by a Roman numeral: 7 becomes "Div
        // VII".
        division.Text = data.team.league is { } league ? "Div " + (league.division_id is 0 or 9 ? league.name : AppHelper.numberToRoman(league.division_id)) : "League";
        string now = Ordinal(ranks.user_league_rank);
        // Must come before the new text is stored, as the label itself remembers the previous
        // rank. The first call finds it blank and doesn't animate.
        if (place.Text != "" && place.Text != now)
        {
            place.Scale = 1.25f;
            place.ScaleTo(1, .4f);
        }
        place.Text = now;
        (movement.Icon, movement.Color) = ranks.user_league_rank_difference switch
        {
            > 0 => (Icon.ArrowUpBold, Palette.Lime),
            < 0 => (Icon.ArrowDownBold, Palette.Red),
            _ => (Icon.Minus, Palette.Off),
        };
        note.Text = data.league_rank_data.status_text;
    }

    /// <summary>
    /// The tens digit rules out 11 to 13: 21 gives "21st", but 11 and 111 give "11th" and "111th".
    /// Ranks below 1 become a dash.
    /// </summary>
    static string Ordinal(int place) => place < 1 ? "–" : place + ((place % 10, place % 100 / 10) switch
    {
        (1, not 1) => "st",
        (2, not 1) => "nd",
        (3, not 1) => "rd",
        _ => "th",
    });
}

/// <summary>A reward kit that waits to be opened.</summary>
public sealed class KitButton : Pressable
{
    const float Size = 76;

    protected override SKSize Measure(float available) => new(Size, Size);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box.Grown(14), 0, Fill.Glow(Palette.Gold.Faint(Hovered ? .6f : .4f), Palette.Gold.Faint(0)));
        if (Marked) canvas.Outline(Box, Space.SmallCorner, SKColors.White, 3);
        RewardKit.Draw(canvas, W / 2, H / 2 + (Held ? 3 : 0), Size * .9f, Tier.Gold);
        canvas.Disc(W - 12, 12, 9, Palette.Red);
    }
}
