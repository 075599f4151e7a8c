namespace Vantrel.Game;

/// <summary>
/// Compares the stars of the striker and the bowler, which decide the outcome of each ball that the manager doesn't
/// play.
/// </summary>
public sealed class StarDuel : Panel
{
    readonly Label batter = new("", TextStyles.Heading);
    readonly StarRating stars = new(0, 32);

    public StarDuel(string bowler, float starsOfBowler)
    {
        Padding = new Inset(Space.Medium, Space.Small);
        var left = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Align = Align.Start,
            Children = [batter, stars],
        };
        var right = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Align = Align.End,
            Children = [new Label(bowler, TextStyles.Heading), new StarRating(starsOfBowler, 32)],
        };
        var versus = new Label("v", TextStyles.BigTitle.WithColor(Palette.Muted));
        Add(new Row { Children = [left, versus, right] });
    }

    public void ShowBatter(string name, float starsOfBatter)
    {
        batter.Text = name;
        stars.Value = starsOfBatter;
    }
}
