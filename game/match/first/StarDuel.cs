namespace Vantrel.Game;

/// <summary>Shows the striker and the bowler with their stars, which decide the balls that the manager doesn't play.</summary>
public sealed class StarDuel : Panel
{
    readonly Label batter = new("", Letter.Heading);
    readonly Stars stars = new(0, 32);

    public StarDuel(string bowler, float starsOfBowler)
    {
        Padding = new Inset(Space.Medium, Space.Small);
        Add(new Row
        {
            Children =
            [
                new Column { Grow = 1, Gap = Space.Tiny, Cross = Cross.Start, Children = [batter, stars] },
                new Label("v", Letter.BigTitle.In(Palette.Quiet)),
                new Column { Grow = 1, Gap = Space.Tiny, Cross = Cross.End, Children = [new Label(bowler, Letter.Heading), new Stars(starsOfBowler, 32)] },
            ],
        });
    }

    public void SendIn(string name, float starsOfBatter) => (batter.Text, stars.Value) = (name, starsOfBatter);
}
